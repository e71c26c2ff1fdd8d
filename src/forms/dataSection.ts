import type { OptionalText } from '@/components/details';
import type { Message } from '@/i18n';
import type { Check, FormContext } from './checks';
import type { Field } from './fields';

/** A part of a form with its own sheet. */
export interface DataSection<C extends FormContext> {
  heading: Message<C>;
  /** Shown above the fields. */
  intro?: Message<C>;
  /** The text of the button that is shown until the section is filled in. */
  button: Message<C>;
  fields?: readonly Field<C>[];
  /** Runs on a tap, instead of opening the sheet. */
  edit?: (context: C) => Promise<unknown>;
  checks: readonly Check<C>[];
  /** The lines of the card, the most important first. */
  summary: (record: C['record']) => OptionalText[];
  /** The card begins with the first letter of the person's name. */
  hasAvatar?: boolean;
}
