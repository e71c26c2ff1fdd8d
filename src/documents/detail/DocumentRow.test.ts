import { mount } from '@vue/test-utils';
import { expect, test } from 'vitest';
import DocumentRow from './DocumentRow.vue';

/** Replaces each text with an element, as browsers do when they translate a page. */
function translate(element: Element): void {
  for (const node of element.childNodes) {
    if (node instanceof Element) translate(node);
    else if (node instanceof Text && node.data.trim()) {
      const translation = document.createElement('font');
      translation.textContent = node.data;
      node.replaceWith(translation);
    }
  }
}

test('a row that the browser has translated shows new data', async () => {
  const row = mount(DocumentRow, { props: { row: { title: 'Marina', lines: ['No. 7'], state: 'Draft' } } });
  translate(row.element as Element);
  await row.setProps({ row: { title: 'Irene', lines: ['No. 8'], state: 'Open' } });
  expect(row.text()).toMatch(/^Irene\s+No. 8\s*Open$/);
});
