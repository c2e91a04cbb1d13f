import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { type EventRecord } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { FormSheet, TextField, useFormErrors } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { showToast, useAction } from '@/ui/sheets';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** Somebody's word that an announced competition is theirs. It is "pending" until the platform has checked it. */
export type EventClaim = { status: string };

export function ClaimBox({ event, onClaimed }: { event: EventRecord; onClaimed: () => unknown }) {
  const path = apiPath`/events/${event.id}/claim`;
  const claim = useApi<Sent<{ claim: EventClaim }>>(path, { onFocus: false });
  const [isAsking, setAsking] = useState(false);
  const isPending = claim.data?.claim?.status === 'pending' || event.claimStatus === 'PENDING';

  function sent() {
    claim.setData({ claim: { status: 'pending' } });
    setAsking(false);
    showToast(
      'Заявка отправлена. Мы свяжемся с вами по указанному контакту и передадим управление соревнованием.',
    );
    onClaimed();
  }

  return (
    <Panel>
      {isPending ? (
        <Row>
          <Icon name="time" size={18} color={readable(C.gold)} />
          <Txt kind="h2" color={readable(C.gold)}>
            Заявка на подтверждение отправлена
          </Txt>
        </Row>
      ) : (
        <Txt kind="h2">Вы организатор этого соревнования?</Txt>
      )}
      <Txt kind="bodySm" color={C.mu}>
        {isPending
          ? 'Мы свяжемся по указанному контакту и передадим управление соревнованием организатору.'
          : 'Подтвердите права — и получите бесплатно: приём заявок и стартовую ведомость, электронный хронометраж, контроль прохождения трассы, живую карту участников и публикацию в календаре.'}
      </Txt>
      {isPending ? null : (
        <Button look="tinted" label="Это моё соревнование" onPress={() => setAsking(true)} />
      )}
      <Txt kind="note">
        Сведения собраны из открытых публикаций. Нашли неточность — напишите нам, поправим.
      </Txt>
      <ClaimSheet path={path} visible={isAsking} onClose={() => setAsking(false)} onSent={sent} />
    </Panel>
  );
}

type ClaimSheetProps = { path: string; visible: boolean; onClose: () => void; onSent: () => void };

/** What was typed stays when it is closed. */
function ClaimSheet({ path, onSent, ...sheet }: ClaimSheetProps) {
  const [contact, setContact] = useState('');
  const [note, setNote] = useState('');
  const { errors, fail, clear } = useFormErrors();
  const [sending, run] = useAction();

  async function send() {
    const body = { contact: contact.trim(), note: note.trim() || undefined };
    if (!body.contact) fail('contact', 'Телефон или почта нужны, чтобы мы связались для подтверждения');
    else if (await run(() => write.post(path, body), { phrase: 'отправить', drop: path })) onSent();
  }

  return (
    <FormSheet
      {...sheet}
      title="Подтверждение прав организатора"
      submitLabel="Отправить заявку"
      busy={sending}
      onSubmit={send}
    >
      <Txt kind="bodySm" color={C.mu} style={{ marginBottom: 14 }}>
        Оставьте контакт для связи — мы проверим принадлежность соревнования и передадим вам управление.
      </Txt>
      <TextField
        label="Контакт для связи *"
        placeholder="Телефон или электронная почта"
        autoCapitalize="none"
        value={contact}
        error={errors.contact}
        onChangeText={(text) => {
          setContact(text);
          clear('contact');
        }}
      />
      <TextField
        multiline
        label="Комментарий"
        placeholder="Ссылка на вашу публикацию соревнования или иное подтверждение"
        value={note}
        onChangeText={setNote}
        inputStyle={{ minHeight: 88, paddingTop: 12, textAlignVertical: 'top' }}
      />
    </FormSheet>
  );
}
