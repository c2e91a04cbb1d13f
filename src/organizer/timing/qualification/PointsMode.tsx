import { useMemo, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { arrivalsAt } from '@/core/api/arrived';
import { type Id, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { isPlaced } from '@/geo/place';
import { type QualificationCheckpoint } from '@/race/course/records';
import { showToast, useAction } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';
import { C } from '@/ui/theme';

import { CourseColumn } from '../checkpoints/CourseColumn';
import { EditInfoModal, type PointWording } from '../checkpoints/EditInfoModal';
import { usePointEditing } from '../checkpoints/editing';
import { MarshalModal } from '../checkpoints/MarshalModal';
import { PointPicker } from '../checkpoints/PointPicker';
import { type Draft, rebasedPoint } from '../checkpoints/points';
import { deleting } from '../questions';
import { readQualificationPoints } from '../reading';
import {
  draftOf,
  type ModeProps,
  nextPosition,
  qualificationCourse,
  qualificationMarkers,
  qualificationPath,
  withPoint,
} from './setup';

const WORDING: PointWording = {
  cpTitle: ({ id, place }) => (id === undefined ? 'Новый КП' : `КП-${place + 1}`),
  namePlaceholder: 'Брод, Мост…',
  withoutLocation: 'Без него не отметить точку на трассе.',
};

type Saved = { checkpoint?: QualificationCheckpoint } | null;

/** The points of the qualification. Unlike a race day's, a new one is sent only with its place. */
export function PointsMode({ eventId, setup, change, reload }: ModeProps) {
  const { checkpoints, track } = setup;
  const course = qualificationCourse(checkpoints);
  const all = `${qualificationPath(eventId)}/checkpoints`;
  const pathOf = (id: Id) => all + apiPath`/${id}`;
  const editing = usePointEditing();
  const [posting, setPosting] = useState<QualificationCheckpoint | null>(null);
  const [, run] = useAction();
  const markers = useMemo(
    () => qualificationMarkers(checkpoints, () => ({ classColor: C.acc })),
    [checkpoints],
  );

  async function overNewest(opened: Draft, filled: Draft): Promise<Draft> {
    const newest = (await readQualificationPoints(eventId)).find(({ id }) => sameId(id, filled.id));
    return newest ? rebasedPoint(opened, filled, draftOf(newest)) : filled;
  }

  async function savePoint(filled: Draft, opened: Draft): Promise<boolean> {
    if (!isPlaced(filled)) {
      showToast({ text: 'Укажите координаты', tone: 'danger' });
      return false;
    }
    const point = filled.id === undefined ? filled : await overNewest(opened, filled);
    const { id, type, extraName, lat, lng, place } = point;
    const body = { type, name: extraName || null, lat, lng, position: place };
    const add = () =>
      arrivalsAt(all)({
        what: body,
        send: () => write.post<Saved>(all, body).then((answer) => answer?.checkpoint),
        read: () => readQualificationPoints(eventId),
        before: checkpoints,
        isIt: (one) => one.type === type && one.position === place && (one.name || null) === body.name,
        // With another place in the order it is the next point.
        wantsAnother: async (isCorrected, { position }) =>
          position !== place || another('точка')(isCorrected),
      });
    const saved = await (id === undefined
      ? add()
      : write.patch<Saved>(pathOf(id), body).then((answer) => answer?.checkpoint));
    if (saved) change((now) => ({ checkpoints: withPoint(now.checkpoints, saved) }));
    else await reload();
    return true;
  }

  /** All anew: after a lost request two may share a position, and could never change places. */
  async function renumber(cps: QualificationCheckpoint[]) {
    for (const [position, cp] of cps.entries())
      if (cp.position !== position) await write.patch(pathOf(cp.id), { position });
    await reload();
  }

  /** The checkpoints by now: another organiser may have added or deleted one. */
  const readCps = async () => qualificationCourse(await readQualificationPoints(eventId)).cps;

  async function deleteCp({ id }: QualificationCheckpoint) {
    await write.delete(pathOf(id));
    change((now) => ({ checkpoints: now.checkpoints.filter((one) => one.id !== id) }));
    await renumber(await readCps());
  }

  async function moveCp({ id }: QualificationCheckpoint, step: number) {
    const cps = await readCps();
    const rank = cps.findIndex((one) => one.id === id);
    if (cps[rank] && cps[rank + step]) cps.splice(rank + step, 0, ...cps.splice(rank, 1));
    await renumber(cps);
  }

  return (
    <>
      <CourseColumn
        course={course}
        lookOf={({ name }, idx) => ({ number: idx + 1, title: name || `КП-${idx + 1}`, color: C.gold })}
        rowOf={(_, idx) => ({ label: `КП-${idx + 1}`, color: C.gold })}
        addLabel="Добавить промежуточный КП"
        cpsLabel="пром. КП"
        onCreate={(type) => editing.edit({ type, extraName: '', place: 0 })}
        onAdd={() => editing.edit({ type: 'CP', extraName: '', place: nextPosition(course.cps) })}
        onEdit={(point) => editing.edit(draftOf(point))}
        onSetMarshal={setPosting}
        onDelete={(cp) => run(() => deleteCp(cp), deleting('Удалить КП?'))}
        onMove={(rank, step) => run(() => moveCp(course.cps[rank]!, step))}
      />
      <EditInfoModal editing={editing} wording={WORDING} startPoint={course.start} onSave={savePoint} />
      <PointPicker
        editing={editing}
        eventId={eventId}
        gpxPoints={track?.points}
        snapTo={track?.points ?? undefined}
        checkpoints={markers}
      />
      <MarshalModal
        checks
        point={posting}
        recentMarshals={setup.recentMarshals}
        onChange={({ id }, marshal) =>
          write.patch(pathOf(id), marshal ?? { marshal_user_id: null }).then(reload)
        }
        onClose={() => setPosting(null)}
      />
    </>
  );
}
