import { mount } from '@vue/test-utils';
import { expect, test } from 'vitest';
import DocumentRow from './DocumentRow.vue';

/** As a browser does that translates the page: each text makes way for an element. */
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

test('a translated row says what has become of a document', async () => {
  const row = mount(DocumentRow, { props: { row: { title: 'Marina', lines: ['No. 7'], state: 'Draft' } } });
  translate(row.element as Element);
  await row.setProps({ row: { title: 'Irene', lines: ['No. 8'], state: 'Open' } });
  expect(row.text()).toMatch(/^Irene\s+No. 8\s*Open$/);
});
