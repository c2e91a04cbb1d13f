// How a map style is turned to read from a pack.

type StyleLayer = { id: string; type: string; source?: string; layout?: Record<string, unknown> };

export type StyleDocument = {
  sources?: Record<string, { url?: string }>;
  layers?: StyleLayer[];
  terrain?: { source?: string };
  glyphs?: string;
};

/** The style's sources that a pack holds, with their archives. */
export const ARCHIVE_OF = { omt: 'map', terrain: 'terrain', contours: 'contours' } as const;
export const PACK_SOURCES = Object.keys(ARCHIVE_OF) as (keyof typeof ARCHIVE_OF)[];
export const PACK_FONT = 'NotoSans';

/** Without the sources that `isKept` refuses, and without all that is drawn from them. */
export function withSources(style: StyleDocument, isKept: (source: string) => boolean): StyleDocument {
  const { sources = {}, layers = [], terrain, ...rest } = style;
  const stays = ({ source }: { source?: string }) => !source || isKept(source);
  return {
    ...rest,
    sources: Object.fromEntries(Object.entries(sources).filter(([name]) => isKept(name))),
    layers: layers.filter(stays),
    ...(terrain && stays(terrain) && { terrain }),
  };
}

export const withoutLabels = ({ glyphs, layers = [], ...rest }: StyleDocument): StyleDocument => ({
  ...rest,
  layers: layers.filter(({ type }) => type !== 'symbol'),
});

/** A deep copy that reads its archives and its one font from below `base`, which ends in a slash. */
export function readingFrom(base: string, style: StyleDocument): StyleDocument {
  const copy = structuredClone(style);
  for (const name of PACK_SOURCES) {
    const source = copy.sources?.[name];
    if (source) source.url = `pmtiles://${base}${ARCHIVE_OF[name]}.pmtiles`;
  }
  if (!copy.glyphs) return withoutLabels(copy);
  copy.glyphs = `${base}fonts/{fontstack}/{range}.pbf`;
  for (const { layout } of copy.layers ?? []) {
    // A text that names no font would ask for the renderer's default one.
    if (layout?.['text-font'] || layout?.['text-field']) layout['text-font'] = [PACK_FONT];
  }
  return copy;
}
