import { mount } from '@vue/test-utils';
import { expect, test } from 'vitest';
import CodeBoxes from './CodeBoxes.vue';

const boxesOf = (code: string): string[] => Array.from({ length: 6 }, (_, index) => code[index] ?? '');

test.each([
  ['suggested by the phone for the first box', '', 1, '246810', '246810'],
  ['shown in two halves', '', 1, '246 810', '246810'],
  ['filled into another box', '13', 3, '246810', '246810'],
  ['typed behind the character of a box', '135790', 2, '32', '125790'],
  ['corrected', '135790', 3, '2', '132790'],
  ['corrected at its end', '135790', 6, '2', '135792'],
  ['partly deleted', '13', 2, '', '1'],
])('a code that is %s has one character in each box', async (_, before, box, text, after) => {
  const code = boxesOf(before);
  const boxes = mount(CodeBoxes, { props: { modelValue: code } });
  await boxes.find(`#inputCode${box}`).setValue(text);
  const newCode = boxes.emitted<[string[]]>('update:modelValue')?.[0]?.[0];
  expect([newCode?.length, newCode?.join('')]).toEqual([6, after]);
});

test.each([
  [6, 'begins a new code', '2'],
  [3, 'corrects the code', '132790'],
])('a digit typed in box %s of an invalid code %s', async (box, _, after) => {
  const boxes = mount(CodeBoxes, { props: { modelValue: boxesOf('135790') } });
  (boxes.vm as unknown as { focusAfterInvalidCode(): void }).focusAfterInvalidCode();
  await boxes.find(`#inputCode${box}`).setValue('2');
  expect(boxes.emitted<[string[]]>('update:modelValue')?.[0]?.[0]).toEqual(boxesOf(after));
});
