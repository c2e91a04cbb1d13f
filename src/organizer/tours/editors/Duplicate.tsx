import { router } from 'expo-router';
import { useState } from 'react';
import { Text, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { arrivals } from '@/core/api/arrived';
import { outdateCache } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { plural } from '@/core/text/numbers';
import { addDays, dayKey, fmtDayMonth } from '@/core/time/civilDay';
import { dateInZone } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventBrief } from '@/events/records/event';
import { dayWord } from '@/events/vocabulary';
import { Button } from '@/ui/controls/Button';
import { Toggle } from '@/ui/controls/Toggle';
import { DateField, fk, Label, TextField, useDraft } from '@/ui/form';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { afterSheet, showToast, useAction } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CheckList } from '../frame/blocks';
import { ACC } from '../frame/look';
import { Sheet } from '../frame/Sheet';

const COPIED = [
  'Программа по дням',
  'Цена, доп.услуги и «Включено»',
  'Требования и документы',
  'Лимит мест, точка сбора, ссылки',
  'Номера расселения — без жильцов',
];

type CopyProps = {
  eventId: string;
  title: string;
  startDay: string;
  days: number;
  teamCount: number;
  onClose: () => void;
};
type CopyReply = Sent<{ event: { id: Id }; regulationFileSkipped: boolean }> | null;

/** The same tour on new dates. The server makes the copy. */
export const Duplicate = ({ visible, ...copy }: CopyProps & { visible: boolean }) => (
  <Sheet visible={visible} title="Повторить тур" onClose={copy.onClose}>
    <CopyFields {...copy} />
  </Sheet>
);

function CopyFields({ eventId, title, startDay, days, teamCount, onClose }: CopyProps) {
  const [startDate, setStartDate] = useState(() => {
    const today = dayKey(new Date());
    return addDays(startDay > today ? startDay : today, 7);
  });
  const [name, setName] = useState(title);
  const [withTeam, setWithTeam] = useState(true);
  const [busy, run] = useAction();
  const [arrived] = useState(arrivals);
  useDraft(name !== title, 'Копия не будет создана.');

  const create = async () => {
    const asked = { startDate, title: name.trim() || title, withTeam };
    const copy = await arrived({
      what: asked,
      async send(clientRequestId) {
        const path = apiPath`/events/${eventId}/duplicate`;
        const reply = await write.post<CopyReply>(path, { ...asked, clientRequestId });
        return { id: reply?.event?.id, lacksFile: reply?.regulationFileSkipped };
      },
      read: async () => listOf((await readFresh<Sent<{ events: EventBrief[] }>>('/events/mine')).events),
      isIt: (event) => event.title === asked.title && dateInZone(event.startDate, tzOf(event)) === startDate,
      wantsAnother: another('копия'),
    });
    outdateCache('/events');
    onClose();
    showToast(
      'lacksFile' in copy && copy.lacksFile
        ? 'Копия создана. Файл регламента загрузите заново'
        : 'Копия создана — проверьте и опубликуйте',
    );
    const { id } = copy;
    if (id != null) afterSheet(() => router.push(apiPath`/organizer/manage-tour?id=${id}&tab=overview`));
  };

  return (
    <>
      <View>
        <DateField
          label="Начало"
          spoken="Дата начала новой копии"
          pickerTitle="Дата начала"
          accent={ACC}
          format={(day) =>
            days > 1 ? `${fmtDayMonth(day)} — ${fmtDayMonth(addDays(day, days - 1))}` : fmtDayMonth(day)
          }
          value={startDate}
          onChange={setStartDate}
        />
        <Text style={fk.hint}>
          {days} {dayWord(days)}, как в исходном туре. Сроки тарифов и оплаты сдвинутся на ту же разницу.
        </Text>
        <TextField
          label="Название"
          placeholder={title}
          inputStyle={{ marginBottom: 0 }}
          value={name}
          onChangeText={setName}
        />
      </View>
      {teamCount > 0 ? (
        <Panel flush>
          <ListRow
            icon="people"
            color={ACC}
            title="Та же команда"
            sub={`${teamCount} ${plural(teamCount, 'человек', 'человека', 'человек')}: со-организаторы, гиды, техпомощь`}
            actions={
              <Toggle label="Скопировать команду" color={ACC} value={withTeam} onChange={setWithTeam} />
            }
          />
        </Panel>
      ) : null}
      <View>
        <Label>Скопируется</Label>
        <CheckList lines={COPIED} />
      </View>
      <Txt kind="note" color={C.mu}>
        Не копируются заявки, лист ожидания, чат и анонс. Копия создаётся черновиком — участники её не увидят,
        пока не опубликуете.
      </Txt>
      <Button label="Создать копию" color={ACC} busy={busy} onPress={() => run(create)} />
    </>
  );
}
