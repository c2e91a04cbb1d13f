/*
 * Asks for the engine hours on the counter after a ride, with a choice of vehicle when there are
 * several. It holds no state: vehicle, text and list come in through `moto`, and each change goes
 * back through a callback, so the parent has to pass the new values down for them to show.
 */
import { StyleSheet, Text, View } from 'react-native';

import { type VehicleRecord } from '@/garage/records';
import { motoName } from '@/garage/vehicles';
import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { ChipRow } from '@/ui/controls/ChipRow';
import { ExtraIcon } from '@/ui/icons/ExtraIcon';
import { C, T } from '@/ui/theme';

import { type SummaryHours } from './summary';

type HoursBlockProps = {
  moto: SummaryHours;
  unified: boolean;
  /**
   * Locks the field, the skip button and the choice of vehicle.
   */
  busy: boolean;
  /**
   * Gets the text just as typed, neither parsed nor checked; at most nine characters fit the
   * field.
   */
  onType: (hours: string) => void;
  onPick: (vehicle: VehicleRecord) => void;
  onSkip: () => void;
};

/** The counter after the ride, for the service book. */
export function HoursBlock({ moto, unified, busy, onType, onPick, onSkip }: HoursBlockProps) {
  const { list, sel, hours } = moto;
  // Chip keys are strings, so ids are turned into strings before comparing. A key that matches no
  // vehicle is ignored. The check of `busy` belongs here because the chip row is not given a
  // disabled state.
  const pick = (key: string) => {
    const vehicle = list.find(({ id }) => String(id) === key);
    if (vehicle && !busy) onPick(vehicle);
  };
  // Chips appear from two vehicles on. A single one is shown as plain text, and an empty list
  // leaves that line blank instead of failing on `list[0]`.
  return (
    <View style={styles.block}>
      <View style={styles.head}>
        <ExtraIcon name="motorbike" size={22} color={C.text} aria-hidden />
        <Text style={styles.title}>Моточасы</Text>
        <Pressable role="button" hitSlop={12} disabled={busy} onPress={onSkip} style={styles.skip}>
          <Text style={styles.skipText}>{unified ? 'Пропустить' : 'Не записывать'}</Text>
        </Pressable>
      </View>
      {list.length > 1 ? (
        <ChipRow
          inset={0}
          items={list.map((vehicle) => ({ key: String(vehicle.id), label: motoName(vehicle) }))}
          value={sel}
          onChange={pick}
        />
      ) : (
        <Text style={styles.vehicle}>{list[0] ? motoName(list[0]) : ''}</Text>
      )}
      <View style={styles.reading}>
        <AppTextInput
          value={hours}
          onChangeText={onType}
          editable={!busy}
          keyboardType="decimal-pad"
          placeholder="0"
          placeholderTextColor={C.mu2}
          selectTextOnFocus
          maxLength={9}
          accessibilityLabel="Моточасы на счётчике"
          style={styles.field}
        />
        <Text style={styles.unit}>ч на счётчике</Text>
      </View>
      <Text style={styles.hint}>
        {unified
          ? 'К показанию прибавлено время поездки. Если на счётчике другое значение, укажите его.'
          : 'Прибавили время поездки. На приборе другое число — впишите его.'}
      </Text>
    </View>
  );
}

/**
 * The skip button is at least 32 high and its hit slop adds 12 above and below, which gives a
 * touch height of 56. The title's flex pushes that button to the right edge.
 */
const styles = StyleSheet.create({
  block: {
    gap: 6,
    marginTop: 12,
    padding: 12,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { ...T.text.h1, flex: 1, color: C.text },
  skip: { minHeight: 32, justifyContent: 'center' },
  skipText: { ...T.text.h2, color: C.accTxt },
  vehicle: { ...T.text.h2, color: C.text },
  reading: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: {
    ...T.text.num,
    width: 140,
    height: 52,
    paddingHorizontal: 14,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.inputOn,
    fontSize: 24,
    fontWeight: '800',
    color: C.text,
  },
  unit: { ...T.text.body, flex: 1, color: C.mu },
  hint: { ...T.text.bodySm, color: C.mu },
});
