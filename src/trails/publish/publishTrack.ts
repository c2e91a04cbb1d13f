import { apiPath } from '@/core/api/apiPath';
import { dropCache } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { type Id, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { sendFiles } from '@/core/upload';

export const MOST_PHOTOS = 8;

export type TrackDraft = {
  title: string;
  surface: string;
  difficulty: number;
  vehicleType: string;
  /** About 300 m at both ends: a ride tends to begin at the rider's gate. */
  hideEndpoints: boolean;
  description: string;
  photos: string[];
};

export const newDraft = (vehicleType?: string | null): TrackDraft => ({
  title: '',
  surface: 'forest',
  difficulty: 2,
  vehicleType: vehicleType === 'quad' ? 'quad' : 'moto',
  hideEndpoints: false,
  description: '',
  photos: [],
});

/** `match` is in per cent. */
export type SimilarTrack = Sent<{ title: string; match: number }>;
export type PublishAnswer = Sent<{ id: Id; needConfirm: boolean; similar: SimilarTrack }>;

export const uploadTrackPhotos = ({ trackId, uris }: { trackId: Id; uris: string[] }): Promise<unknown> =>
  sendFiles(
    apiPath`/community-tracks/${trackId}/photos`,
    { photo: uris.map((uri, i) => ({ uri, name: `track_${i}.jpg`, type: 'image/jpeg' })) },
    { refusal: 'Не удалось загрузить фото' },
  );

type Offer = { rideId: Id; defaultTitle?: string | null; confirmNew?: true };
type Outcome = { similar: SimilarTrack } | { id: Id | null; arePhotosLost: boolean };

/** The track first, then its photos: it stays published when they fail. */
export async function publishTrack({ photos, ...draft }: TrackDraft, offer: Offer): Promise<Outcome> {
  const answer = await write.post<PublishAnswer | null>('/community-tracks', {
    rideId: offer.rideId,
    ...draft,
    title: draft.title.trim() || offer.defaultTitle || 'Трек',
    description: draft.description.trim(),
    confirmNew: offer.confirmNew,
  });
  if (!answer) throw noConnection(); // a public Wi-Fi's own page has published nothing
  if (answer.needConfirm) return { similar: answer.similar ?? {} };
  dropCache('/community-tracks');
  const id = answer.id ?? null;
  if (!photos.length || id === null) return { id, arePhotosLost: photos.length > 0 };
  const arePhotosLost = await uploadTrackPhotos({ trackId: id, uris: photos }).then(
    () => false,
    () => true,
  );
  return { id, arePhotosLost };
}
