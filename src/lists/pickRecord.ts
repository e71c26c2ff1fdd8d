import { type ModalComponent, openModal } from '@/components/openModal';
import { presentAlert } from '@/core/dialogs';
import { useTranslations } from '@/i18n';

type Screen = () => Promise<{ default: ModalComponent }>;

interface RecordPicker {
  /** The list screen and the create screen. Both take `asModal` and end with a record, or with nothing. */
  list: Screen;
  create: Screen;
  /** What the list ends with when a new record is asked for. */
  flag: 'loadCreateModal' | 'loadCreateItemsModal';
}

const { label } = useTranslations();

/**
 * Lets the user choose a record from its list, or make a new one. The properties go to the list.
 * Gives nothing when the user closes it: what that means is for the host to say.
 */
export async function pickRecord<Row extends object>(
  { list, create, flag }: RecordPicker,
  props?: object,
): Promise<Row | undefined> {
  const open = async <T>(screen: Screen, properties?: object, name?: string): Promise<T | undefined> => {
    const { default: component } = await screen().catch(async (error: unknown) => {
      await presentAlert(label('UnableToConnectWithLedmor'));
      throw error;
    });
    return openModal<T>(component, { ...properties, asModal: true }, { name });
  };
  const chosen = await open<Row | Record<typeof flag, true>>(list, props);
  return chosen && flag in chosen ? open<Row>(create, {}, label('new')) : (chosen as Row | undefined);
}
