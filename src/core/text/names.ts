/** "Артём Кедров" is "АК"; no name is "?". */
export function initials(name: string | null | undefined, most = 2): string {
  const words = (name ?? '').split(/\s+/).filter(Boolean);
  const letters = words.slice(0, most).map((word) => [...word][0]);
  return letters.join('').toUpperCase() || '?';
}

const MOST_KEPT = 5000;
const prepared = new Map<string, string>();

/**
 * A text as searches compare it: without the spaces around it, in small letters, ё as е. On a phone each change of Russian
 * letters is a call out of the engine: a list pays for it once, and not at every key that is typed.
 */
export function searchable(text: string | null | undefined): string {
  if (!text) return '';
  const known = prepared.get(text);
  if (known !== undefined) return known;
  const plain = text.trim().toLowerCase().replaceAll('ё', 'е');
  if (prepared.size >= MOST_KEPT) prepared.clear();
  prepared.set(text, plain);
  return plain;
}

/** Whether any of the texts holds what was typed. Nothing typed is found everywhere. */
export function matches(query: string, ...texts: (string | null | undefined)[]): boolean {
  const wanted = searchable(query);
  return texts.some((text) => searchable(text).includes(wanted));
}

/** The parts that are there, with a dot between them: "Миасс · KTM 300". */
export const dotted = (...parts: (string | number | false | null | undefined)[]): string =>
  parts.filter(Boolean).join(' · ');
