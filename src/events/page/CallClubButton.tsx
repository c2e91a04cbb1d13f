import { router } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError } from '@/core/api/error';
import { type Id, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { usePressLock } from '@/core/load/pressLock';
import { useMyTeams } from '@/people/lists';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { openActions, openConfirm, showError, showToast } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

import { type EventBrief } from '../records/event';

const LATE_MS = 3_600_000;

async function callClub(eventId: Id, teamId: Id): Promise<void> {
  try {
    const reply = await write.post<Sent<{ already: boolean; chatId: Id }> | null>(
      apiPath`/events/${eventId}/call-club`,
      { teamId },
    );
    showToast(
      reply?.already ? 'Клуб уже приглашён. Ваше участие подтверждено' : 'Карточка отправлена в чат клуба',
    );
    if (reply?.chatId) router.navigate(apiPath`/chat/${reply.chatId}`);
  } catch (error) {
    const { status = 0, message } = error as ApiError;
    if ([400, 403, 404, 429].includes(status) && message) showToast({ text: message, tone: 'danger' });
    else showError(error, 'позвать клуб');
  }
}

/** Sends the event's card to one of the rider's clubs. There until an hour after the start. */
export function CallClubButton({ event, accent = C.acc }: { event: EventBrief; accent?: string }) {
  const { teams } = useMyTeams({ maxAgeMs: 60_000, onFocus: false });
  const [calling, once] = usePressLock();
  const [now] = useState(Date.now);
  const isAhead = Date.parse(event.startDate ?? '') > now - LATE_MS;
  const [first] = teams;
  if (!first || !isAhead || event.status === 'CANCELLED' || event.status === 'FINISHED') return null;

  const call = (teamId: Id) => () => once(() => callClub(event.id, teamId));
  const ask = () =>
    teams.length === 1
      ? void openConfirm({
          title: 'Позвать клуб?',
          body: `В чат клуба «${first.name}» уйдёт карточка события, участники получат уведомление. Ваш ответ — «Участвую».`,
          confirmLabel: 'Позвать',
          onConfirm: call(first.id),
        })
      : openActions({
          title: 'Какой клуб позвать?',
          subtitle: 'Карточка события уйдёт в чат клуба, участники получат уведомление',
          items: teams.map(({ id, name }) => ({ label: name, icon: 'people', onPress: call(id) })),
        });

  return (
    <Panel flush>
      <ListRow
        oneLine
        icon="megaphone"
        color={accent}
        title="Позвать клуб"
        sub="Карточка события в чат клуба"
        spoken="Позвать клуб — карточка события в чат клуба"
        right={calling ? <Spinner color={accent} /> : undefined}
        disabled={calling}
        onPress={ask}
      />
    </Panel>
  );
}
