// A share tells no file name, and a track is known by its name's ending.

const TRACKS: [ending: string, type: RegExp, start: RegExp][] = [
  ['gpx', /gpx/i, /<gpx[\s>]/],
  ['kml', /\bkml\b/i, /<kml[\s>]/],
  ['tcx', /tcx/i, /<TrainingCenterDatabase[\s>]/],
  ['fit', /\bfit$/i, /^[^]{8}\.FIT/],
];

function lastSegment(address: string): string {
  const segment = address.split(/[?#]/)[0]!.split('/').at(-1)!;
  try {
    return decodeURIComponent(segment).split(/[/:]/).at(-1)!; // "primary%3ADownload%2Fride.gpx"
  } catch {
    return segment;
  }
}

/** What to call a shared file: by its address, else by its type or its first bytes. For showing and sending only. */
export function sharedName(address: string, mimeType: string | null, firstBytes: string): string | null {
  const name = lastSegment(address);
  if (TRACKS.some(([ending]) => name.toLowerCase().endsWith(`.${ending}`))) return name;
  const track =
    TRACKS.find(([, type]) => type.test(mimeType ?? '')) ??
    TRACKS.find(([, , start]) => start.test(firstBytes));
  if (track) return `track.${track[0]}`;
  return name.includes('.') ? name : null;
}
