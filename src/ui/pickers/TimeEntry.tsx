/*
 * Asks for an hour and minutes and reports them on the day of `value`. Clock keeps the day it
 * opened with and the time being put together; a tapped cell replaces one half of that time, and
 * the large figures follow. Nothing is reported until the button is pressed, which sends the date
 * through onChange and then calls onClose.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { twoDigits } from '@/core/time/civilDay';
import { Pressable } from '@/platform/screen/Pressable';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, inkOn, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Cell } from './Cell';
import { clockText, type TimeOfDay } from './clock';

export type TimeEntryProps = {
  visible: boolean;
  /** Without a date, the present moment. */
  value?: Date | null;
  /**
   * The step between minute cells, 5 if not given. It must be above zero, since 60 is divided by
   * it.
   */
  minuteInterval?: number;
  /** The day of `value`, at the confirmed time. */
  onChange: (date: Date) => void;
  onClose: () => void;
  accent?: string;
  label?: string;
};

/** A time of day by two taps, hour and minutes: big enough for a thumb in a glove, the same on every platform. */
export const TimeEntry = ({ visible, label = 'Время', ...clock }: TimeEntryProps) => (
  <AppSheet
    visible={visible}
    title={label}
    backgroundColor={C.bg2}
    contentPan={false}
    onClose={clock.onClose}
  >
    <Clock {...clock} />
  </AppSheet>
);

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

function Clock({
  value,
  minuteInterval = 5,
  onChange,
  onClose,
  accent = C.acc,
}: Omit<TimeEntryProps, 'visible' | 'label'>) {
  // Kept from the first render, so neither a new `value` nor a passing midnight changes the day
  // while the clock is mounted.
  const [day] = useState(() => value ?? new Date());
  // The present moment is rounded down to a cell: 18:33 at a step of 5 opens as 18:30. A given
  // value keeps its own minute, so 18:33 is shown as it is, with no minute cell selected.
  const [time, setTime] = useState<TimeOfDay>({
    hour: day.getHours(),
    minute: day.getMinutes() - (value ? 0 : day.getMinutes() % minuteInterval),
  });
  // Rounding up keeps the last cell when the step does not divide 60: a step of 25 gives 0, 25 and
  // 50.
  const minutes = Array.from({ length: Math.ceil(60 / minuteInterval) }, (_, i) => i * minuteInterval);

  // Works on a copy, because setHours would change the caller's own Date. Seconds and milliseconds
  // are zeroed.
  const done = () => {
    const picked = new Date(day);
    picked.setHours(time.hour, time.minute, 0, 0);
    onChange(picked);
    onClose();
  };

  return (
    <View style={styles.sheet}>
      <Txt kind="display" center aria-live="polite" style={T.text.num}>
        {clockText(time)}
      </Txt>
      <Text style={styles.caption}>Часы</Text>
      <View style={styles.grid}>
        {HOURS.map((hour) => (
          <Cell
            key={hour}
            label={`${hour} ч`}
            text={twoDigits(hour)}
            accent={accent}
            selected={hour === time.hour}
            style={styles.cell}
            onPress={() => setTime((now) => ({ ...now, hour }))}
          />
        ))}
      </View>
      <Text style={styles.caption}>Минуты</Text>
      <View style={styles.grid}>
        {minutes.map((minute) => (
          <Cell
            key={minute}
            label={`${minute} мин`}
            text={twoDigits(minute)}
            accent={accent}
            selected={minute === time.minute}
            style={styles.cell}
            onPress={() => setTime((now) => ({ ...now, minute }))}
          />
        ))}
      </View>
      <Pressable
        role="button"
        aria-label="Готово"
        style={({ pressed }) => [styles.done, { backgroundColor: accent }, pressed && { opacity: 0.85 }]}
        onPress={done}
      >
        <Text style={[styles.doneText, { color: inkOn(accent) }]}>Готово</Text>
      </Pressable>
    </View>
  );
}

/**
 * A sixth of the width puts six cells in a row: the hours take four rows, and the twelve minute
 * cells of the default step take two.
 */
const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 18, paddingBottom: 8 },
  caption: { ...T.text.label, color: C.mu, marginTop: 10, marginBottom: 4 },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: { width: '16.6666%', height: 42 },
  done: {
    marginTop: 14,
    minHeight: 50,
    borderRadius: T.radius.md,
    alignItems: 'center',
    justifyContent: 'center',
  },
  doneText: T.text.h2,
});
