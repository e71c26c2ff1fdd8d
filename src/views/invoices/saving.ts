import { trackAppInvoiceCreated, trackAppInvoiceUpdated, trackAppNewInvoiceVisited } from '@/core/analytics';
import { getDictionary, type Id } from '@/core/company';
import { type FailureRules, reportOnly, tryLoad } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import { closedPeriod } from '@/documents/closedPeriod';
import { totalsOf } from '@/documents/document';
import { isSameRecord } from '@/forms/fields';
import { sentence, t, ucfirst } from '@/i18n';
import { bodyOf, type InvoiceContext, type InvoiceCountryRules } from './invoice';
import { createInvoice, getInvoices, type Invoice, updateInvoice } from './invoicesService';

type Body = ReturnType<typeof bodyOf>;

export const failuresOf = (body: Body, countryRules: InvoiceCountryRules): FailureRules => ({
  status: {
    402: 'anErrorHasOccurredPleaseTryAgain',
    403: 'itSeemsThatYouAreNotAuthorizedToPerformThisAction',
  },
  code: { ...closedPeriod(body), ...countryRules.failures },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
});

const detailOf = ({ id }: { id: Id }): ScreenPath => `/invoices-detail/${id}`;

/** What all ways of saving an invoice have in common. */
const common = {
  loadFailures: { session: 'end' },
  body: bodyOf,
  savedDespiteError: 'invoice',
  detail: detailOf,
} as const;

/** What is said of a saved invoice, where its country has no words of its own. */
const savedText = (outcome: 'hasBeenSuccessfullyCreated' | 'hasBeenSuccessfullyEdited'): string => {
  const { theInvoice, invoice } = getDictionary();
  return sentence(theInvoice, ucfirst(invoice), t(outcome));
};

/** A new invoice. Its event says whether it is the company's first: not where nobody can tell. */
function creating() {
  let listed: Promise<Invoice[] | undefined> | undefined;
  const countWithout = async (saved?: Invoice): Promise<number> =>
    (await listed)?.filter((one) => !isSameRecord(one, saved)).length ?? 1;
  return {
    ...common,
    title: 'creationOf',
    send: createInvoice,
    said: () => savedText('hasBeenSuccessfullyCreated'),
    onResult: (context: InvoiceContext, error: unknown, saved?: Invoice): void =>
      trackAppInvoiceCreated(
        'normal',
        error,
        countWithout(saved),
        bodyOf(context),
        totalsOf(context).invoiceTaxes,
      ),
    onView(): void {
      trackAppNewInvoiceVisited('');
      listed = tryLoad(getInvoices(0, 30), reportOnly);
    },
    parentPath: '/invoices',
  } as const;
}

/** A new invoice, or the one with this id. */
export const saveOptions = (id?: Id) =>
  id === undefined
    ? creating()
    : ({
        ...common,
        title: 'editionOf',
        send: (body: Body) => updateInvoice(id, body),
        said: () => savedText('hasBeenSuccessfullyEdited'),
        onResult: (context: InvoiceContext, error: unknown, successMessage?: Invoice): void =>
          trackAppInvoiceUpdated(
            { ...bodyOf(context), ...successMessage },
            'normal',
            error,
            totalsOf(context).invoiceTaxes,
          ),
        onView: undefined,
        parentPath: detailOf({ id }),
      } as const);
