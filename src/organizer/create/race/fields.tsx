/*
 * Fills the race cards with their fields: the shared general fields in race wording, the links of
 * an announcement, and the qualification. Nothing is kept in state here; values come from `v` and
 * edits leave through `set`. Choosing a start date does more than change one field: `withStart`
 * works out what depends on it, and a toast says what else has moved.
 */
import { Text } from 'react-native';

import { fmtDateRu } from '@/core/time/civilDay';
import { Chips, DateField, fk, Label, Row2, SwitchRow, TimeField } from '@/ui/form';
import { showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { HALF, LinkField } from '../fields';
import { type Errors, type Merge } from '../form';
import { GeneralFields } from '../GeneralFields';
import { endDate, movedAlong, type RaceValues, withStart } from './form';

export type FieldsProps = { v: RaceValues; set: Merge<RaceValues> };
/**
 * The parent owns the errors. `clear` takes the name of the field whose error is to go.
 */
export type CheckedFieldsProps = FieldsProps & { errors: Errors; clear: (field: string) => void };

/**
 * The label's position gives the key, so the order matters: the second label becomes '2', which
 * `endDate` reads as two days.
 */
const DURATIONS = ['1 день', '2 дня', '3 дня'].map((label, i) => ({ key: String(i + 1), label }));

type GeneralProps = CheckedFieldsProps & { editing: boolean; onPickMap: () => void };

/**
 * `editing` is taken out of the props because the shared component gets it reversed, as
 * `keepsZone`; the rest is passed on as it came.
 */
export function General({ editing, ...props }: GeneralProps) {
  const { v, set } = props;
  // Stays null until there is a date and more than one day. A start on 12 June with '2' shows 13
  // June.
  const lastDay = endDate(v);
  return (
    <GeneralFields
      {...props}
      title={{ label: 'Наименование соревнования *', placeholder: 'Кубок региона по эндуро, 1 этап' }}
      venue={{
        placeholder: 'Мотопарк, полигон, населённый пункт',
        mapLabel: 'Указать место проведения на карте',
      }}
      descriptionExample="Формат соревнования, программа дня, условия трассы"
      keepsZone={!editing}
      onDate={(date) => {
        // Both calls must see `v` as it was before the change, since they measure the shift from
        // the old date. From 10 to 13 June a qualification on the 9th moves to the 12th, and the
        // toast names it. The text is empty when only the usual terms moved.
        set(withStart(v, date));
        showToast({ text: movedAlong(v, date), tone: 'info' });
      }}
      besideDate={
        <TimeField label="Время старта" style={HALF} value={v.time} onChange={(time) => set({ time })} />
      }
    >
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
    </GeneralFields>
  );
}

/**
 * The card around these fields is drawn only for an unverified race, which is why the hint can
 * speak of unconfirmed rights without a condition here.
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
 * The switch only hides what is below it, so turning it off and on again loses nothing. The date
 * and times are sent only while it is on, but `showReferenceTrack` is sent as it stands.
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
