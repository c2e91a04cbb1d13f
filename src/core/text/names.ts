/** "Артём Кедров" is "АК"; no name is "?". */
export function initials(name: string | null | undefined, most = 2): string {
  const words = (name ?? '').split(/\s+/).filter(Boolean);
  const letters = words.slice(0, most).map((word) => [...word][0]);
  return letters.join('').toUpperCase() || '?';
}

/** A text as searches compare it: without the spaces around it, in small letters, ё as е. */
export const searchable = (text: string | null | undefined): string =>
  (text ?? '').trim().toLowerCase().replaceAll('ё', 'е');

/** Whether any of the texts holds what was typed. Nothing typed is found everywhere. */
export const matches = (query: string, ...texts: (string | null | undefined)[]): boolean =>
  texts.some((text) => searchable(text).includes(searchable(query)));

/** The parts that are there, with a dot between them: "Миасс · KTM 300". */
export const dotted = (...parts: (string | number | false | null | undefined)[]): string =>
  parts.filter(Boolean).join(' · ');
