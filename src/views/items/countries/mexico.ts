/*
 * Lets users search for units and product keys instead of choosing a unit from a full list. The
 * chosen unit is held in `unitTemp` as a code with a name, and its key is copied to
 * `inventory.unit`. For a stored item, `adaptStoredRecord` fills these fields with the bare codes
 * first, and the names follow when they are loaded.
 */
import { getCompanyCountry } from '@/core/company';
import { storage } from '@/core/storage';
import { defaultProductKeys, searchProductKeys } from '@/services/productKeys';
import { getMostUsedUnits, searchUnits, type Unit } from '@/services/units';
import { hasCustomField } from '../customFields';
import type { ItemCheck, ItemCountryRules, ItemField } from '../item';
import type { ItemDetailRules } from '../itemDetails';
import {
  isNotInventoried,
  pickCode,
  productKeyBody,
  productKeyField,
  showCode,
  showProductKey,
} from './shared';

/** The most used units or, with a text, the first 20 that match. */
const findUnits = async (text: string): Promise<Unit[]> => {
  const [country, language] = [getCompanyCountry(), storage.read('userLanguage')];
  if (!text) return getMostUsedUnits(country, language);
  return (await searchUnits(text, country, language)).slice(0, 20);
};

const unitText = ({ key, value }: Unit): string => `${key} - ${value}`;

const detail: ItemDetailRules = {
  async unitName(code) {
    // The search can also return other units, so the exact key is picked out. The result is
    // undefined if the key isn't among the 20 rows.
    const unit = (await findUnits(code)).find(({ key }) => key === code);
    return unit && unitText(unit);
  },
};

const unit: ItemField = {
  kind: 'record',
  path: 'unitTemp',
  label: () => 'Unidad',
  // Keeps the unit that is sent in step with the field. Clearing the field clears it, too.
  onChange: ({ record }) => (record.inventory.unit = record.unitTemp?.key),
  pick: pickCode(findUnits, unitText),
};

/**
 * Before the user types anything, the default keys are offered without a search.
 */
const productKey = productKeyField({ label: 'productKey' }, async (text, { country }) =>
  text ? searchProductKeys(text, country) : defaultProductKeys,
);

/**
 * The product key is required only for stamp version 3.3, the unit in each version.
 */
const checks: ItemCheck[] = [
  {
    required: 'productKeyTemp',
    when: ({ company }) => company?.settings?.stampVersion === '3.3',
    message: 'RememberTheKeyToEnterYourProductService',
  },
  { required: 'unitTemp', message: 'RememberToSelectTheUnitOfTheItem' },
];

export default {
  adaptStoredRecord(context) {
    // For "unit", `unitTemp` stays empty, so the check above asks the user to choose a real one.
    const { unit } = context.record.inventory;
    // In Mexico, "unit" means that the item has no unit.
    if (unit !== 'unit') showCode(context, 'unitTemp', unit, detail.unitName!);
    showProductKey(context);
  },
  fields: {
    belowPrice: [productKey],
    belowBarcode: [
      {
        kind: 'checkbox',
        path: 'importRequest',
        label: 'importRequest',
        when: hasCustomField('importRequest'),
      },
    ],
    unit: [{ ...unit, when: isNotInventoried }],
    inStockCard: [unit],
  },
  checks,
  // `unitTemp` is form state: its key is already in `inventory.unit`, and its name is sent as
  // `unitString`.
  body: (context) => ({
    ...productKeyBody(context),
    unitTemp: undefined,
    unitString: context.record.unitTemp?.name,
  }),
  detail,
} satisfies ItemCountryRules as ItemCountryRules;
