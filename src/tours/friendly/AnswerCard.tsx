import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { noConnection } from '@/core/api/error';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { usePressLock } from '@/core/load/pressLock';
import { own } from '@/core/ownKey';
import { promptPush } from '@/core/push';
import { type RsvpStatus } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionCard, Line, Standing } from '../page/Card';
import { tellJoined } from '../page/joining';
import { FRIENDLY_ACCENT, type OutingProps } from './outing';

const SUMMARIES: Record<RsvpStatus, { title: string; icon: IconName; color: string }> = {
  GOING: { title: 'Участие подтверждено', icon: 'checkmark-circle', color: HUE.green },
  MAYBE: { title: 'Участие под вопросом', icon: 'help-circle', color: C.gold },
  DECLINED: { title: 'Участие отклонено', icon: 'close-circle', color: C.mu2 },
};

function Answer({ ctx, outing: { meeting, canRecord, recordNote } }: OutingProps) {
  const [changing, setChanging] = useState(false);
  const [sending, once] = usePressLock();
  const { myRsvp, event } = ctx;

  async function setRsvp(status: RsvpStatus) {
    const reply = await write.post<Sent<{ status: RsvpStatus }> | null>(apiPath`/events/${ctx.id}/rsvp`, {
      status,
    });
    if (!reply) throw noConnection();
    ctx.setMyRsvp(reply.status ?? status);
    setChanging(false);
    void ctx.loadData();
    if (status === 'GOING') tellJoined('Участие подтверждено', `${meeting.line}.`);
    if (status === 'MAYBE') void promptPush('event');
  }
  const answer = (status: RsvpStatus) => () => void once(() => setRsvp(status).catch(ctx.regError));
  const lesser = (status: RsvpStatus) =>
    ({
      grow: true,
      disabled: sending,
      selected: myRsvp === status,
      onPress: answer(status),
      look: myRsvp === status ? 'tinted' : 'plain',
      color: SUMMARIES[status].color,
    }) as const;

  const summary = own(SUMMARIES, myRsvp);
  if (summary && !changing)
    return (
      <>
        <Standing {...summary} sub={meeting.line} />
        {myRsvp === 'GOING' && !canRecord ? <Line label="Запись трека" value={recordNote} /> : null}
        <Button
          small
          look="plain"
          label="Изменить"
          spoken="Изменить ответ"
          onPress={() => setChanging(true)}
        />
      </>
    );
  const club = !myRsvp && event.viewer?.clubMember ? event.invitedClubs?.[0] : null;
  return (
    <>
      <Button color={FRIENDLY_ACCENT} label="Участвую" busy={sending} onPress={answer('GOING')} />
      <Row>
        <Button label="Возможно" {...lesser('MAYBE')} />
        <Button label="Не участвую" {...lesser('DECLINED')} />
      </Row>
      {club ? <Txt kind="note" center>{`Приглашение клуба «${club.name ?? ''}»`}</Txt> : null}
    </>
  );
}

export const AnswerCard = ({ ctx, outing }: OutingProps) => (
  <ActionCard title={own(SUMMARIES, ctx.myRsvp) ? 'ВАШЕ УЧАСТИЕ' : 'УЧАСТИЕ'} accent={FRIENDLY_ACCENT}>
    {outing.lockedOut ? (
      <Standing icon="lock-closed" color={C.mu2} title="Участие по приглашению организатора" />
    ) : (
      <Answer ctx={ctx} outing={outing} />
    )}
  </ActionCard>
);
