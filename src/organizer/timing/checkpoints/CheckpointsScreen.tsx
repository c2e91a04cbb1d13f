import { useLocalSearchParams } from 'expo-router';
import { useMemo, useState } from 'react';

import { listOf } from '@/core/api/record';
import { useLoad } from '@/core/load/load';
import { useFrontReading, useOnReturn } from '@/core/load/screenFocus';
import { classColor } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { type CheckpointType, type RaceCheckpoint } from '@/race/course/records';
import { dayOfQuery } from '@/race/results/DayTabs';
import { Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { Screen } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { showToast, useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C, HUE } from '@/ui/theme';

import { type Course, PIN, sortedClasses, usualLabel } from '../course';
import { NotLoaded } from '../parts';
import { deleting } from '../questions';
import { type CpLook } from './cards';
import { CourseColumn } from './CourseColumn';
import {
  createPoint,
  deleteCp,
  draftOf,
  loadDay,
  moveCp,
  overNewest,
  readCps,
  savePoint,
  setMarshal,
} from './dayCourse';
import { classesOf, loadGpxForMap, markersOf } from './dayMap';
import { EditInfoModal, type PointWording } from './EditInfoModal';
import { usePointEditing } from './editing';
import { MarshalModal } from './MarshalModal';
import { PointPicker } from './PointPicker';
import { buildCpName } from './points';

const NO_COURSE: Course<RaceCheckpoint> = { cps: [] };

const WORDING: PointWording = {
  cpTitle: ({ place }) => `КП-${place || '?'}`,
  namePlaceholder: 'Брод, Мост, Стадион…',
  nameHint: ({ place }, typed) => `Итоговое название: ${buildCpName(place || 1, typed)}`,
  withoutLocation: 'Без него не поставить чекпойнт по месту.',
};

function lookOf(cp: RaceCheckpoint, classes: EventClass[]): CpLook {
  const isForAll = cp.isGlobal || (classes.length > 0 && cp.classIds?.length === classes.length);
  const own = sortedClasses(classesOf(cp, classes));
  return {
    number: cp.order,
    title: cp.name ?? '',
    color: isForAll ? C.mu2 : classColor(own[0]?.name, PIN.blue),
    tags: (
      <Row wrap gap={6}>
        {isForAll ? (
          <Pill label="Все классы" />
        ) : (
          own.map(({ id, name }) => (
            <Pill key={id} icon="ellipse" label={usualLabel(name)} color={classColor(name)} />
          ))
        )}
      </Row>
    ),
  };
}

/** The start, the checkpoints and the finish of one race day, each with its place and its marshal. */
export function CheckpointsScreen() {
  const params = useLocalSearchParams<{ eventId: string; day?: string }>();
  const { eventId } = params;
  const day = dayOfQuery(params.day);
  const { data, error, loading, reload, reloadQuietly } = useLoad<Awaited<ReturnType<typeof loadDay>>>(
    `${eventId} ${day}`,
    (show) => loadDay(eventId, day).then(show),
  );
  useOnReturn(reload);
  useFrontReading(reloadQuietly);
  useErrorToast(error, 'загрузить');
  const course = data?.course ?? NO_COURSE;
  const classes = useMemo(() => listOf(data?.event.classes), [data]);
  const raceDay = { eventId, day, classes };

  const editing = usePointEditing();
  const [posting, setPosting] = useState<RaceCheckpoint | null>(null);
  // One change at a time: two renumberings at once would leave the numbers of neither.
  const [busy, run] = useAction();

  const forClasses = editing.point?.classIds;
  const tracks = useLoad<Awaited<ReturnType<typeof loadGpxForMap>>>(
    editing.stage === 'sheet' ? null : `${eventId} ${day} ${forClasses}`,
    (show) => loadGpxForMap(eventId, day, forClasses).then(show),
  ).data;
  const markers = useMemo(() => markersOf(course, classes), [course, classes]);

  const create = (type: CheckpointType, order: number) =>
    run(async () => {
      const point = await createPoint(raceDay, type, order);
      if (!point) return showToast('Сначала добавьте классы к событию');
      await reload();
      editing.edit(point);
    });

  return (
    <Screen
      title={day === 2 ? 'КП ВТОРОГО ДНЯ' : 'КП ОСНОВНОГО ДНЯ'}
      subtitle={data?.event.title ?? '...'}
      right={busy ? <Spinner /> : null}
    >
      {data ? (
        <CourseColumn
          course={course}
          lookOf={(cp) => lookOf(cp, classes)}
          rowOf={(cp, idx) => ({ label: cp.name || `КП-${idx + 1}`, color: HUE.blue })}
          addLabel={course.cps.length ? 'Добавить КП' : 'Добавить контрольную точку'}
          cpsLabel="КП"
          onCreate={(type) => create(type, 0)}
          onAdd={() => create('CP', course.cps.length + 1)}
          onEdit={(point) => editing.edit(draftOf(point))}
          onSetMarshal={setPosting}
          onDelete={(cp) =>
            run(
              async () => {
                await deleteCp(await readCps(raceDay), cp);
                await reload();
              },
              deleting('Удалить КП?', cp.name),
            )
          }
          onMove={(idx, step) =>
            run(async () => {
              const cps = await readCps(raceDay);
              await moveCp(
                cps,
                cps.findIndex(({ id }) => id === course.cps[idx]!.id),
                step,
              );
              await reload();
            })
          }
        />
      ) : (
        <NotLoaded error={error} loading={loading} reload={reload} />
      )}
      <EditInfoModal
        editing={editing}
        wording={WORDING}
        classes={classes}
        startPoint={course.start}
        onSave={async (filled, opened) => {
          await savePoint(raceDay, await overNewest(raceDay, opened, filled));
          await reload();
          return true;
        }}
      />
      <PointPicker
        editing={editing}
        eventId={eventId}
        gpxTracks={tracks?.lines}
        snapTo={tracks?.snapPoints}
        checkpoints={markers}
      />
      <MarshalModal
        point={posting}
        recentMarshals={data?.recentMarshals ?? []}
        onChange={(point, marshal) => setMarshal(point, marshal).then(() => void reload())}
        onClose={() => setPosting(null)}
      />
    </Screen>
  );
}
