import { View } from 'react-native';

import { cancelEvent, deleteEvent, finishEvent } from '@/events/eventLife';
import { type EventRecord } from '@/events/records/event';
import { Card } from '@/ui/form';
import { ListRow } from '@/ui/ListRow';
import { runAction, type SheetTone } from '@/ui/sheets';
import { C, readable } from '@/ui/theme';

/** A row's text, and the body of its question. */
type Step = readonly [label: string, body: string];

type LifeCardProps = {
  event: EventRecord;
  accent: string;
  /** A step that is not given is not offered. */
  finish: Step | false;
  cancel: Step | false;
  remove: Step;
  reload: () => Promise<void>;
};

export function LifeCard({ event: { id, status }, accent, finish, cancel, remove, reload }: LifeCardProps) {
  const ask = (
    work: () => unknown,
    [label, body]: Step,
    confirmLabel: string,
    tone: SheetTone,
    cancelLabel = 'Назад',
  ) => void runAction(work, { confirm: { title: `${label}?`, body, confirmLabel, cancelLabel, tone } });
  const isCancelled = status === 'CANCELLED';
  return (
    <Card title="УПРАВЛЕНИЕ" icon="settings-outline" accent={accent} delay={200}>
      <View style={{ marginHorizontal: -14, marginVertical: -8 }}>
        {finish ? (
          <ListRow
            icon="flag-outline"
            color={accent}
            title={finish[0]}
            sub="досрочно"
            spoken={`${finish[0]} досрочно`}
            onPress={() => ask(() => finishEvent(id).then(reload), finish, 'Завершить', 'accent')}
          />
        ) : null}
        {cancel ? (
          <ListRow
            icon="ban-outline"
            color={C.gold}
            titleColor={readable(C.gold)}
            title={cancel[0]}
            sub="участники получат уведомление"
            spoken={cancel[0]}
            onPress={() => ask(() => cancelEvent(id).then(reload), cancel, cancel[0], 'danger')}
          />
        ) : null}
        <ListRow
          icon="trash-outline"
          color={isCancelled ? C.acc : C.mu2}
          titleColor={isCancelled ? C.accTxt : C.mu2}
          title={remove[0]}
          sub={isCancelled ? 'без восстановления' : 'доступно после отмены'}
          spoken={remove[0]}
          disabled={!isCancelled}
          onPress={() => ask(() => deleteEvent(id), remove, 'Удалить', 'danger', 'Отмена')}
        />
      </View>
    </Card>
  );
}
