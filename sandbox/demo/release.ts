/*
 * Builds a fixed settings object in which just the page addresses depend on the argument. The
 * countries come from the demo's own table and start with the same switches; Colombia, Mexico,
 * Panama and Peru then get variants of them.
 */
import { countries } from './countries';

/** What the configuration service says of the app: every switch on, no newer build on offer. */
export function releaseSettings(origin: string) {
  // Adds the slash itself, so `origin` must not end with one.
  const page = (name: string) => `${origin}/sandbox/pages/${name}`;
  const usual = {
    activateA2F: true,
    showMagicLinkButton: true,
    activateSecureView: true,
    urlSupport: page('support'),
    optionHelpCenterModuleVersion: 'second',
    ocrFunctions: { expenseDocummentActivated: true },
  };
  // Has to be spread after `usual`, whose 'second' it replaces with 'first'.
  const withTiles = { optionHelpCenterModuleVersion: 'first' };
  // Under `country`, the named entries replace the generated ones whole, not field by field. Each
  // must therefore spread `usual` again, or Mexico would be left without its sign-in switches and
  // support page.
  return {
    os: 'Both',
    number: 0,
    version: '1.0.0',
    type: 'optional',
    numberTestiOS: 0,
    settings: {
      showGoogleButton: true,
      showGoogleButtonOniOS: true,
      endPointProdForA2F: true,
      quotasPERActivated: true,
      surveyFirstInvoiceOn: true,
      urlPasswordChangeSupportForm: page('support-form'),
      urlPasswordChangeSupportCall: page('support'),
      downloadXmlFilesActivated: true,
      country: {
        ...Object.fromEntries(Object.keys(countries).map((version) => [version, usual])),
        colombia: {
          ...usual,
          activateModalUpdateDataDianFE: true,
          activateKindofPersonNationalityFE: true,
          noIvaDays: {
            AmountsCategoriesNoIvaDays: {
              maxAmountForCategory1: 726160,
              maxAmountForCategory2: 726160,
              maxAmountForCategory3: 2904640,
              maxAmountForCategory4: 2904640,
              maxAmountForCategory5: 363080,
              maxAmountForCategory6: 181540,
              maxAmountForCategory7: 2904640,
            },
          },
        },
        mexico: { ...usual, ...withTiles, activatedFE4_0: true },
        // The one country whose sign-in never asks for a second factor.
        panama: { ...usual, ...withTiles, activateA2F: false },
        peru: { ...usual, ...withTiles, activateConditionNotificationFE: true },
      },
    },
  };
}
