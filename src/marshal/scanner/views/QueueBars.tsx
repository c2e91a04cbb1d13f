import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { usePressLock } from '@/core/load/pressLock';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { UndoPill } from '@/ui/controls/UndoPill';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Spinner } from '@/ui/Spinner';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';
import { undoTime } from '@/ui/undoTime';

import { CLOCK_SET, isTriedAgain, STARTED_BEFORE } from '../../queue/failures';
import { dismissFailed, type Pending, pending, subscribe } from '../../queue/queue';
import { type Mark, type RefusedMark } from '../../queue/queueFile';
import { clockOf } from '../../records';

const GOLD = readable(C.gold);
const nameOf = ({ label, num }: Mark) => `${label} #${num}`;

function usePending(eventId: string): Pending {
  const [marks, setMarks] = useState<Pending>({ items: [], failed: [] });
  useEffect(() => {
    const read = () => void pending(eventId).then(setMarks);
    read();
    return subscribe(read);
  }, [eventId]);
  return marks;
}

/** Deletes its mark, the only copy of a time, when nobody has taken it back by then. */
function Hidden({ mark, onUndo }: { mark: RefusedMark; onUndo: () => void }) {
  const [ms] = useState(() => undoTime(6000));
  useEffect(() => {
    const timer = setTimeout(() => void dismissFailed(mark.id), ms);
    return () => clearTimeout(timer);
  }, [mark.id, ms]);
  return (
    <>
      <Txt grow kind="bodySm" color={C.mu}>
        Скрыто: {nameOf(mark)} · {clockOf(mark.body)}
      </Txt>
      <View style={styles.undo}>
        <UndoPill ms={ms} label="Вернуть" onPress={onUndo} />
      </View>
    </>
  );
}

function nextStep(mark: RefusedMark): string {
  if (mark.error === STARTED_BEFORE) return '';
  if (mark.missedCps) return 'Проехал мимо? Нажмите и решите. Если отметки КП ещё в пути, отправим сами.';
  if (isTriedAgain(mark)) return 'Отправим ещё раз сами, когда дойдут остальные отметки.';
  return `Сообщите организатору — он ${mark.code === CLOCK_SET ? 'сверит время' : 'добавит отметку вручную'}.`;
}

type RefusedBarProps = { mark: RefusedMark; onAsk: (markId: string) => void };

function RefusedBar({ mark, onAsk }: RefusedBarProps) {
  const [isHidden, setHidden] = useState(false);
  return (
    <Row gap={10} style={[styles.bar, styles.refused]}>
      {isHidden ? (
        <Hidden mark={mark} onUndo={() => setHidden(false)} />
      ) : (
        <>
          <MaybeButton onPress={mark.missedCps ? () => onAsk(mark.id) : null} style={styles.refusedText}>
            <Column gap={1}>
              <Txt kind="bodySm" weight="800" color={C.red}>
                {mark.code === CLOCK_SET ? 'Проверьте время' : 'Не принято'}: {nameOf(mark)} ·{' '}
                {clockOf(mark.body)}
              </Txt>
              <Txt kind="note" color={C.mu} lines={6}>
                {[mark.error, nextStep(mark)].filter(Boolean).join('. ')}
              </Txt>
            </Column>
          </MaybeButton>
          <IconButton
            bare
            size={48}
            icon="close"
            label="Скрыть"
            color={C.mu}
            onPress={() => setHidden(true)}
          />
        </>
      )}
    </Row>
  );
}

type QueueBarsProps = { eventId: string; onSend: () => Promise<void> } & Pick<RefusedBarProps, 'onAsk'>;

/** The marks of this event that wait for a network, and those that the server has refused. */
export function QueueBars({ eventId, onSend, onAsk }: QueueBarsProps) {
  const { items, failed } = usePending(eventId);
  const [sending, send] = usePressLock();
  return (
    <Column gap={6}>
      {items.length ? (
        <Pressable
          role="button"
          aria-label="Отправить сохранённые отметки"
          onPress={() => void send(onSend)}
          style={[styles.bar, styles.waiting]}
        >
          <Icon name="cloud-offline-outline" size={20} color={GOLD} />
          <Column grow gap={1}>
            <Txt kind="bodySm" weight="800" color={GOLD}>
              Не отправлено: {items.length}
            </Txt>
            <Txt kind="note" color={C.mu} lines={1}>
              {items.map(nameOf).join(' · ')}
            </Txt>
          </Column>
          {sending ? (
            <Spinner color={GOLD} />
          ) : (
            <Txt kind="bodySm" weight="800" color={GOLD}>
              Отправить
            </Txt>
          )}
        </Pressable>
      ) : null}
      {failed.map((mark) => (
        <RefusedBar key={mark.id} mark={mark} onAsk={onAsk} />
      ))}
    </Column>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: T.radius.md,
    borderWidth: 1,
  },
  waiting: { borderColor: C.gold + '66', backgroundColor: C.gold + '14' },
  undo: { paddingRight: 10 },
  refusedText: { flex: 1 },
  refused: { paddingRight: 0, borderColor: C.red + '66', backgroundColor: C.red + '14' },
});
