import { popoverController } from '@ionic/vue';
import PopoverMenu from './PopoverMenu.vue';

export interface MenuEntry {
  text: string;
  open: () => unknown;
}

/** Offers a few things to do beside the button that was tapped. */
export async function openMenu(event: Event, entries: MenuEntry[]): Promise<void> {
  const popover = await popoverController.create({
    component: PopoverMenu,
    componentProps: { entries },
    event,
    dismissOnSelect: true,
  });
  await popover.present();
}
