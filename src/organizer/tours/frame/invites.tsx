import { useState } from 'react';
import { Text } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { PhoneField } from '@/people/PhoneField';
import { phoneOrId } from '@/people/phoneInput';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Card, fk, useDraft } from '@/ui/form';
import { Row } from '@/ui/layout';
import { useAction } from '@/ui/sheets';
import { HUE } from '@/ui/theme';

type InviteProps = { eventId: string; accent: string; /** The toast. */ done: string; onShare: () => void };

/** Invites a rider to a private event by the phone number or the Ostra ID. */
export function InviteField({ eventId, accent, done, onShare }: InviteProps) {
  const [text, setText] = useState('');
  const [busy, run] = useAction();
  useDraft(text !== '', 'Приглашение не отправлено.');
  const invite = async () => {
    await write.post(apiPath`/events/${eventId}/invites`, phoneOrId(text));
    setText((now) => (now === text ? '' : now));
  };
  const add = () => void (text.trim() && run(invite, { done }));
  return (
    <>
      <Row style={{ alignItems: 'flex-start' }}>
        <PhoneField
          orId
          aria-label="Телефон или Ostra ID приглашённого"
          style={{ flex: 1 }}
          value={text}
          onChangeText={setText}
          onSubmitEditing={add}
        />
        <IconButton icon="person-add" label="Пригласить" size={44} color={accent} busy={busy} onPress={add} />
      </Row>
      <Button
        look="tinted"
        color={HUE.blue}
        icon="share-social-outline"
        label="Поделиться приглашением"
        onPress={onShare}
      />
    </>
  );
}

export const InviteBlock = ({ hint, ...field }: InviteProps & { hint: string }) => (
  <Card title="ПРИГЛАШЕНИЯ" icon="person-add-outline" accent={field.accent}>
    <Text style={fk.hint}>{hint}</Text>
    <InviteField {...field} />
  </Card>
);
