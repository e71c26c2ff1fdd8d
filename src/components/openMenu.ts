import { popoverController } from '@ionic/vue';
import { once } from '@/core/once';
import PopoverMenu from './PopoverMenu.vue';

export interface MenuEntry {
  text: string;
  open: () => unknown;
  /** Marks what takes something away. */
  removes?: boolean;
}

/** Offers a few things to do beside the button that was tapped. */
export const openMenu = once(async (event: Event, entries: MenuEntry[]) => {
  const popover = await popoverController.create({
    component: PopoverMenu,
    componentProps: { entries },
    event,
    dismissOnSelect: true,
  });
  await popover.present();
});
