import { mount } from '@vue/test-utils';
import { expect, test } from 'vitest';
import CodeBoxes from './CodeBoxes.vue';

test.each([
  ['suggested by the phone for the first box', '', 1, '246810', '246810'],
  ['filled into another box', '13', 3, '246810', '246810'],
  ['typed behind the character of a box', '13', 2, '35', '135'],
  ['taken back', '13', 2, '', '1'],
])('a code that is %s has its characters in boxes of their own', async (_, before, box, text, after) => {
  const code = Array.from({ length: 6 }, (_, place) => before[place] ?? '');
  const boxes = mount(CodeBoxes, { props: { modelValue: code } });
  await boxes.find(`#inputCode${box}`).setValue(text);
  const told = boxes.emitted<[string[]]>('update:modelValue')?.[0]?.[0];
  expect([told?.length, told?.join('')]).toEqual([6, after]);
});
