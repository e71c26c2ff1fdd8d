/*
 * Turns transportation receipts, and the invoices that go with them, into rows for a list, and
 * defines the fields by which receipts can be searched. `statusName` supplies the words for a
 * receipt's status both in the row and in the filter, so the two can't drift apart.
 * `emissionStatusOf` looks at the stamp instead of the status, so receipts of the same status can
 * have different answers.
 */
import { banOutline, checkmarkOutline, createOutline } from 'ionicons/icons';
import { filters } from '@/core/filters';
import type { DocumentRow } from '@/documents/detail/cards';
import { invoiceState } from '@/documents/detail/invoiceState';
import { documentNumber } from '@/documents/documentNumber';
import type { Field } from '@/forms/fields';
import { label } from '@/i18n';
import type { Invoice } from '@/views/invoices/invoicesService';
import type { ReceiptSearchFilter, TransportationReceipt } from './receiptsService';

type Status = TransportationReceipt['status'];

/**
 * A closed receipt has no icon here, so its row gets `undefined`.
 */
const icons: Partial<Record<Status, string>> = {
  open: checkmarkOutline,
  void: banOutline,
  draft: createOutline,
};

/** The tax authority's other answers have no colour. */
const emissionColors: Record<string, string> = {
  STAMPED_AND_ACCEPTED: 'success',
  STAMPED_AND_REJECTED: 'danger',
  STAMPED_AND_CANCELLED: 'danger',
  STAMPED_AND_WAITING_RESPONSE: 'light',
};

/** The tax authority's answer. `undefined` for a receipt that is never sent there. */
export function emissionStatusOf({
  isElectronicResolution,
  stamp,
}: Pick<TransportationReceipt, 'isElectronicResolution' | 'stamp'>):
  { text: string; color?: string } | undefined {
  // The order matters: a receipt that isn't electronic gives nothing, even without a stamp, while
  // an electronic one without a stamp gives a warning.
  if (!isElectronicResolution) return undefined;
  if (!stamp) return { text: label('noneM'), color: 'warning' };
  const { emissionStatus = '' } = stamp;
  return { text: filters.legalStatusListPER(emissionStatus), color: emissionColors[emissionStatus] };
}

const statusName = (status: Status): string => filters.transportationReceiptsStatusPER(status);

/** A receipt in the list, without the tax authority's answer. */
export const receiptRow = ({ number = '', client, date, status }: TransportationReceipt): DocumentRow => ({
  title: number,
  lines: [`${label('addressee')}: ${client?.name ?? ''}`],
  date: filters.dateFormat(date),
  state: statusName(status),
  icon: icons[status],
});

export const sourceInvoiceRow = ({ client, numberTemplate, status }: Invoice): DocumentRow => ({
  title: documentNumber(numberTemplate),
  lines: [client?.name ?? ''],
  state: invoiceState(status),
});

/** The search filters of the list, in addition to the number. */
export const receiptFilters: Field<{ record: ReceiptSearchFilter }>[] = [
  { kind: 'day', path: 'date', label: 'creationDate' },
  {
    kind: 'select',
    path: 'status',
    label: 'status',
    // A function, so that the labels are looked up when the field asks for its options and not
    // when the module loads.
    options: () => [
      { value: '', text: label('noneM') },
      ...(['open', 'closed', 'void', 'draft'] as const).map((value) => ({
        value,
        text: statusName(value),
      })),
    ],
  },
];
