const COORDINATES = /^-?\d+\.\d+,/;

/** An event's address is "venue | point". This is its first part, when that is a name. */
export function placeName(address: string | null | undefined): string | undefined {
  const first = address?.split(' | ')[0]?.trim();
  return first && !COORDINATES.test(first) ? first : undefined;
}
