import { apiPath } from '@/core/api/apiPath';
import { counted } from '@/core/text/numbers';
import { C, HUE } from '@/ui/theme';

import { ActionBtn, Block, Hints, type RaceProps } from './Block';
import { type Race } from './readRace';
import { dayOf, type Done, entriesOf, qualificationOf, type Stage } from './setup';

// The blocks of the qualification and of the race days.

const colorOf = (done: Done) => (done === 'ok' ? HUE.green : C.gold);

/** `of` is the stage in the genitive: «квалификации». */
const postHints = ({ points, marshals, hasStart, hasFinish, unmanned }: Stage, of: string) => [
  points === 'none' && 'Добавьте контрольные точки: старт, КП и финиш',
  points === 'partial' && !hasStart && `Установите точку старта ${of}`,
  points === 'partial' && !hasFinish && `Установите точку финиша ${of}`,
  marshals === 'partial' && `Назначьте маршалов: ${unmanned} КП без маршала`,
];

const Posts = ({ stage: { posts }, first, to }: { stage: Stage; first: string; to: string }) => (
  <ActionBtn
    icon="location"
    label="Контрольные пункты"
    sub={
      {
        ok: 'Все КП установлены и обеспечены маршалами',
        partial: 'Маршалы или точки не укомплектованы',
        none: first,
      }[posts]
    }
    color={colorOf(posts)}
    to={to}
  />
);

export function Qualification({ id, race }: RaceProps) {
  const stage = qualificationOf(race);
  const isReady = stage.status === 'ok';
  const tab = (name: string) => apiPath`/organizer/qualification?eventId=${id}&tab=${name}`;
  return (
    <Block title="КВАЛИФИКАЦИЯ" step={4} status={stage.status}>
      <Hints
        hints={[
          stage.track !== 'ok' && 'Загрузите GPX трек или запишите маршрут через GPS',
          ...postHints(stage, 'квалификации'),
        ]}
      />
      <ActionBtn
        icon="map"
        label="Трек и круги"
        sub={
          stage.track === 'ok' ? 'Трек загружен, кол-во кругов настроено' : 'Загрузить GPX трек квалификации'
        }
        color={colorOf(stage.track)}
        to={tab('track')}
      />
      <Posts stage={stage} first="Установить старт, финиш, КП" to={tab('cps')} />
      <ActionBtn
        icon="stopwatch"
        label="Результаты квалификации"
        sub={isReady ? 'Квалификация готова — смотреть результаты' : 'Доступно после настройки трека и КП'}
        color={isReady && race.qualification.hasResults ? HUE.green : C.mu2}
        to={tab('results')}
      />
    </Block>
  );
}

/** How the day's start list stands, or whether there is something to make one of. */
function startListOf(race: Race, day: 1 | 2): { sub: string; color: string } {
  const list = race.startLists[day - 1];
  if (list)
    return list.status === 'PUBLISHED'
      ? { sub: 'Опубликована', color: HUE.green }
      : { sub: 'Черновик', color: C.gold };
  const { admitted } = entriesOf(race);
  const line = (isReady: boolean, ready: string, waiting: string) =>
    isReady ? { sub: ready, color: C.gold } : { sub: waiting, color: C.mu2 };
  if (day === 2)
    return line(
      race.results.some(({ result }) => result),
      'Сформируйте стартовую ведомость по результатам дня 1',
      'Ждём результатов первого дня гонки',
    );
  const ready = `Сформируйте стартовую ведомость (допущено ${admitted})`;
  return race.event.hasQualification
    ? line(race.qualification.hasResults, ready, 'Ждём результатов квалификации')
    : line(admitted > 0, ready, 'Нет допущенных участников');
}

export function RaceDay({ id, race, day, step }: RaceProps & { day: 1 | 2; step?: number }) {
  const stage = dayOf(race, day);
  const { track, covered, classes } = stage;
  const ofClasses = counted(classes, 'класса', 'классов', 'классов');
  const ofDay = day === 2 ? '&day=2' : '';
  const tracks = {
    ok:
      classes === 1
        ? 'Класс покрыт треком'
        : `Все ${counted(classes, 'класс', 'класса', 'классов')} покрыты треками`,
    partial: `${covered} из ${ofClasses} — нужны треки`,
    none: 'Загрузить GPX файл трассы',
  };
  return (
    <Block
      title={day === 1 ? 'ОСНОВНОЙ ГОНОЧНЫЙ ДЕНЬ' : 'ВТОРОЙ ГОНОЧНЫЙ ДЕНЬ'}
      step={step}
      status={stage.status}
    >
      <Hints
        hints={[
          track === 'none' && 'Загрузите GPS трек трассы для каждого класса',
          track === 'partial' && `Треки не загружены для ${classes - covered} из ${ofClasses}`,
          ...postHints(stage, day === 1 ? 'гонки' : 'второго дня'),
        ]}
      />
      <ActionBtn
        icon="map"
        label="GPS треки"
        sub={tracks[track]}
        color={colorOf(track)}
        to={apiPath`/organizer/tracks?eventId=${id}` + ofDay}
      />
      <Posts
        stage={stage}
        first="Установить КП на карте"
        to={apiPath`/organizer/checkpoints?eventId=${id}` + ofDay}
      />
      <ActionBtn
        icon="list"
        label="Стартовая ведомость"
        {...startListOf(race, day)}
        to={apiPath`/organizer/start-list?id=${id}` + ofDay}
      />
      <ActionBtn
        icon="podium"
        label="Результаты дня"
        sub={`Протокол дня ${day}: места по классам, круги, штрафы`}
        color={C.mu}
        to={apiPath`/organizer/race-results?id=${id}&day=${day}`}
      />
    </Block>
  );
}
