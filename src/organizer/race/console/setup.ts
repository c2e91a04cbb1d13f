import { listOf } from '@/core/api/record';
import { counted } from '@/core/text/numbers';
import { daysOf } from '@/events/dates';
import { type RaceCheckpoint } from '@/race/course/records';

import { hasTrack } from '../../timing/tracks/classTracks';
import { type Race } from './readRace';

// How far a race is set up.

export type Done = 'none' | 'partial' | 'ok';
export type BlockStatus = 'ok' | 'attention' | 'wait' | 'locked';

/** A race day, or the qualification. `ends` are the points among which its start and its finish count. */
function stageOf(track: Done, count: number, ends: { type: string }[], unmanned: number) {
  const hasStart = ends.some(({ type }) => type === 'START');
  const hasFinish = ends.some(({ type }) => type === 'FINISH');
  const when = (isWhole: boolean): Done => (count === 0 ? 'none' : isWhole ? 'ok' : 'partial');
  const [points, marshals] = [when(hasStart && hasFinish), when(unmanned === 0)];
  const begun: BlockStatus = track !== 'none' || points !== 'none' ? 'attention' : 'wait';
  return {
    track,
    points,
    marshals,
    hasStart,
    hasFinish,
    unmanned,
    /** The points together with their marshals. */
    posts: when(points === 'ok' && marshals === 'ok'),
    status: track === 'ok' && points === 'ok' && marshals === 'ok' ? ('ok' as const) : begun,
  };
}
export type Stage = ReturnType<typeof stageOf>;

export function checkpointsOf({ days }: Race, day: 1 | 2): RaceCheckpoint[] {
  const { globalCps, routes } = days[day - 1]!;
  const all = [...listOf(globalCps), ...listOf(routes).flatMap(({ checkpoints }) => listOf(checkpoints))];
  return all.filter((point, i) => all.findIndex(({ id }) => id === point.id) === i);
}

export function dayOf(race: Race, day: 1 | 2) {
  const { routes, globalCps } = race.days[day - 1]!;
  const classes = listOf(race.event.classes);
  const ridden = new Set(
    listOf(routes)
      .filter(hasTrack)
      .flatMap((route) => listOf(route.classes).map(({ id }) => String(id))),
  );
  const covered = classes.filter(({ id }) => ridden.has(String(id))).length;
  const hasRoutes = listOf(day === 1 ? race.event.routes : routes).length > 0;
  const track = !hasRoutes ? 'none' : classes.length > 0 && covered === classes.length ? 'ok' : 'partial';
  const points = checkpointsOf(race, day);
  const unmanned = points.filter(({ marshals }) => !marshals?.length).length;
  return { ...stageOf(track, points.length, listOf(globalCps), unmanned), covered, classes: classes.length };
}

export function qualificationOf({ qualification: { config, points } }: Race): Stage {
  const unmanned = points.filter((point) => !point.marshal_user_id).length;
  return stageOf(config?.track?.points?.length ? 'ok' : 'none', points.length, points, unmanned);
}

export function entriesOf({ event }: Race) {
  const registered = event._count?.registrations ?? 0;
  const pending = event.regByStatus?.PENDING ?? 0;
  const withoutDocs = event.docStats?.missing ?? 0;
  const docsToCheck = event.docStats?.pending_review ?? 0;
  const paymentsToCheck = event.paymentStats?.pending_confirm ?? 0;
  /** Riders without documents are not the moderator's work yet. */
  const awaitsModerator = pending + docsToCheck + paymentsToCheck > 0;
  const needsAction = awaitsModerator || withoutDocs > 0;
  const status: BlockStatus = needsAction ? 'attention' : registered > 0 ? 'ok' : 'wait';
  return {
    registered,
    pending,
    withoutDocs,
    docsToCheck,
    paymentsToCheck,
    awaitsModerator,
    needsAction,
    status,
    admitted: event.regByStatus?.ADMITTED ?? 0,
    places: listOf(event.classes).reduce((sum, { maxRiders }) => sum + (maxRiders ?? 0), 0),
  };
}

export function readinessOf(race: Race) {
  const { event } = race;
  const [day, qualification, entries] = [dayOf(race, 1), qualificationOf(race), entriesOf(race)];
  const { pending, withoutDocs, docsToCheck, paymentsToCheck } = entries;
  const itemsOf = ({ track, points, marshals }: Stage) =>
    [track, points, marshals].map((done) => done === 'ok');
  const items = [
    event.status !== 'DRAFT',
    entries.registered > 0,
    ...itemsOf(day),
    ...(event.hasQualification ? itemsOf(qualification) : []),
    ...(event.paymentStats?.total ? [paymentsToCheck === 0] : []),
    ...(event.requiredDocs?.length ? [withoutDocs + docsToCheck === 0] : []),
  ];
  const some = (n: number, ...words: [string, string, string]) => n > 0 && counted(n, ...words);
  const warnings = [
    event.status === 'DRAFT' && 'Событие ещё не опубликовано',
    some(pending, 'заявка ждёт допуска', 'заявки ждут допуска', 'заявок ждёт допуска'),
    some(withoutDocs, 'участник без документов', 'участника без документов', 'участников без документов'),
    some(docsToCheck, 'документ на проверке', 'документа на проверке', 'документов на проверке'),
    some(
      paymentsToCheck,
      'оплата ждёт подтверждения',
      'оплаты ждут подтверждения',
      'оплат ждёт подтверждения',
    ),
    day.track !== 'none' && day.unmanned > 0 && `${day.unmanned} КП без маршала (гонка)`,
    day.track === 'partial' && 'Треки загружены не для всех классов',
    day.points === 'none' && 'Контрольные пункты гонки не установлены',
    event.hasQualification && qualification.status === 'attention' && 'Квалификация настроена не полностью',
  ].filter((text) => typeof text === 'string');
  const done = items.filter(Boolean).length;
  return { done, items: items.length, percent: Math.round((done / items.length) * 100), warnings };
}

export function protocolOf({ results }: Race): { status: BlockStatus; statusLabel: string } {
  if (results.some(({ status }) => status === 'FINISHED'))
    return { status: 'attention', statusLabel: 'Есть финишировавшие' };
  return results.length > 0
    ? { status: 'wait', statusLabel: 'Гонка идёт' }
    : { status: 'locked', statusLabel: 'После гонки' };
}

/** The title of the race day's bar, by whole 24 hours from the start. null while the race is far, and after its end. */
export function raceDayTitle({ event }: Race, now: number): string | null {
  if (event.status === 'FINISHED' || event.status === 'CANCELLED') return null;
  const days = Math.ceil((Date.parse(event.startDate ?? '') - now) / 86_400_000);
  if (!(days <= 1 && days >= -daysOf(event))) return null;
  return days === 1 ? 'Завтра старт' : days < 0 ? 'Гонка идёт' : 'Сегодня — гоночный день';
}
