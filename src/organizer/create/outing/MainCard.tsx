import { type ReactNode } from 'react';
import { type LayoutChangeEvent } from 'react-native';

import { Card, DateField, FieldError, Label, MapRow, Row2, TextField, TimeField } from '@/ui/form';

import { HALF, WhereField } from '../fields';
import { type Errors, type Merge } from '../form';
import { autoTitle, type OutingForm } from './form';
import { type OutingKind } from './kinds';

export type MainCardProps<Form = OutingForm> = {
  v: Form;
  set: Merge<Form>;
  errors: Errors;
  clear: (field: string) => void;
  onPickMap: () => void;
  onHint: () => void;
  minDate?: Date;
  onLayout?: (event: LayoutChangeEvent) => void;
};

export function MainCard(props: MainCardProps & { kind: OutingKind; children?: ReactNode }) {
  const { kind, v, set, errors, clear } = props;
  const { accent } = kind;
  return (
    <Card
      title="ОСНОВНОЕ"
      icon="create-outline"
      accent={accent}
      delay={40}
      onHint={props.onHint}
      onLayout={props.onLayout}
    >
      <TextField
        label="Название"
        maxLength={120}
        placeholder={autoTitle(kind.noun, v.date)}
        value={v.title}
        onChangeText={(title) => set({ title })}
      />
      <Row2>
        <DateField
          label="Дата *"
          style={HALF}
          accent={accent}
          value={v.date}
          error={errors.date}
          minimumDate={props.minDate}
          onChange={(date) => {
            set({ date });
            clear('date');
          }}
        />
        <TimeField
          label="Время сбора"
          style={HALF}
          accent={accent}
          value={v.meetingTime}
          onChange={(meetingTime) => set({ meetingTime })}
        />
      </Row2>
      <FieldError text={errors.date} />
      <Label>{kind.place}</Label>
      <MapRow
        location={v.location}
        accent={accent}
        emptyTitle="Укажите точку сбора на карте"
        emptySub="Популярные места отмечены на карте подсказками"
        accessibilityLabel={`${kind.place} на карте`}
        onPress={props.onPickMap}
      />
      <WhereField v={v} set={set} error={errors.city} clear={clear} />
      {props.children}
    </Card>
  );
}
