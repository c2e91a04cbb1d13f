/*
 * Runs `decidedText` over pairs of status and answer, and looks for a fragment of each text.
 */
import { decidedText } from './montage';

test.each([
  ['PENDING_CONSENT', 'PENDING', undefined],
  ['PUBLISHED', 'DENY', 'Вы отказались'],
  ['PUBLISHED', 'PENDING', 'Reels опубликован'],
  ['REJECTED_BY_ADMIN', 'ALLOW', 'отменена модератором'],
  ['CONSENTED', 'ALLOW', 'ждёт модерации'],
  ['PENDING_CONSENT', 'ALLOW', 'Ждём решения остальных'],
] as const)('a montage that is %s, answered with %s, says "%s"', (status, myConsent, words) => {
  // An undefined `words` passes through `&&` and matches the null verdict, whose `?.text` is
  // undefined.
  expect(decidedText({ status, myConsent })?.text).toEqual(words && expect.stringContaining(words));
});
