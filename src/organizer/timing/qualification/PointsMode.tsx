import { useMemo, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { arrivalsAt } from '@/core/api/arrived';
import { type Id } from '@/core/api/record';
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
import { type Draft } from '../checkpoints/points';
import { deleting } from '../questions';
import { readQualificationPoints } from '../reading';
import {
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

  async function savePoint(point: Draft): Promise<boolean> {
    if (!isPlaced(point)) {
      showToast({ text: 'Укажите координаты', tone: 'danger' });
      return false;
    }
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

  async function deleteCp({ id }: QualificationCheckpoint) {
    await write.delete(pathOf(id));
    change((now) => ({ checkpoints: now.checkpoints.filter((one) => one.id !== id) }));
  }

  async function moveCp(rank: number, step: number) {
    const [one, other] = [course.cps[rank], course.cps[rank + step]];
    if (!one || !other) return;
    await Promise.all([
      write.patch(pathOf(one.id), { position: other.position }),
      write.patch(pathOf(other.id), { position: one.position }),
    ]);
    await reload();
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
        onEdit={({ id, type, name, lat, lng, position }) =>
          editing.edit({ id, type, lat, lng, extraName: name ?? '', place: position ?? 0 })
        }
        onSetMarshal={setPosting}
        onDelete={(cp) => run(() => deleteCp(cp), deleting('Удалить КП?'))}
        onMove={(rank, step) => run(() => moveCp(rank, step))}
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
