import { sendFiles, type UploadFields } from '@/core/upload/sendFiles';

/** A track from a watch, a navigator or another service. */
export type TrackFile = { uri: string; name?: string | null; type?: string | null };

export type TrackImportResult = {
  /** False: the file holds almost no movement, and nothing was stored. */
  saved?: boolean;
  /** The ride was there already, and `id` names it. */
  dedup?: boolean;
  /** The file added detail to a ride that was there. */
  upgraded?: boolean;
  id?: string;
  pointCount?: number;
  distanceM?: number;
  /** A race or an outing that the ride seems to belong to. */
  suggestEvent?: { id: string; title: string } | null;
  /** The file held heart rates, and the rider has not allowed to keep them. */
  hrDropped?: boolean;
};

/** Sends a track file to one of the import endpoints: the server reads it and says what it holds. */
export const importTrack = (
  path: string,
  { uri, name, type }: TrackFile,
  fields: UploadFields = {},
): Promise<TrackImportResult> =>
  sendFiles(
    path,
    { file: { uri, name: name || 'track.gpx', type: type || 'application/octet-stream' }, ...fields },
    { refusal: 'Не удалось загрузить файл' },
  );
