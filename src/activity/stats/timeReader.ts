/** The lengths of "2026-05-09T10:42:", and of "2026-05-09T10:42:07.250Z". */
const MINUTE = 17;
const WHOLE = 24;
const [ZERO, DOT, UTC] = ['0', '.', 'Z'].map((sign) => sign.charCodeAt(0)) as [number, number, number];

function digit(text: string, at: number): number {
  const value = text.charCodeAt(at) - ZERO;
  return value >= 0 && value <= 9 ? value : NaN;
}

/** NaN unless the text ends as "07.250Z" does. */
function msOfMinute(text: string): number {
  if (text.length !== WHOLE || text.charCodeAt(19) !== DOT || text.charCodeAt(23) !== UTC) return NaN;
  const seconds = digit(text, 17) * 10 + digit(text, 18);
  const ms = digit(text, 20) * 100 + digit(text, 21) * 10 + digit(text, 22);
  return seconds < 60 ? seconds * 1000 + ms : NaN;
}

/** `Date.parse` for the times of a track, where it is the dearest step: each minute is parsed once. */
export function timeReader(): (text: string) => number {
  let minute = '';
  let minuteMs = NaN;
  return (text) => {
    const ms = msOfMinute(text);
    if (Number.isNaN(ms)) return Date.parse(text);
    // Not `startsWith`, which takes three times as long.
    if (!minute || text.indexOf(minute) !== 0) {
      minute = text.slice(0, MINUTE);
      minuteMs = Date.parse(`${minute}00.000Z`);
    }
    return minuteMs + ms;
  };
}
