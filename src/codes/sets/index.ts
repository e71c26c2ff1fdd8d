import type { CodeRow } from '@/codes/labelOf';
import { argentina } from './argentina';
import { colombia } from './colombia';
import { costaRica } from './costaRica';
import { mexico } from './mexico';
import { panama } from './panama';
import { peru } from './peru';
import { republicaDominicana } from './republicaDominicana';
import { spain } from './spain';

/** The code sets that give stored codes their labels. The names end in the country's abbreviation. */
export const codeSets = {
  ...argentina,
  ...colombia,
  ...costaRica,
  ...mexico,
  ...panama,
  ...peru,
  ...republicaDominicana,
  ...spain,
} satisfies Record<string, CodeRow[]>;

export type CodeSetName = keyof typeof codeSets;
