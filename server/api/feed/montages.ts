/*
 * Shows a montage to a rider who appears in it and records whether they allow it. Both routes find
 * it through montageOf, so for others it does not exist.
 */
import { type MontageRecord } from '@/feed/post/montage';
import { CLIP } from '@server/world/media';

import { type Ask, type Family, rowOf } from '../ask';

/** Only those whose footage is in it know of it. */
const montageOf = ({ world, me, params }: Ask) =>
  rowOf(
    world.moderation.montages.filter(({ answers }) => answers[me.id]),
    params.id,
    'Ролик не найден',
  );

function recordOf(ask: Ask): MontageRecord {
  const { status, answers } = montageOf(ask);
  return { videoUrl: CLIP.url, status, myConsent: answers[ask.me.id] };
}

export const montages: Family = {
  'GET /montage/:id': recordOf,
  'POST /montage/:id/consent'(ask) {
    const montage = montageOf(ask);
    // A rider may answer again; the newer answer replaces the older.
    montage.answers[ask.me.id] = ask.body.allow ? 'ALLOW' : 'DENY';
    if (!Object.values(montage.answers).includes('PENDING')) montage.status = 'CONSENTED';
    return recordOf(ask);
  },
};
