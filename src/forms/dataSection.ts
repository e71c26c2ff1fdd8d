import type { OptionalText } from '@/components/details';
import type { Message } from '@/i18n';
import type { Check, FormContext } from './checks';
import type { Field } from './fields';

/** A part of a form that is filled in apart from it. */
export interface DataSection<C extends FormContext> {
  heading: Message<C>;
  /** Said above the fields. */
  intro?: Message<C>;
  /** What its button says as long as something is missing. */
  button: Message<C>;
  /** The fields of its sheet. */
  fields?: readonly Field<C>[];
  /** What a tap does in place of opening a sheet. */
  edit?: (context: C) => Promise<unknown>;
  checks: readonly Check<C>[];
  /** What the card tells; the first line counts most. */
  summary: (record: C['record']) => OptionalText[];
  /** About somebody: the card begins with the first letter. */
  isPerson?: boolean;
}
