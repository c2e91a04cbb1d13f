import outlines from '../../../assets/regions/countryMap.json';

/** `n` as in `RU_REGIONS`; `d` is one closed ring as an SVG path in degrees, latitude first: "M55.14 36.82L…Z". */
export type RegionOutline = { n: string; d: string };

/** The country at a glance. A ring has no holes, so a region covers those inside it that are drawn before it. */
export const RU_MAP: readonly RegionOutline[] = outlines;
