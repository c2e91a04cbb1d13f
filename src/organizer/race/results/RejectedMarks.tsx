import { ScrollView, StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { type EventRecord } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { Column, Panel, Row } from '@/ui/layout';
import { NotLoaded } from '@/ui/NotLoaded';
import { useAction } from '@/ui/sheets';
import { C, HUE, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { readEvent } from '../../timing/reading';
import { dayOfReject, type MarkReject, rejectWords } from './rejects';

type RejectedMarksProps = {
  eventId: string;
  event: EventRecord | undefined;
  /** Of the sheet below. The marks are those of the whole race. */
  day: number;
  onAccepted: () => void;
};

export function RejectedMarks({ eventId, event, day, onAccepted }: RejectedMarksProps) {
  const path = apiPath`/events/${eventId}/race/mark-rejects`;
  const query = useApi<Sent<{ rejects: MarkReject[] }>>(path, { onFocus: false });
  const [busy, run] = useAction();
  const marks = listOf(query.data?.rejects);
  if (!query.data && query.error)
    return (
      <Panel style={styles.notLoaded}>
        <NotLoaded reload={query.reload}>Непринятые отметки маршалов не загрузились</NotLoaded>
      </Panel>
    );
  if (!marks.length) return null;

  // The buttons stay locked until the list is read again: the next mark moves up under the finger.
  async function decide({ id }: MarkReject, verdict: 'accept' | 'dismiss', body = {}) {
    await write.post(path + apiPath`/${id}/${verdict}`, body);
    query.setData({ rejects: marks.filter((mark) => mark.id !== id) });
    await query.reload();
  }

  async function accept(mark: MarkReject) {
    const { question, accepted } = rejectWords(mark, event, day);
    const drop = apiPath`/events/${eventId}/race/`;
    const options = { confirm: question, done: accepted, drop };
    // Into the day on which it was made, whichever is shown.
    const take = async () =>
      decide(mark, 'accept', { day: dayOfReject(mark, event ?? (await readEvent(eventId))) });
    if (await run(take, options)) onAccepted();
  }

  return (
    <Panel gap={4} style={styles.box}>
      <Txt
        role="heading"
        kind="h2"
        color={readable(C.gold)}
      >{`Непринятые отметки маршалов · ${marks.length}`}</Txt>
      <Txt kind="note" color={C.mu}>
        Сервер отклонил их (не тот сканер или участник без старта), но время сохранил. Примите, если проезд
        был.
      </Txt>
      <ScrollView nestedScrollEnabled style={styles.list}>
        {marks.map((mark) => {
          const { title, sub } = rejectWords(mark, event, day);
          return (
            <Column key={mark.id} gap={2} style={styles.mark}>
              <Row gap={4}>
                <Txt grow weight="700">
                  {title}
                </Txt>
                <Button
                  small
                  look="tinted"
                  color={HUE.green}
                  label="Принять"
                  disabled={busy}
                  onPress={() => accept(mark)}
                />
                <Button
                  small
                  look="link"
                  color={C.mu}
                  label="Убрать"
                  disabled={busy}
                  onPress={() => run(() => decide(mark, 'dismiss'))}
                />
              </Row>
              <Txt kind="note">{sub}</Txt>
            </Column>
          );
        })}
      </ScrollView>
    </Panel>
  );
}

const styles = StyleSheet.create({
  box: {
    marginHorizontal: 16,
    marginBottom: 10,
    paddingBottom: 6,
    borderColor: C.gold + '55',
    backgroundColor: C.gold + '12',
  },
  notLoaded: { marginHorizontal: 16, marginBottom: 10 },
  list: { maxHeight: 190, marginTop: 4 },
  mark: { paddingVertical: 8, borderTopWidth: 1, borderTopColor: C.gold + '26' },
});
