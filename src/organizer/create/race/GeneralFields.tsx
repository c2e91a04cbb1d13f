/*
 * Draws three groups of race fields: the general ones, the links of an announcement and the
 * qualification. They are controlled from outside: values come in through `v` and each edit leaves
 * through `set` as a patch. The required general fields also show an error and clear it when they
 * are edited. Picking the start date is the one edit that touches other values, since the terms of
 * the tiers are counted from it. Only the open state of the description is kept here.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { fmtDateRu } from '@/core/time/civilDay';
import {
  Chips,
  DateField,
  DescriptionField,
  FieldError,
  fk,
  Label,
  Row2,
  SwitchRow,
  TextField,
  TimeField,
  VenueField,
} from '@/ui/form';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { HALF, LinkField, WhereField } from '../fields';
import { type Errors, type Merge } from '../form';
import { autoFillTierDates, endDate, type RaceValues } from './form';

/**
 * `set` merges its patch into the values, so a field passes its own key and leaves the others
 * alone.
 */
export type FieldsProps = { v: RaceValues; set: Merge<RaceValues> };
/**
 * Errors are looked up by field name, and `clear` takes the same name. The names must match those
 * `validateGeneral` returns: 'title', 'city' and 'date'.
 */
export type CheckedFieldsProps = FieldsProps & { errors: Errors; clear: (field: string) => void };

/**
 * The keys come out as '1', '2' and '3', texts like `duration` itself, so a chip can be matched
 * with the value directly.
 */
const DURATIONS = ['1 день', '2 дня', '3 дня'].map((label, i) => ({ key: String(i + 1), label }));

/**
 * The map picker belongs to the parent: `onPickMap` only asks for it, and the chosen point comes
 * back through `v.location`.
 */
export function GeneralFields({
  v,
  set,
  errors,
  clear,
  editing,
  onPickMap,
}: CheckedFieldsProps & { editing: boolean; onPickMap: () => void }) {
  // The initial value counts on the first render only. A race with a description opens with the
  // field shown, and deleting the text later does not hide it.
  const [showDescription, setShowDescription] = useState(v.description !== '');
  // null without a date or for a single day, and then no caption is drawn. A start on 30 May with
  // '3' gives 1 June, as the first day counts too.
  const lastDay = endDate(v);
  return (
    <>
      <TextField
        label="Наименование соревнования *"
        placeholder="Кубок региона по эндуро, 1 этап"
        error={errors.title}
        value={v.title}
        onChangeText={(title) => {
          set({ title });
          // The error goes at the first edit, whatever the new text is; the field is judged again
          // at the next full check.
          clear('title');
        }}
      />
      <VenueField
        placeholder="Мотопарк, полигон, населённый пункт"
        mapLabel="Указать место проведения на карте"
        value={v.venue}
        location={v.location}
        onChangeText={(venue) => set({ venue })}
        onPickMap={onPickMap}
      />
      <WhereField keepsZone={!editing} v={v} set={set} error={errors.city} clear={clear} />
      <Row2>
        <DateField
          label="Дата начала *"
          style={HALF}
          error={errors.date}
          value={v.date}
          onChange={(date) => {
            // The date and the terms go in one patch, so they cannot disagree between renders.
            // Every term is counted anew, replacing one set by hand: a start on 20 June gives 6,
            // 19 and 20 June.
            set({ date, tiers: autoFillTierDates(v.tiers, date) });
            clear('date');
          }}
        />
        <TimeField label="Время старта" style={HALF} value={v.time} onChange={(time) => set({ time })} />
      </Row2>
      <FieldError text={errors.date} />
      <Label>Продолжительность</Label>
      <Chips
        items={DURATIONS}
        value={v.duration}
        onChange={(duration) => set({ duration })}
        right={
          lastDay ? (
            <Txt kind="caption" color={C.mu} style={{ alignSelf: 'center' }}>
              по {fmtDateRu(lastDay)}
            </Txt>
          ) : null
        }
      />
      <DescriptionField
        placeholder="Формат соревнования, программа дня, условия трассы"
        value={v.description}
        show={showDescription}
        setShow={setShowDescription}
        onChangeText={(description) => set({ description })}
      />
    </>
  );
}

/**
 * Neither link takes an error, and `validateGeneral` does not look at them, so both may stay
 * empty.
 */
export const AnnouncementFields = ({ v, set }: FieldsProps) => (
  <>
    <Text style={fk.hint}>
      Пока права на соревнование не подтверждены, заявки принимает организатор на своём ресурсе.
    </Text>
    <LinkField
      label="Ссылка на регистрацию"
      placeholder="https://…"
      value={v.externalRegUrl}
      onChangeText={(externalRegUrl) => set({ externalRegUrl })}
    />
    <LinkField
      label="Схема трассы"
      placeholder="Ссылка на схему или карту"
      value={v.mapUrl}
      onChangeText={(mapUrl) => set({ mapUrl })}
    />
  </>
);

/**
 * Switching the qualification off hides its fields without clearing them. `buildPayload` then
 * leaves out the date and times, so the old entries are kept only in the form. An empty start date
 * is turned into undefined before it is passed as the fallback.
 */
export const QualificationFields = ({ v, set }: FieldsProps) => (
  <>
    <SwitchRow
      title="Проводится квалификация"
      sub="Распределение по классам по результатам заезда"
      value={v.hasQualification}
      onChange={(hasQualification) => set({ hasQualification })}
    />
    {v.hasQualification ? (
      <>
        <DateField
          label="Дата квалификации"
          format={fmtDateRu}
          fallback={v.date || undefined}
          value={v.qualDate}
          onChange={(qualDate) => set({ qualDate })}
        />
        <Row2>
          <TimeField
            label="Начало заездов"
            placeholder="с"
            style={HALF}
            value={v.qualFrom}
            onChange={(qualFrom) => set({ qualFrom })}
          />
          <TimeField
            label="Окончание"
            placeholder="до"
            style={HALF}
            value={v.qualTo}
            onChange={(qualTo) => set({ qualTo })}
          />
        </Row2>
        <SwitchRow
          title="Публиковать эталонный трек"
          sub="Участники увидят образцовый круг на карте"
          value={v.showReferenceTrack}
          onChange={(showReferenceTrack) => set({ showReferenceTrack })}
        />
      </>
    ) : null}
  </>
);
