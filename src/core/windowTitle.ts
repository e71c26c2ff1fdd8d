import { inject, type InjectionKey, provide, type Ref, ref, watchEffect } from 'vue';

const app = 'Ledmor';

const pageOnShow: InjectionKey<Ref<boolean>> = Symbol('page on show');

/** For a page: tells its heading when it is on show. */
export function tellHeading(): { enter(): void; leave(): void } {
  const isOnShow = ref(false);
  provide(pageOnShow, isOnShow);
  return {
    enter: () => void (isOnShow.value = true),
    leave() {
      isOnShow.value = false;
      // The next page may have no heading.
      document.title = app;
    },
  };
}

/** For a heading: names the window while its page is on show. Over a page, in a modal, it has no say. */
export function nameWindow(heading: () => string): void {
  const isOnShow = inject(pageOnShow, undefined);
  watchEffect(() => {
    if (isOnShow?.value) document.title = `${heading()} · ${app}`;
  });
}
