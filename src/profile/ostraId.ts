const ending = (ostraId: string | null | undefined, length: number) =>
  String(ostraId ?? '')
    .slice(-length)
    .toUpperCase();

/** As the profile shows and copies it. Empty without an id. */
export const shortOstraId = (ostraId: string | null | undefined): string => ending(ostraId, 8);

/** As it is printed on the passport. */
export const memberCode = (ostraId: string | null | undefined): string =>
  `OV-${ending(ostraId, 6) || '······'}`;
