/*
 * Shows three picker set-ups on one scrolling page: a date sheet, an embedded date entry and a
 * time picker. The single `open` state names the picker in view, so opening one hides whichever
 * was open before, and one `close` serves them all. Both dates are kept as the strings toDateStr
 * returns and go back to the picker in that form, while the time stays a Date.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { fmtDateShort, toDateStr } from '@/core/time/civilDay';
import { Label, ValueRow } from '@/ui/form';
import { DateEntry, RuPicker } from '@/ui/pickers';
import { T } from '@/ui/theme';

import { Show } from '../Show';

/**
 * Counts calendar years by the device's clock, without regard to the month: in 2026, 30 gives
 * 1996.
 */
const yearsAgo = (years: number) => new Date().getFullYear() - years;

export default function Pickers() {
  const [open, setOpen] = useState<'date' | 'birth' | 'time' | null>(null);
  // Date months count from zero, so the limits passed below are 10 May 2026 and 20 September 2027,
  // and this first value lies between them.
  const [day, setDay] = useState('2026-06-14');
  const [birth, setBirth] = useState('');
  // Null until a time is picked; the optional chain in the row then yields undefined. A picked
  // time is cut to its first five characters, so 09:05:00 shows as 09:05.
  const [time, setTime] = useState<Date | null>(null);
  const close = () => setOpen(null);
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.lg }}>
      <Show name="RuPicker" style={{ gap: 0 }}>
        <Label>Дата старта</Label>
        <ValueRow
          icon="calendar"
          placeholder="Дата"
          value={fmtDateShort(day)}
          onPress={() => setOpen('date')}
        />
        <RuPicker
          visible={open === 'date'}
          label="Дата старта"
          value={day}
          minimumDate={new Date(2026, 4, 10)}
          maximumDate={new Date(2027, 8, 20)}
          onChange={(date) => setDay(toDateStr(date))}
          onClose={close}
        />
      </Show>
      <Show name="DateEntry embedded" style={{ gap: 0 }}>
        <Label>Дата рождения</Label>
        <ValueRow
          icon="calendar"
          placeholder="Дата рождения"
          value={fmtDateShort(birth)}
          onPress={() => setOpen(open === 'birth' ? null : 'birth')}
        />
        <DateEntry
          embedded
          visible={open === 'birth'}
          value={birth}
          minimumDate={new Date(1920, 0, 1)}
          maximumDate={new Date()}
          focusYear={yearsAgo(30)}
          onChange={(date) => setBirth(toDateStr(date))}
          onClose={close}
        />
      </Show>
      <Show name='RuPicker mode="time"' style={{ gap: 0 }}>
        <Label>Время сбора</Label>
        <ValueRow
          icon="time"
          placeholder="Время сбора"
          value={time?.toTimeString().slice(0, 5)}
          onPress={() => setOpen('time')}
        />
        <RuPicker
          mode="time"
          visible={open === 'time'}
          label="Время сбора"
          value={time}
          onChange={setTime}
          onClose={close}
        />
      </Show>
    </ScrollView>
  );
}
