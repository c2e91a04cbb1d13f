import { listOf, sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { type PageProps } from '@/events/context/context';
import { Invite } from '@/events/invite/Invite';
import { rub } from '@/events/page/rub';
import { SKILL_LABELS, SKILL_LEVELS } from '@/events/vocabulary';
import { Panel } from '@/ui/layout';
import { HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { About, Tags } from '../page/About';
import { Line, Subheading } from '../page/Card';
import { rodeText } from '../page/ParticipantRow';
import { Participants, useWholeList } from '../page/Participants';
import { seatsOf } from '../page/seats';
import { TRAINING_ACCENT } from './training';

export function AboutTraining({ ctx: { event } }: PageProps) {
  const text = own(SKILL_LABELS, event.skillLevel);
  const color = SKILL_LEVELS.find(({ key }) => key === event.skillLevel)?.color;
  const services = listOf(event.extraServices);
  return (
    <About
      title="О тренировке"
      event={event}
      accent={TRAINING_ACCENT}
      first={text && color ? <Tags label="Уровень" tags={[{ text, color }]} /> : null}
    >
      {services.length > 0 ? (
        <Panel>
          <Subheading>Дополнительные услуги</Subheading>
          {services.map(({ label, price }, i) => (
            <Line key={i} label={label} value={rub(price)} />
          ))}
          <Txt kind="note">Оплачиваются отдельно, на месте.</Txt>
        </Panel>
      ) : null}
    </About>
  );
}

export function TrainingPeople({ ctx, past }: PageProps & { past: boolean }) {
  const { event, profile } = ctx;
  const people = listOf(event.participants);
  const list = useWholeList(people);
  if (!event.participants || event.status === 'DRAFT') return null;
  const booked = event.participantCounts?.admitted ?? people.length;
  const limit = seatsOf(event)?.limit;
  const belongs =
    ctx.canEdit || ctx.myReg || listOf(event.tourTeam).some(({ userId }) => sameId(userId, profile?.id));
  return (
    <Participants
      title="Участники"
      accent={TRAINING_ACCENT}
      list={list}
      count={past ? `Были на тренировке: ${booked}` : `Записались ${booked}${limit ? ` из ${limit}` : ''}`}
      empty="Пока никто не записался"
      lookOf={({ userId, name, rodeKm }) => ({
        spoken: `${name ?? ''}. Открыть паспорт`,
        isMe: sameId(userId, profile?.id),
        pill:
          past && rodeKm != null
            ? { label: rodeKm > 0 ? rodeText(rodeKm) : 'трек есть', color: HUE.green }
            : null,
      })}
    >
      {belongs && !past ? (
        <Invite eventId={ctx.id} kind="TRAINING" accent={TRAINING_ACCENT} onClosed={ctx.loadData} />
      ) : null}
    </Participants>
  );
}
