interface Window {
  /** Events for the tag manager. */
  dataLayer?: unknown[];
  /** The chat widget reads these settings when it loads. */
  hsConversationsSettings?: Record<string, unknown>;
  /** The chat widget, if this build has one. */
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
