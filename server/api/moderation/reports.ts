/*
 * Records complaints about users, posts, providers, tracks, comments, messages and stories. Each
 * endpoint settles the kind and the target id and hands them to one function, which appends a row
 * to the world's list.
 */
import { type ReportKind } from '@server/world/reports';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, rowOf } from '../ask';

function file({ world, me, body }: Ask, kind: ReportKind, target: unknown) {
  if (!body.reason) throw new Refusal(400, 'Укажите причину');
  // The 0 gives the first report id 1 when the list is empty; after ids 1 and 4 comes 5.
  const id = Math.max(0, ...world.reports.map((report) => report.id)) + 1;
  const reason = String(body.reason);
  world.reports.push({ id, reporterId: me.id, kind, targetId: String(target), reason, createdAt: now() });
  return { ok: true };
}

export const reports: Family = {
  'POST /users/:id/report': (ask) => file(ask, 'user', rowOf(ask.world.accounts, ask.params.id).id),
  'POST /posts/:id/report': (ask) => file(ask, 'post', ask.params.id),
  'POST /providers/:id/report': (ask) => file(ask, 'provider', ask.params.id),
  'POST /community-tracks/:id/report': (ask) => file(ask, 'track', ask.params.id),
  'POST /reports'(ask) {
    // The first kind in this order wins: a body with both commentId and storyId reports the
    // comment.
    const kind = (['postComment', 'comment', 'message', 'story'] as const).find(
      (one) => ask.body[`${one}Id`],
    );
    if (!kind) throw new Refusal(400, 'Не указано, на что жалоба');
    return file(ask, kind, ask.body[`${kind}Id`]);
  },
};
