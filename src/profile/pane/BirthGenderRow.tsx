/*
 * Puts the birth date and the gender side by side in one row of the profile, each saved on its own
 * as soon as it is chosen. The date opens a panel, while the gender is set directly by one of two
 * round buttons. Both go through saveField, and the values drawn come from the props, so the row
 * keeps no copy of either.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { fmtDateDots, toDateStr } from '@/core/time/civilDay';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { afterSheet } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { BirthDatePanel } from '../card/BirthDatePanel';
import { field } from '../card/fieldStyles';
import { SaveState, useSaveState } from '../card/SaveState';
import { type ProfileForm } from './form';
import { FieldText } from './InlineField';
import { saveField } from './ownProfile';

const GENDERS = [
  { key: 'M', icon: 'male', label: 'Мужской' },
  { key: 'F', icon: 'female', label: 'Женский' },
] as const;

export function BirthGenderRow({ birthDate, gender }: Pick<ProfileForm, 'birthDate' | 'gender'>) {
  const [picking, setPicking] = useState(false);
  // Two separate states, so that saving the date does not show as progress or failure beside the
  // gender.
  const [dateState, followDate] = useSaveState();
  const [genderState, followGender] = useSaveState();
  // Pressing the gender that is already chosen sends nothing. The date save is started through
  // afterSheet rather than straight from the panel's callback, and the picked date is turned into
  // a date string first.
  return (
    <Row gap={0} style={field.divided}>
      <Pressable
        role="button"
        onPress={() => setPicking(true)}
        style={({ pressed }) => [field.row, styles.date, pressed && field.pressed]}
      >
        <Icon name="calendar-outline" size={18} color={C.mu} />
        <FieldText
          label="Дата рождения и пол"
          value={fmtDateDots(birthDate)}
          emptyLabel="Выберите дату рождения"
        />
        <SaveState state={dateState} />
      </Pressable>
      <View style={styles.genders}>
        <SaveState state={genderState}>
          {GENDERS.map(({ key, icon, label }) => (
            <Pressable
              key={key}
              role="button"
              aria-label={label}
              aria-selected={key === gender}
              hitSlop={4}
              onPress={() => key !== gender && followGender(saveField({ gender: key }))}
              style={[styles.gender, key === gender && styles.chosen]}
            >
              <Icon name={icon} size={18} color={key === gender ? C.accTxt : C.mu2} />
            </Pressable>
          ))}
        </SaveState>
      </View>
      <BirthDatePanel
        visible={picking}
        value={birthDate}
        onSave={(date) => afterSheet(() => followDate(saveField({ birthDate: toDateStr(date) })))}
        onClose={() => setPicking(false)}
      />
    </Row>
  );
}

/**
 * The gender block is exactly as wide as its content: two circles of 40, a gap of 8 and a right
 * padding of 16 make 104. Enlarging a circle means widening the block. The chosen fill appends the
 * alpha digits 1a, about 10%, to the accent colour, which needs that colour in six-digit hex form.
 */
const styles = StyleSheet.create({
  date: { flex: 1, paddingRight: 8 },
  genders: { width: 104, flexDirection: 'row', justifyContent: 'flex-end', gap: 8, paddingRight: 16 },
  gender: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    borderWidth: 1,
    borderColor: C.brd2,
  },
  chosen: { borderColor: C.acc, backgroundColor: C.acc + '1a' },
});
