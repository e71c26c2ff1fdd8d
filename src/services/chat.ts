import { shallowRef } from 'vue';
import { getUser } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { getChatVisitorToken } from '@/core/session';
import { settings } from '@/core/settings';
import { openOutsidePage } from '@/device/outsidePages';

type VisitorToken = Awaited<ReturnType<typeof getChatVisitorToken>>;

/** The token by which the chat recognises the user. Screens don't wait for it: the chat also opens without a token. */
export function useChatVisitor() {
  const token = shallowRef<VisitorToken>();

  async function load(): Promise<void> {
    const email = getUser()?.email ?? '';
    const loaded = await tryLoad(getChatVisitorToken(email), { ...reportOnly, on401: 'keepSession' });
    if (loaded && email === getUser()?.email) token.value = loaded;
  }

  return { token, load };
}

/** Opens the chat as a page of its own. With a token, the advisor sees who the user is. */
export async function openChatPage(visitor?: VisitorToken): Promise<void> {
  const { email, id, name } = getUser() ?? {};
  const fields = visitor
    ? { email, id, name, token: visitor.token, tokenExpiration: visitor.tokenExpiration }
    : {};
  const query = Object.entries(fields).map(
    ([key, value]) => `${key}=${encodeURIComponent(String(value ?? ''))}`,
  );
  await openOutsidePage([settings.chatPageUrl, query.join('&')].filter(Boolean).join('?'));
}

/**
 * Resets the chat widget and passes the user's data to it. The widget is hidden until it is loaded again. Returns false if
 * there is no widget, or another user has signed in.
 */
export async function identifyVisitor(): Promise<boolean> {
  const chat = window.HubSpotConversations;
  if (!chat) return false;
  chat.widget.remove();
  chat.clear({ resetWidget: true });
  const { email = '', id, name } = getUser() ?? {};
  const visitor = await getChatVisitorToken(email);
  if (email !== getUser()?.email) return false;
  window.dataLayer?.push({ event: 'userIdentified', ledmorUser: { email, id, name, hubspot: visitor } });
  Object.assign((window.hsConversationsSettings ??= {}), {
    identificationEmail: email,
    identificationToken: visitor.token,
  });
  return true;
}
