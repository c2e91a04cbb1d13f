export type VersionGateReply = {
  /** The lowest version that the server still works with: "2.6.1". */
  minVersion?: string;
  /** What a blocked rider reads. */
  message?: string;
  /** The app's page in the store. */
  android?: string;
};

export type Block = { message: string; store: string };

const OUTDATED = 'Эта версия приложения устарела. Обновите приложение, чтобы продолжить.';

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

/** What the server's answer means for an installation: null lets it in. */
export const blockOf = (reply: VersionGateReply, installed: string | null): Block | null =>
  versionBelow(installed, reply.minVersion)
    ? { message: reply.message || OUTDATED, store: reply.android || '' }
    : null;
