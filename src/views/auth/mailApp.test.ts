/*
 * Checks which mail app an address leads to, including the fallback for unknown domains.
 */
import { expect, it } from 'vitest';
import { mailAppFor } from './mailApp';

// Only the last part of the domain is dropped: 'yahoo.com.mx' leaves 'yahoo.com', which has no
// app. With a trailing space the pattern finds no domain at all.
it.each([
  ['ana@gmail.com', 'goToGmailApp', 'googlegmail://'],
  ['ana@google.com', 'goToGmailApp', 'googlegmail://'],
  ['ana@ledmor.example', 'goToGmailApp', 'googlegmail://'],
  ['ana@hotmail.com', 'goToOutlook', 'ms-outlook://'],
  ['ana@outlook.es', 'goToOutlook', 'ms-outlook://'],
  ['ana@live', 'goToOutlook', 'ms-outlook://'],
  ['ana@shop@yahoo.com', 'goToYahoo', 'ymail://'],
  ['ana@yahoo.com.mx', 'goToGmail', 'googlegmail://'],
  ['ana@Yahoo.com', 'goToGmail', 'googlegmail://'],
  ['ana@constructor.com', 'goToGmail', 'googlegmail://'],
  ['ana@yahoo.com ', 'goToGmail', 'googlegmail://'],
  ['', 'goToGmail', 'googlegmail://'],
])('the button for "%s" says "%s"', (address, label, ios) => {
  expect(mailAppFor(address)).toMatchObject({ label, ios });
});
