interface Window {
  /** What the page tells the tag manager. */
  dataLayer?: unknown[];
  /** What the chat widget reads when it loads. */
  hsConversationsSettings?: Record<string, unknown>;
  /** The chat widget, where the start page has one. */
  HubSpotConversations?: {
    widget: { load(): void; remove(): void };
    clear(options: { resetWidget: boolean }): void;
  };
}

declare module '*.vue' {
  import type { DefineComponent } from 'vue';
  const component: DefineComponent<object, object, unknown>;
  export default component;
}
