/*
 * Builds what the invoice form needs to save: the request, the messages for success and failure,
 * the analytics events and the paths to go to. `saveOptions` chooses between creating and editing
 * by whether there is an id, and both share `commonOptions`. A new invoice also carries state from
 * `onView` to `onResult`, so the options of one form must stay together.
 */
import { trackAppInvoiceCreated, trackAppInvoiceUpdated, trackAppNewInvoiceVisited } from '@/core/analytics';
import { getDictionary, type Id } from '@/core/company';
import { type FailureRules, reportOnly, tryLoad } from '@/core/failures';
import type { ScreenPath } from '@/core/paths';
import { closedPeriodRule } from '@/documents/closedPeriod';
import { totalsOf } from '@/documents/document';
import { isSameRecord } from '@/forms/fields';
import { sentence, t, ucfirst } from '@/i18n';
import { bodyOf, type InvoiceContext, type InvoiceCountryRules } from './invoice';
import { createInvoice, getInvoices, type Invoice, updateInvoice } from './invoicesService';

type Body = ReturnType<typeof bodyOf>;

/**
 * The country's failures are spread last, so they replace the closed period rule where both have
 * the same code.
 */
export const failureRules = (body: Body, countryRules: InvoiceCountryRules): FailureRules => ({
  status: {
    402: 'anErrorHasOccurredPleaseTryAgain',
    403: 'itSeemsThatYouAreNotAuthorizedToPerformThisAction',
  },
  code: { ...closedPeriodRule(body), ...countryRules.failures },
  otherwise: 'anErrorHasOccurredPleaseTryAgain',
});

const detailPathOf = ({ id }: { id: Id }): ScreenPath => `/invoices-detail/${id}`;

const commonOptions = {
  loadFailures: { on401: 'endSession' },
  body: bodyOf,
  savedDespiteError: { responseField: 'invoice' },
  pathAfterSave: detailPathOf,
} as const;

/** For countries without their own success message. */
const savedMessage = (outcome: 'hasBeenSuccessfullyCreated' | 'hasBeenSuccessfullyEdited'): string => {
  const { theInvoice, invoice } = getDictionary();
  return sentence(theInvoice, ucfirst(invoice), t(outcome));
};

/** The analytics event of a new invoice says whether it is the company's first one. If that is unknown, it says no. */
function createOptions() {
  let earlierInvoices: Promise<Invoice[] | undefined> | undefined;
  // The saved invoice is left out because the list may already contain it. An empty list, or one
  // with only that invoice, gives 0; a list that failed to load, or was never requested, gives 1.
  const countEarlier = async (saved?: Invoice): Promise<number> =>
    (await earlierInvoices)?.filter((invoice) => !isSameRecord(invoice, saved)).length ?? 1;
  return {
    ...commonOptions,
    title: 'creationOf',
    send: createInvoice,
    defaultSuccessMessage: () => savedMessage('hasBeenSuccessfullyCreated'),
    // Passes on the promise of the count without awaiting it, so a slow list doesn't hold up the
    // result.
    onResult: (context: InvoiceContext, error: unknown, saved?: Invoice): void =>
      trackAppInvoiceCreated(
        'normal',
        error,
        countEarlier(saved),
        bodyOf(context),
        totalsOf(context).invoiceTaxes,
      ),
    onView(): void {
      trackAppNewInvoiceVisited('');
      earlierInvoices = tryLoad(getInvoices(0, 30), reportOnly);
    },
    parentPath: '/invoices',
  } as const;
}

export const saveOptions = (id?: Id) =>
  id === undefined
    ? createOptions()
    : ({
        ...commonOptions,
        title: 'editionOf',
        send: (body: Body) => updateInvoice(id, body),
        defaultSuccessMessage: () => savedMessage('hasBeenSuccessfullyEdited'),
        // Fields of the saved invoice win over those sent. If the save failed and `saved` is
        // undefined, the spread adds nothing and the event describes the request alone.
        onResult: (context: InvoiceContext, error: unknown, saved?: Invoice): void =>
          trackAppInvoiceUpdated(
            { ...bodyOf(context), ...saved },
            'normal',
            error,
            totalsOf(context).invoiceTaxes,
          ),
        onView: undefined,
        parentPath: detailPathOf({ id }),
      } as const);
