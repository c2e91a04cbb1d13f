import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Bar } from '@/ui/Bar';
import { Column, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { useCardSize } from '../card/cardSize';
import { RIDER_CARD_RADIUS, RiderCardBackdrop } from '../card/RiderCardBackdrop';
import { type ProfileRecord } from '../records';
import { BirthGenderRow } from './BirthGenderRow';
import { CityField } from './CityField';
import { completeness, emailError, formFromProfile, type ProfileForm } from './form';
import { Identity } from './Identity';
import { InlineField } from './InlineField';
import { NumberPlate } from './NumberPlate';
import { useFieldSave } from './useFieldSave';

type ProfileCardProps = { record: ProfileRecord; avatar: ReactNode; asksName: boolean };

export function ProfileCard({ record, avatar, asksName }: ProfileCardProps) {
  const [size, onLayout] = useCardSize();
  const form = formFromProfile(record);
  return (
    <View onLayout={onLayout} style={styles.card}>
      <RiderCardBackdrop {...size} tone="steel" />
      <Column gap={14} style={styles.top}>
        <Row gap={12}>
          {avatar}
          <Identity record={record} asksName={asksName} />
          <NumberPlate value={form.preferredNumber} />
        </Row>
        <Completeness form={form} />
      </Column>
      <CityField value={form.city} />
      <BirthGenderRow birthDate={form.birthDate} gender={form.gender} />
      <EmailField value={form.email} />
    </View>
  );
}

function Completeness({ form }: { form: ProfileForm }) {
  const filled = completeness(form);
  if (!filled) return null;
  return (
    <Column gap={6}>
      <Bar share={filled.share} height={3} label="Профиль заполнен" />
      <Txt kind="note" color={C.mu}>
        {filled.text}
      </Txt>
    </Column>
  );
}

const EmailField = ({ value }: { value: string }) => (
  <InlineField
    icon="mail-outline"
    label="Email"
    placeholder="для чеков об оплате"
    emptyLabel="Укажите Email для получения чеков об оплате"
    keyboardType="email-address"
    value={value}
    edit={useFieldSave({ field: 'email', value, validate: emailError })}
  />
);

const styles = StyleSheet.create({
  card: { borderRadius: RIDER_CARD_RADIUS, overflow: 'hidden', backgroundColor: C.bg2 },
  top: { padding: 16 },
});
