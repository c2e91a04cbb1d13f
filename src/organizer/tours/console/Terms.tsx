import { router } from 'expo-router';
import { Text } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { cancelEvent, deleteEvent, finishEvent } from '@/events/eventLife';
import { EventLinksCard } from '@/organizer/create/links/EventLinksCard';
import { Button } from '@/ui/controls/Button';
import { Card, fk } from '@/ui/form';
import { runAction } from '@/ui/sheets';

import { Requirements } from '../editors/Requirements';
import { ManagementBlock } from '../frame/blocks';
import { InviteBlock } from '../frame/invites';
import { useLinksCard } from '../frame/links';
import { ACC } from '../frame/look';
import { needsDocs } from './standing';
import { type Tour } from './useTour';

type TermsProps = { tour: Tour; onDuplicate: () => void; onShare: () => void };

export function Terms({ tour: { id, data, form, desk }, onDuplicate, onShare }: TermsProps) {
  const links = useLinksCard(id, form, desk, {
    uploaded: 'Регламент загружен. Документ доступен участникам в карточке тура.',
    removed: 'Документ перестанет отображаться в карточке.',
  });
  const ask = (
    work: () => unknown,
    title: string,
    body: string,
    confirmLabel: string,
    cancelLabel = 'Назад',
  ) => runAction(work, { confirm: { title, body, confirmLabel, cancelLabel, tone: 'danger' } });
  return (
    <>
      <Requirements form={form} edit={desk.edit} />
      {needsDocs(data.event) ? (
        <Card title="Документы">
          <Button
            look="tinted"
            icon="document-text-outline"
            label="Проверить документы участников"
            spoken="Документы и допуск участников"
            color={ACC}
            onPress={() => router.navigate(apiPath`/moderator/${id}`)}
          />
        </Card>
      ) : null}
      <Card title="Регламент и связь">
        <EventLinksCard accent={ACC} {...links} />
      </Card>
      <Card title="Повторить тур">
        <Text style={fk.hint}>
          Та же программа, цены, услуги и команда — на новые даты. Копия создаётся черновиком.
        </Text>
        <Button
          look="tinted"
          icon="copy-outline"
          label="Повторить на другие даты"
          color={ACC}
          onPress={onDuplicate}
        />
      </Card>
      {form.isPrivate ? (
        <InviteBlock
          eventId={id}
          accent={ACC}
          hint="Приватный тур виден только приглашённым."
          done="Приглашён"
          onShare={onShare}
        />
      ) : null}
      <ManagementBlock
        accent={ACC}
        status={data.event.status}
        labels={{
          finish: 'Завершить тур',
          cancel: 'Отменить тур',
          remove: 'Удалить тур',
          hint: 'Удалить тур можно после отмены.',
        }}
        onFinish={() =>
          ask(
            () => finishEvent(id).then(desk.discard),
            'Завершить тур?',
            'Тур будет помечен как завершённый (можно досрочно).',
            'Завершить',
          )
        }
        onCancel={() =>
          ask(
            () => cancelEvent(id).then(desk.discard),
            'Отменить тур?',
            'Участники увидят, что тур отменён.',
            'Отменить тур',
          )
        }
        onDelete={() =>
          ask(() => deleteEvent(id), 'Удалить тур?', 'Действие необратимо.', 'Удалить', 'Отмена')
        }
      />
    </>
  );
}
