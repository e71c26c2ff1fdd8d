import { inject, type InjectionKey, provide, type Ref, ref, watchEffect } from 'vue';

const appName = 'Ledmor';

const pageVisible: InjectionKey<Ref<boolean>> = Symbol('page is visible');

/** For a page: its heading is the window's title from `show` to `hide`. */
export function provideWindowTitle(): { show(): void; hide(): void } {
  const isVisible = ref(false);
  provide(pageVisible, isVisible);
  return {
    show: () => void (isVisible.value = true),
    hide() {
      isVisible.value = false;
      // The next page may have no heading.
      document.title = appName;
    },
  };
}

/** For a heading: sets the window's title while its page is visible. A heading in a modal doesn't change the title. */
export function useWindowTitle(heading: () => string): void {
  const isVisible = inject(pageVisible, undefined);
  watchEffect(() => {
    if (isVisible?.value) document.title = `${heading()} · ${appName}`;
  });
}
