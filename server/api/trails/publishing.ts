/*
 * Publishes a recorded ride as a track on the community map and lets its author add photos. A ride
 * is first checked for an earlier publication, then compared with the present tracks, and only
 * then trimmed, cut into pieces and stored. A likely duplicate is answered with a question, and
 * nothing is stored until the request comes again with confirmNew.
 */
import { axisOf } from '@/activity/stats/axis';
import { haversineM, type LatLng } from '@/geo/distance';
import { splitByBrk } from '@/geo/track';
import { type PublishAnswer } from '@/trails/publish/publishTrack';
import { mediaUrl } from '@server/world/media';

import { rideOf } from '../activity/records';
import { type Family, keepUpload, Refusal, rowOf } from '../ask';

const HIDDEN_M = 300;
const NEAR_M = 80;
const SIMILAR_PERCENT = 60;

/** How much of the line runs along the other, in per cent. */
function matchOf(line: LatLng[], other: LatLng[]): number {
  // At most 50 evenly spaced probes are tested: 120 points give a step of 3 and so 40 probes.
  const probes = line.filter((_, i) => i % Math.ceil(line.length / 50) === 0);
  const near = probes.filter((probe) => other.some((point) => haversineM(probe, point) < NEAR_M));
  return Math.round((near.length / probes.length) * 100);
}

export const trackPublishing: Family = {
  'POST /community-tracks'(ask): PublishAnswer {
    const { world, me, body } = ask;
    const { tracks } = world.trails;
    const ride = rideOf(ask, body.rideId);
    // The id is looked up among the present tracks, so a ride whose track was deleted can be
    // published again.
    if (tracks.some(({ id }) => id === ride.communityTrackId))
      throw new Refusal(409, 'Эта поездка уже на карте');

    // Takes the first track to reach 60 per cent, not the best one. Once confirmed, the new track
    // takes over its spot.
    const similar = tracks
      .map(({ title, spotId, route }) => ({ title, spotId, match: matchOf(ride.points, route.flat()) }))
      .find(({ match }) => match >= SIMILAR_PERCENT);
    if (similar && !body.confirmNew) return { needConfirm: true, similar };

    const { d } = axisOf(ride.points);
    const hidden = body.hideEndpoints ? HIDDEN_M : 0;
    // With hidden ends, a 5000 m ride keeps the points from 300 to 4700 m, and its stored distance
    // drops by 600.
    const shown = ride.points.filter((_, i) => d[i]! >= hidden && d[i]! <= d.at(-1)! - hidden);
    const { title, difficulty, surface, vehicleType, description } = body;
    const id = (ride.communityTrackId = `t-${ride.id}`);
    tracks.push({
      id,
      authorId: me.id,
      spotId: similar?.spotId ?? null,
      region: 'Челябинская область',
      title,
      difficulty,
      surface,
      vehicleType,
      description,
      distanceM: ride.distanceM - 2 * hidden,
      durationS: ride.durationS,
      route: splitByBrk(shown).pieces.map((piece) => piece.map(({ lat, lng }) => ({ lat, lng }))),
      photoUrls: [],
      riddenBy: [me.id],
      favouredBy: [],
      reviews: [],
    });
    return { id };
  },

  async 'POST /community-tracks/:id/photos'(ask) {
    const track = rowOf(ask.world.trails.tracks, ask.params.id, 'Трек не найден');
    if (track.authorId !== ask.me.id) throw new Refusal(403, 'Фото добавляет автор трека');
    // Files go one at a time, so the photos keep their order and those stored before a failure
    // stay on the track.
    for (const file of ask.files) {
      track.photoUrls.push(mediaUrl((await keepUpload({ ...ask, files: [file] }, 'photo')).path));
    }
    return { photoUrls: track.photoUrls };
  },
};
