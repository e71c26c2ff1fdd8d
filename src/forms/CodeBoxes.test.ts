import { mount } from '@vue/test-utils';
import { expect, test } from 'vitest';
import CodeBoxes from './CodeBoxes.vue';

const boxesOf = (code: string): string[] => Array.from({ length: 6 }, (_, place) => code[place] ?? '');

test.each([
  ['suggested by the phone for the first box', '', 1, '246810', '246810'],
  ['shown in two halves', '', 1, '246 810', '246810'],
  ['filled into another box', '13', 3, '246810', '246810'],
  ['typed behind the character of a box', '135790', 2, '32', '125790'],
  ['corrected', '135790', 3, '2', '132790'],
  ['corrected at its end', '135790', 6, '2', '135792'],
  ['taken back', '13', 2, '', '1'],
])('a code that is %s has its characters in boxes of their own', async (_, before, box, text, after) => {
  const code = boxesOf(before);
  const boxes = mount(CodeBoxes, { props: { modelValue: code } });
  await boxes.find(`#inputCode${box}`).setValue(text);
  const told = boxes.emitted<[string[]]>('update:modelValue')?.[0]?.[0];
  expect([told?.length, told?.join('')]).toEqual([6, after]);
});

test.each([
  [6, 'begins the next one', '2'],
  [3, 'corrects it', '132790'],
])('in box %s of a refused code, a digit %s', async (box, _, after) => {
  const boxes = mount(CodeBoxes, { props: { modelValue: boxesOf('135790') } });
  (boxes.vm as unknown as { refuse(): void }).refuse();
  await boxes.find(`#inputCode${box}`).setValue('2');
  expect(boxes.emitted<[string[]]>('update:modelValue')?.[0]?.[0]).toEqual(boxesOf(after));
});
