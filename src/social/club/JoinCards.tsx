import { type Id } from '@/core/api/record';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxButton, LuxCard } from '@/ui/lux';
import { Note } from '@/ui/Note';
import { openInfo, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { answerTransfer, joinTeam } from '../membership';
import { AnswerButtons } from '../pieces';
import { type TeamRecord } from '../records';
import { type TeamPage } from './teamPage';
import { guestText, joinLabel } from './texts';

/** What a visitor sees in place of the chat: why to join, and how far they are. */
export function GuestCard({ page, team }: { page: TeamPage; team: TeamRecord }) {
  const [busy, run] = useAction();
  const { status, reason } = team.myRequest ?? {};
  async function join() {
    const joined = await joinTeam(page.id);
    openInfo(
      joined
        ? { title: 'Вы в составе 🤘' }
        : { title: 'Заявка отправлена', body: 'Её рассмотрит организатор команды.' },
    );
    await page.load(true);
  }
  return (
    <LuxCard style={{ gap: 10, padding: 14 }}>
      <Row>
        <Icon name="lock-closed" size={16} color={C.acc} />
        <Txt kind="h2">Чат — для участников</Txt>
      </Row>
      <Txt kind="bodySm" color={C.mu}>
        {guestText(team)}
      </Txt>
      {status === 'declined' ? (
        <Note icon="close-circle" color={C.red}>
          {reason ? `Заявку отклонили. Причина: ${reason}` : 'Заявку отклонили'}
        </Note>
      ) : null}
      {status === 'pending' ? (
        <Note icon="hourglass-outline" color={C.gold}>
          Заявка отправлена — ожидает подтверждения
        </Note>
      ) : (
        <LuxButton icon="flash" label={joinLabel(team)} busy={busy} onPress={() => void run(join)} />
      )}
    </LuxCard>
  );
}

export function TransferCard({ page, offerId }: { page: TeamPage; offerId: Id }) {
  const [busy, run] = useAction();
  const acceptTransfer = (accept: boolean) =>
    void run(() => answerTransfer(offerId, accept).then(() => page.load(true)));
  return (
    <LuxCard tone="gold" strong>
      <ListRow
        icon="key"
        color={C.gold}
        title="Вам предлагают стать организатором"
        sub="Подтвердите — управление перейдёт к вам"
      />
      <Row style={{ justifyContent: 'flex-end', paddingHorizontal: 12, paddingBottom: 12 }}>
        <AnswerButtons
          accept="Принять права организатора"
          decline="Отклонить"
          busy={busy}
          onAccept={() => acceptTransfer(true)}
          onDecline={() => acceptTransfer(false)}
        />
      </Row>
    </LuxCard>
  );
}
