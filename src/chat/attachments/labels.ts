import { mmss } from '@/core/time/mmss';

export const MB = 1024 * 1024;

function decoded(name: string): string {
  try {
    return decodeURIComponent(name);
  } catch {
    return name; // "скидка 100%.pdf"
  }
}

/** Phones send a Russian name percent-encoded, and some spell "й" as two letters. */
export const fileTitle = (name: string | null | undefined): string => decoded(name ?? '').normalize('NFC');

export function fileSizeLabel(bytes: number | null | undefined): string {
  if (!bytes) return '';
  if (bytes < MB) return `${Math.max(1, Math.round(bytes / 1024))} КБ`;
  return `${(bytes / MB).toFixed(1).replace('.', ',')} МБ`;
}

export const durationLabel = (seconds: number | null | undefined): string => (seconds ? mmss(seconds) : '');
