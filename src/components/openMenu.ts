import { popoverController } from '@ionic/vue';
import { ignoreWhileBusy } from '@/core/tapGuards';
import { label } from '@/i18n';
import PopoverMenu from './PopoverMenu.vue';
import { presentOverlay } from './presentOverlay';

export interface MenuEntry {
  text: string;
  run: () => unknown;
  /** Shown in red, because the entry deletes something. */
  isDestructive?: boolean;
}

/** Shows a menu beside the tapped button. */
export const openMenu = ignoreWhileBusy(async (event: Event, entries: MenuEntry[]) => {
  const popover = await popoverController.create({
    component: PopoverMenu,
    componentProps: { entries },
    event,
    dismissOnSelect: true,
    htmlAttributes: { 'aria-label': label('moreOptions') },
  });
  await presentOverlay(popover);
});
