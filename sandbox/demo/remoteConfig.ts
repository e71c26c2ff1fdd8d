/*
 * Puts together the configuration that the sandbox gives the app. A common set of switches is
 * assigned to each country of the demo's table, and four countries override it with additions or
 * changes. Nothing is stored: each call builds the object anew from the origin.
 */
import { countries } from './countries';

/** The app's remote config: all features are on, and there is no newer version. */
export function remoteConfig(origin: string) {
  const page = (name: string) => `${origin}/sandbox/pages/${name}`;
  // Countries without their own entry below share this one object, so a change made to it in the
  // result would show in all of them.
  const defaults = {
    activateA2F: true,
    showMagicLinkButton: true,
    activateSecureView: true,
    urlSupport: page('support'),
    optionHelpCenterModuleVersion: 'second',
    ocrFunctions: { expenseDocummentActivated: true },
  };
  // Works only when spread after `defaults`, which sets the same key.
  const helpCenterWithTiles = { optionHelpCenterModuleVersion: 'first' };
  // The order under `country` matters: the generated entries come first, so that the four written
  // out can replace them. For Panama, `activateA2F` starts as true from `defaults` and ends as
  // false.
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
        ...Object.fromEntries(Object.keys(countries).map((version) => [version, defaults])),
        colombia: {
          ...defaults,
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
        mexico: { ...defaults, ...helpCenterWithTiles, activatedFE4_0: true },
        // The only country without two-step sign-in.
        panama: { ...defaults, ...helpCenterWithTiles, activateA2F: false },
        peru: { ...defaults, ...helpCenterWithTiles, activateConditionNotificationFE: true },
      },
    },
  };
}
