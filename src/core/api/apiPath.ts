/**
 * A request or route path with every value encoded: ids come from links, QR codes and other people's phones.
 * `apiPath\`/events/${id}/consent?class=${raceClass}\``
 */
export const apiPath = (texts: TemplateStringsArray, ...values: (string | number)[]): string =>
  texts.map((text, i) => text + (i < values.length ? encodeValue(values[i]!) : '')).join('');

/** Half an emoji, as a text ends that was cut to its length, has no code: `encodeURIComponent` throws. */
const whole = (text: string) => text.replace(/[\uD800-\uDFFF]/gu, '\uFFFD');

function encodeValue(value: string | number): string {
  const encoded = encodeURIComponent(whole(String(value)));
  // "." and ".." would climb the path even as "%2E": encoded twice, the server looks for an id of that name.
  return /^\.\.?$/.test(encoded) ? encoded.replaceAll('.', '%252E') : encoded;
}
