/** The version in a text, or null when it is none: whole numbers with a point between them. */
const version = (text: unknown): string | null => {
  const trimmed = typeof text === 'string' ? text.trim() : '';
  return /^\d+(\.\d+)*$/.test(trimmed) ? trimmed : null;
};

/** The first text that is a version: which one knows it depends on the build. */
export const firstVersion = (texts: unknown[]): string | null =>
  texts.map(version).find((found) => found !== null) ?? null;

/** Part by part: "2.9" is below "2.10". False when either text is no version. */
export function versionBelow(a: unknown, b: unknown): boolean {
  const [left, right] = [a, b].map((text) => version(text)?.split('.').map(Number));
  if (!left || !right) return false;
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const [ours, theirs] = [left[i] ?? 0, right[i] ?? 0];
    if (ours !== theirs) return ours < theirs;
  }
  return false;
}
