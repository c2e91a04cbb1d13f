import { router } from 'expo-router';
import { Text } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { EventLinksCard } from '@/organizer/create/links/EventLinksCard';
import { Button } from '@/ui/controls/Button';
import { Card, fk } from '@/ui/form';
import { Panel } from '@/ui/layout';
import { runAction } from '@/ui/sheets';
import { Txt } from '@/ui/Txt';

import { needsDocs, type SubTab } from './standing';
import { type Saving } from './useSaving';
import { type Tour } from './useTour';
import { Basics } from '../editors/Basics';
import { Program } from '../editors/Program';
import { Requirements } from '../editors/Requirements';
import { Services } from '../editors/Services';
import { Showcase } from '../editors/Showcase';
import { ManagementBlock } from '../frame/blocks';
import { InviteBlock } from '../frame/invites';
import { cancelEvent, deleteEvent, finishEvent } from '../frame/life';
import { useLinksCard } from '../frame/links';
import { ACC, WARN } from '../frame/look';
import { SubTabs } from '../frame/tabs';
import { Rooming } from '../rooming/Rooming';

const SUB_TABS = [
  { key: 'program', label: 'Программа' },
  { key: 'services', label: 'Цены и услуги' },
  { key: 'showcase', label: 'Витрина' },
  { key: 'basics', label: 'Основное' },
  { key: 'rooming', label: 'Расселение' },
  { key: 'terms', label: 'Условия' },
] as const;

type TermsProps = { tour: Tour; onDuplicate: () => void; onShare: () => void };
type TourTabProps = TermsProps & { saving: Saving; sub: SubTab; onSub: (sub: SubTab) => void };

export function TourTab({ saving, sub, onSub, ...terms }: TourTabProps) {
  const { id, data, form, dirty, desk, outdated } = terms.tour;
  const editor = { form, edit: desk.edit };
  return (
    <>
      <SubTabs tabs={SUB_TABS} value={sub} onChange={onSub} />
      {sub === 'program' && <Program {...editor} onEditDates={() => onSub('basics')} />}
      {sub === 'services' && !dirty && outdated.length > 0 && (
        <Panel style={{ marginBottom: 12, borderColor: WARN + '88' }}>
          <Txt>Заявок со старыми ценами тура или доп. услуг: {outdated.length}</Txt>
          <Button
            look="tinted"
            label="Пересчитать заявки по новым ценам"
            color={WARN}
            onPress={() => saving.setRepricing(true)}
          />
        </Panel>
      )}
      {sub === 'services' && <Services {...editor} taken={data.event.extraTaken ?? {}} />}
      {sub === 'showcase' && <Showcase {...editor} eventId={id} />}
      {sub === 'basics' && (
        <Basics
          {...editor}
          errors={saving.errors}
          clear={saving.clear}
          setTzAuto={(tzAuto) => desk.amend({ tzAuto })}
        />
      )}
      {sub === 'rooming' && <Rooming eventId={id} date={form.date} />}
      {sub === 'terms' && <Terms {...terms} />}
    </>
  );
}

function Terms({ tour: { id, data, form, desk }, onDuplicate, onShare }: TermsProps) {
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
            onPress={() => router.push(apiPath`/moderator/${id}`)}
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
