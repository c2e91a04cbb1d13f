/*
 * Checks that certain numbered sections contain the operator's details or the phrases other
 * screens rely on. Section numbers count from one, as in the headings, so inserting or moving a
 * section can break a case.
 */
import { OPERATOR } from '@/settings';

import { LEGAL_DOCS } from './documents';

const details = [OPERATOR.name, OPERATOR.ogrn, OPERATOR.inn, OPERATOR.address, OPERATOR.email];

test.each([
  ['privacy', 1, details],
  ['privacy', 2, ['2.7. Сведения о состоянии здоровья']],
  ['privacy', 15, details],
  ['terms', 1, details],
  ['terms', 14, details],
  ['consent', 1, details],
  ['consent', 7, ['«Мои согласия»']],
  ['waiver', 8, ['«Принимаю условия»', ...details]],
] as const)('%s, section %i, holds what the law and the other screens expect of it', (key, number, texts) => {
  for (const text of texts) expect(LEGAL_DOCS[key].sections[number - 1]!.p).toContain(text);
});
