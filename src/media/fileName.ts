/** A file system takes 255 bytes, and a letter may need four. */
const LONGEST = 60;

/** Any text as the name of one file: it can name no folder, and keeps its ending when it is cut. */
export function safeFileName(text: string | null | undefined): string {
  const name = (text ?? '').replace(/[\\/:*?"<>|\u0000-\u001f]+/g, '_').trim();
  if (/^\.*$/.test(name)) return 'file';
  const ending = /\.\w{1,8}$/.exec(name)?.[0] ?? '';
  const letters = [...name.slice(0, name.length - ending.length)];
  // Half of an emoji cannot be written into an address.
  return (
    letters
      .slice(0, LONGEST)
      .join('')
      .replace(/[\ud800-\udfff]/gu, '_') + ending
  );
}

/** An id as a part of a file's name: letters, digits, "-" and "_" alone. */
export const idInFileName = (id: string | number): string => String(id).replace(/[^\p{L}\d_-]/gu, '_');
