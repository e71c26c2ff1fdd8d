import {
  analyticsOutline,
  calculatorOutline,
  helpCircleOutline,
  homeOutline,
  notificationsOutline,
  peopleOutline,
  powerOutline,
  pricetagOutline,
  searchOutline,
  settingsOutline,
} from 'ionicons/icons';
import { type CountryVersion, getCompanyDetails, getDictionary, getUser } from '@/core/company';
import type { ScreenName } from '@/core/paths';
import { signOut } from '@/core/session';
import { applyLocale, type Message, ucfirst } from '@/i18n';
import { incomingIcon, outgoingIcon } from '@/theme/icons';
import { openSearch } from './openSearch';
import { setUpPushNotifications } from './push';

export interface MenuRow {
  label: Message;
  icon?: string;
  screen?: ScreenName;
  /** The action of an entry without a screen. */
  run?: () => unknown;
  /** The entry is only visible if this returns true. */
  when?: (country: CountryVersion) => boolean;
  /** Shows the entry in red. */
  tone?: 'danger';
}

/** The entries from top to bottom; a line separates the groups. */
const groups: MenuRow[][] = [
  [
    { label: 'home', icon: homeOutline, screen: 'dashboard' },
    { label: 'searchAction', icon: searchOutline, run: openSearch },
    { label: () => ucfirst(getDictionary().invoices), icon: incomingIcon, screen: 'invoices' },
    { label: 'expenses', icon: outgoingIcon, screen: 'expenses' },
    { label: 'bills', icon: outgoingIcon, screen: 'bills' },
    { label: 'clients', icon: peopleOutline, screen: 'contacts' },
    { label: 'productsAndServices', icon: pricetagOutline, screen: 'items' },
    { label: 'estimates', icon: calculatorOutline, screen: 'estimates' },
    {
      label: 'remissions',
      icon: outgoingIcon,
      screen: 'remissions',
      when: (country) => !['usa', 'nigeria', 'southAfrica', 'kenya'].includes(country),
    },
    {
      label: 'transportationReceipts',
      icon: incomingIcon,
      screen: 'transportationReceipts',
      when: (country) => country === 'peru',
    },
    { label: 'reports', icon: analyticsOutline, screen: 'reports' },
    { label: 'notifications', icon: notificationsOutline, screen: 'notifications' },
  ],
  [
    { label: 'settings', icon: settingsOutline, screen: 'settings' },
    { label: 'help', icon: helpCircleOutline, screen: 'helpcenter' },
  ],
  [{ label: 'signOff', icon: powerOutline, run: signOut }],
];

export const filterRows = (rows: readonly MenuRow[], country: CountryVersion): MenuRow[] =>
  rows.filter(({ when }) => when?.(country) ?? true);

export const menuGroups = (country: CountryVersion): MenuRow[][] =>
  groups.map((rows) => filterRows(rows, country));

/** For screens whose name doesn't begin with their menu screen's. */
const menuScreensByPrefix: [prefix: string, menuScreen: ScreenName][] = [
  ['email', 'invoices'],
  ['estimatesConvert', 'invoices'],
  ['remissionConvert', 'invoices'],
  ['invoiceConvert', 'transportationReceipts'],
  ['sellers', 'settings'],
  ['numberTemplates', 'settings'],
  ['pointSales', 'settings'],
  ['profile', 'settings'],
  ['security', 'settings'],
  ['livechat', 'helpcenter'],
];

/** The screen in the menu that a screen belongs to: for detail screens and forms, their list. */
export function menuScreenOf(name: string): ScreenName | undefined {
  const [, menuScreen] = menuScreensByPrefix.find(([prefix]) => name.startsWith(prefix)) ?? [];
  return menuScreen ?? groups.flat().find(({ screen }) => screen && name.startsWith(screen))?.screen;
}

/** Runs when the user or the company may have changed, and each time the menu opens. */
export function setUpLocaleAndPushMessages(): void {
  if (!getUser() || !getCompanyDetails()) return;
  void applyLocale();
  void setUpPushNotifications();
}
