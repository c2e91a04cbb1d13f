import { router } from 'expo-router';

import { openDm } from '@/chat/openDm';
import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { placeName } from '@/events/page/placeName';
import { DayCard } from '@/events/weather/DayCards';
import { spokenForecast } from '@/events/weather/weatherOf';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Cover } from '../page/Cover';
import { Fact, Facts } from '../page/Facts';
import { dayNumber, shortMonth } from '../page/meeting';
import { PlaceRow } from '../page/PlaceRow';
import { type Cell, dayLines, keyFacts, todayCells } from './days';
import { paymentOf } from './progress';
import { TOUR_ACCENT, type TourProps } from './tour';

// What a tour's page begins with.

const Cells = ({ cells }: { cells: Cell[] }) =>
  cells.length > 0 ? (
    <Facts>
      {cells.map((cell, i) => (
        <Fact key={i} {...cell} />
      ))}
    </Facts>
  ) : null;

export const CrewCard = ({ ctx }: TourProps) => (
  <Panel flush style={{ borderColor: TOUR_ACCENT + '55' }}>
    <ListRow
      icon="shield-checkmark"
      color={TOUR_ACCENT}
      title="Вы в команде тура"
      sub="Участники, заметки и чат"
      spoken="Вы в команде тура. Участники и связь"
      onPress={() => router.navigate(apiPath`/organizer/tour-crew?id=${ctx.id}`)}
    />
  </Panel>
);

const Cancelled = ({ ctx, tour: { booked, contact } }: TourProps) => (
  <Panel style={{ borderColor: C.red + '55', backgroundColor: C.red + '14' }}>
    <Txt kind="h2">Тур отменён организатором</Txt>
    {booked && paymentOf(ctx.myReg).paid > 0 ? (
      <Txt color={C.mu}>По вопросам возврата оплаты обратитесь к организатору.</Txt>
    ) : null}
    {booked && contact ? (
      <Button look="plain" label="Написать организатору" onPress={() => void openDm(contact.userId)} />
    ) : null}
  </Panel>
);

export function TourCover({ ctx, tour }: TourProps) {
  const { event } = ctx;
  return (
    <>
      <Cover
        picture={event.tourInfo?.cover}
        eyebrow={dotted('ЭНДУРО-ТУР', event.isPrivate && 'ЗАКРЫТЫЙ')}
        title={event.title}
        sub={event.tourInfo?.baseNote}
        accent={TOUR_ACCENT}
      />
      {tour.cancelled ? <Cancelled ctx={ctx} tour={tour} /> : null}
      {tour.cancelled || tour.running ? null : <Cells cells={keyFacts(event, tour)} />}
    </>
  );
}

export function TourDay({ ctx, tour }: TourProps) {
  const dateISO = tour.running ? tour.today : tour.start;
  const weather = tour.finished ? null : ctx.weather?.find(({ date }) => date === dateISO);
  const [title, sub] = dayLines(ctx.event, tour);
  const forecast = weather && !weather.far ? `. ${spokenForecast(weather.tempMax)}` : '';
  return (
    <>
      <DayCard
        flag={false}
        spoken={`${title}. ${sub}${forecast}`}
        day={{
          key: 'day',
          role: title,
          time: sub,
          dateISO,
          weather,
          dd: dayNumber(dateISO),
          mon: shortMonth(dateISO),
          color: TOUR_ACCENT,
          tint: TOUR_ACCENT + '1f',
        }}
        onPick={() =>
          ctx.setForecastDay({ role: `День ${tour.running ? tour.dayIndex + 1 : 1}`, dateISO, weather })
        }
      />
      <Cells cells={todayCells(ctx.event, tour)} />
    </>
  );
}

export function TourPlace({ ctx, tour }: TourProps) {
  const { tourInfo, address, city } = ctx.event;
  const named = tourInfo?.base || placeName(address);
  return (
    <PlaceRow
      ctx={ctx}
      accent={TOUR_ACCENT}
      place={named || city}
      sub={dotted(named && city, tourInfo?.stay?.name)}
      way={
        tour.cancelled || tour.finished
          ? undefined
          : { label: 'Как добраться', spoken: 'Как добраться до места сбора' }
      }
    />
  );
}
