/*
 * Runs the seller form from loading to saving. `useRecord` supplies the draft, which `open` puts
 * into the shared `context`; `save` checks that context, sends it and leaves the screen through
 * `finish`. The `Mode` chosen at the start supplies the texts, the request and the place to return
 * to.
 */
import { reactive, shallowRef } from 'vue';
import { trackAppFieldsUpdate } from '@/core/analytics';
import { getApplicationVersion } from '@/core/company';
import { presentAlert, presentToast, withLoading } from '@/core/dialogs';
import { type FailureRules, handleSaveError } from '@/core/failures';
import { once } from '@/core/once';
import { useRecord } from '@/core/useRecord';
import { goBack, useScreen } from '@/core/useScreen';
import { firstProblem, type Problem, useLeaveQuestion } from '@/forms/checks';
import { type MessageKey, useTranslations } from '@/i18n';
import { bodyOf, draftOf, sellerChecks, type SellerContext } from './seller';
import { createSeller, getSellerById, type Seller, type SellerDraft, updateSeller } from './sellersService';

interface Mode {
  title: MessageKey;
  send: (seller: SellerDraft) => Promise<Seller>;
  saved: MessageKey;
  /** Where the screen leads when it was the first to be opened. */
  home: string;
  /**
   * Gets the error of a failed save, or an empty text after a successful one.
   */
  event?: (error: unknown) => void;
}

const create: Mode = {
  title: 'newSeller',
  send: createSeller,
  saved: 'weveSavedThisSeller',
  home: '/sellers',
};

const edit: Mode = {
  title: 'editSeller',
  send: updateSeller,
  saved: 'weveUpdatedSeller',
  home: '/dashboard',
  event: (error) => trackAppFieldsUpdate('vendedores', error),
};

const failures: FailureRules = {
  status: {
    402: 'anErrorHasOccurredTheSellerCouldNotBeCreated',
    403: 'youDoNotHavePermissionToCreateVendors',
  },
  otherwise: 'anErrorHasOccurredTheSellerCouldNotBeCreated',
};

const { label } = useTranslations();

/** The form of a new seller, or of the one with this id. */
export function useSellerForm({ id, asModal }: { id?: string; asModal?: boolean }) {
  // An empty id counts as none, so it opens the form for a new seller.
  const mode = id ? edit : create;
  const context = reactive<SellerContext>({ record: {}, version: getApplicationVersion() });
  const problem = shallowRef<Problem>();

  const { state, load } = useRecord<SellerDraft>(
    async () => (id ? draftOf(await getSellerById(id)) : { statusTemp: true }),
    {
      open(record) {
        Object.assign(context, { record, version: getApplicationVersion() });
        // A problem found in the previous record must not be shown for the one just opened.
        problem.value = undefined;
        // `question` is assigned further down, so `open` must not run before this function has got
        // there.
        question.settled();
      },
    },
  );
  const { finish } = useScreen({ asModal, enter: load, out: () => goBack(mode.home) });
  // A getter, because `open` replaces the record object instead of changing it.
  const question = useLeaveQuestion(() => context.record, finish);

  const save = once(async () => {
    // Assigned even if nothing is wrong, which clears the mark of an earlier attempt.
    problem.value = firstProblem(context, sellerChecks);
    if (problem.value) return presentAlert(problem.value.text);
    let saved: Seller;
    try {
      saved = await withLoading('saving', () => mode.send(bodyOf(context.record)));
    } catch (error) {
      // Returns before `finish`, so the form stays open with what the user has typed.
      return handleSaveError(error, { ...failures, event: mode.event });
    }
    await finish(saved);
    await presentToast(label(mode.saved));
    mode.event?.('');
  });

  // A modal closes without the question about unsaved changes.
  return { mode, context, problem, state, load, save, leave: () => (asModal ? finish() : question.ask()) };
}

export type SellerForm = ReturnType<typeof useSellerForm>;
