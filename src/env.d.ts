interface Window {
  /** What the page tells the tag manager. */
  dataLayer?: unknown[];
}

declare module '*.vue' {
  import type { DefineComponent } from 'vue';
  const component: DefineComponent<object, object, unknown>;
  export default component;
}
