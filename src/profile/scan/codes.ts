import { qrToRoute } from '@/core/links/qrToRoute';

const TELL_AGAIN_MS = 3000;

export type Scanned = { route: string } | 'foreign' | null;

/** What to do about the codes of each picture. A camera sees the same code many times a second. */
export function codeReader(): (texts: readonly string[], now: number) => Scanned {
  let isDone = false;
  let told = { text: '', at: 0 };
  return (texts, now) => {
    if (isDone) return null;
    const route = texts.map(qrToRoute).find(Boolean);
    if (route) {
      isDone = true;
      return { route };
    }
    const [text] = texts;
    if (!text || (text === told.text && now - told.at <= TELL_AGAIN_MS)) return null;
    told = { text, at: now };
    return 'foreign';
  };
}
