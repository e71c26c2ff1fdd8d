/*
 * A Vite plugin that adds tags to the app's HTML page: those of external services, and a preload
 * link for the English texts. Vite first hands over the resolved configuration, whose environment
 * variables decide which services are included, and later asks for the tags.
 */
import type { HtmlTagDescriptor, Plugin, Rolldown } from 'vite';

type OutputBundle = Rolldown.OutputBundle;

/** The HTML tags of external services. A service is only included if this build has its ID. */
function externalTags(env: Record<string, string | undefined>): HtmlTagDescriptor[] {
  const tags: HtmlTagDescriptor[] = [];
  const container = env.VITE_TAG_MANAGER_ID;
  if (container) {
    const id = encodeURIComponent(container);
    const address = 'https://www.googletagmanager.com';
    // The inline script expects a global dataLayer to exist already. It records the start time
    // before the loader after it is requested. The hidden frame is for browsers without
    // JavaScript.
    tags.push(
      {
        tag: 'script',
        children: "dataLayer.push({ 'gtm.start': Date.now(), event: 'gtm.js' });",
        injectTo: 'head',
      },
      { tag: 'script', attrs: { async: true, src: `${address}/gtm.js?id=${id}` }, injectTo: 'head' },
      {
        tag: 'noscript',
        children: [
          {
            tag: 'iframe',
            attrs: { src: `${address}/ns.html?id=${id}`, height: '0', width: '0', hidden: true },
          },
        ],
        injectTo: 'body-prepend',
      },
    );
  }
  if (env.VITE_GOOGLE_CLIENT_ID) {
    tags.push(
      { tag: 'meta', attrs: { name: 'google-signin-client_id', content: env.VITE_GOOGLE_CLIENT_ID } },
      { tag: 'meta', attrs: { name: 'google-signin-scope', content: 'profile email' } },
    );
  }
  // The chat needs both values; with only one of them no tag is added.
  if (env.VITE_CHAT_HOST && env.VITE_CHAT_PORTAL_ID) {
    // Slashes at the end of the host are removed, so that host// and the ID 12 give host/12.js and
    // not a path with empty parts.
    const src = `${env.VITE_CHAT_HOST.replace(/\/+$/, '')}/${encodeURIComponent(env.VITE_CHAT_PORTAL_ID)}.js`;
    tags.push({
      tag: 'script',
      attrs: { id: 'hs-script-loader', async: true, defer: true, src },
      injectTo: 'body',
    });
  }
  return tags;
}

/** English is the fallback for every text, so it is preloaded while the app starts. */
function preloadEnglish(bundle: OutputBundle = {}): HtmlTagDescriptor[] {
  // Finds the chunk by its source module, because the name of the built file can change with its
  // content. Without a bundle, as on the development server, there is nothing to preload.
  const english = Object.values(bundle).filter(
    (file) => file.type === 'chunk' && file.facadeModuleId?.endsWith('/i18n/en/index.ts'),
  );
  return english.map(({ fileName }) => ({
    tag: 'link',
    attrs: { rel: 'modulepreload', crossorigin: true, href: `/${fileName}` },
    injectTo: 'head',
  }));
}

export const addHtmlTags = (): Plugin => {
  // Filled by configResolved, which Vite calls before it transforms the page.
  let env: Record<string, string> = {};
  return {
    name: 'add-html-tags',
    configResolved: (config) => void (env = config.env),
    transformIndexHtml: (_, { bundle }) => [...externalTags(env), ...preloadEnglish(bundle)],
  };
};
