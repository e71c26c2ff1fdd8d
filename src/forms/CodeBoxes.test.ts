/*
 * Types into one box of a six-digit code and checks the whole code that the component emits. The
 * first table covers pasted, typed and deleted text, the second what happens after a code was
 * rejected.
 */
import { mount } from '@vue/test-utils';
import { expect, test } from 'vitest';
import CodeBoxes from './CodeBoxes.vue';

/**
 * Pads the code with empty boxes: "13" becomes "1", "3" and four empty texts.
 */
const boxesOf = (code: string): string[] => Array.from({ length: 6 }, (_, index) => code[index] ?? '');

test.each([
  ['the phone puts the whole code into the first box', '246810', '', 1, '246810'],
  ['the whole code contains a space', '246810', '', 1, '246 810'],
  ['the phone puts the whole code into another box', '246810', '13', 3, '246810'],
  ['a digit is typed after the old one', '125790', '135790', 2, '32'],
  ['a digit replaces the old one', '132790', '135790', 3, '2'],
  ['the last digit is replaced', '135792', '135790', 6, '2'],
  ['a digit is deleted', '1', '13', 2, ''],
])('if %s, the boxes contain "%s"', async (_, codeAfter, codeBefore, box, text) => {
  const code = boxesOf(codeBefore);
  const boxes = mount(CodeBoxes, { props: { modelValue: code } });
  await boxes.find(`#inputCode${box}`).setValue(text);
  const newCode = boxes.emitted<[string[]]>('update:modelValue')?.[0]?.[0];
  // The length is compared too, because joining hides whether empty boxes are still in the array.
  expect([newCode?.length, newCode?.join('')]).toEqual([6, codeAfter]);
});

// After the rejection, a digit in the last box discards the old code and lands in the first box,
// while one in another box replaces just that digit.
test.each([
  [6, 'begins a new code', '2'],
  [3, 'corrects the code', '132790'],
])('a digit typed in box %s of an invalid code %s', async (box, _, codeAfter) => {
  const boxes = mount(CodeBoxes, { props: { modelValue: boxesOf('135790') } });
  (boxes.vm as unknown as { focusAfterInvalidCode(): void }).focusAfterInvalidCode();
  await boxes.find(`#inputCode${box}`).setValue('2');
  expect(boxes.emitted<[string[]]>('update:modelValue')?.[0]?.[0]).toEqual(boxesOf(codeAfter));
});
