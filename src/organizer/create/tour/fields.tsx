import { type Dispatch, memo, type SetStateAction } from 'react';
import { StyleSheet, Text } from 'react-native';

import { useToday } from '@/core/load/renewed';
import { dotted } from '@/core/text/names';
import { addDays, fmtDateRu, fmtDateShort } from '@/core/time/civilDay';
import { IconButton } from '@/ui/controls/IconButton';
import { Chips, DocChecklist, ExtrasEditor, fk, Label, Row2, TextField, useNewLine } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { TOUR_DOCS } from '../documents';
import { DigitsField, HALF } from '../fields';
import { type Errors, type Merge } from '../form';
import { GeneralFields } from '../GeneralFields';
import {
  endDateOf,
  type ProgramDay,
  programOf,
  TOUR_INCLUDED,
  TOUR_REQUIREMENTS,
  type TourForm,
} from './form';

const accent = C.pur;
type Props = { v: TourForm; set: Merge<TourForm> };
const asChips = (options: typeof TOUR_INCLUDED) => options.map(({ id, label }) => ({ key: id, label }));

type GeneralProps = Props & { errors: Errors; clear: (field: string) => void; onPickMap: () => void };

export function General(props: GeneralProps) {
  const { v, set } = props;
  return (
    <GeneralFields
      {...props}
      accent={accent}
      title={{ label: 'Наименование тура *', placeholder: 'Кавказ: пять дней в горах' }}
      venue={{ label: 'Место сбора', placeholder: 'База, отель, населённый пункт' }}
      descriptionExample="Маршрут, уровень сложности, что увидят участники"
      keepsZone
      minimumDate={useToday()}
      besideDate={
        <DigitsField
          label="Дней в туре"
          style={HALF}
          maxLength={2}
          placeholder="3"
          value={v.days}
          onChangeText={(days) => set({ days })}
        />
      }
    >
      {v.date ? <Text style={fk.hint}>Тур завершится {fmtDateRu(endDateOf(v))}</Text> : null}
    </GeneralFields>
  );
}

export function Program({ v, setForm }: { v: TourForm; setForm: Dispatch<SetStateAction<TourForm>> }) {
  return (
    <>
      <Text style={fk.hint}>Опишите каждый день — участники увидят программу в карточке тура.</Text>
      {programOf(v).map(({ title, description }, i) => (
        <Day key={i} at={i} date={v.date} title={title} description={description} setForm={setForm} />
      ))}
    </>
  );
}

type DayProps = {
  at: number;
  date: string;
  title: string;
  description: string;
  setForm: Dispatch<SetStateAction<TourForm>>;
};

/** A tour has many days: a letter draws only its own one again. */
const Day = memo(function Day({ at, date, title, description, setForm }: DayProps) {
  const write = (patch: Partial<ProgramDay>) =>
    setForm((now) => ({
      ...now,
      program: { ...now.program, [at]: { title: '', description: '', ...now.program[at], ...patch } },
    }));
  return (
    <Column gap={0} style={styles.day}>
      <Row style={styles.dayHead}>
        <Pill label={String(at + 1)} color={accent} />
        <Txt kind="bodySm" weight="700">
          {dotted(`День ${at + 1}`, date && fmtDateShort(addDays(date, at)))}
        </Txt>
      </Row>
      <TextField
        aria-label={`День ${at + 1}: название`}
        placeholder="Название дня"
        value={title}
        onChangeText={(text) => write({ title: text })}
      />
      <TextField
        multiline
        aria-label={`День ${at + 1}: описание`}
        placeholder="Маршрут дня, километраж, ночёвка"
        inputStyle={fk.inpTall}
        value={description}
        onChangeText={(text) => write({ description: text })}
      />
    </Column>
  );
});

export function Included({ v, set }: Props) {
  const { rows, text, type, add } = useNewLine(v.ownIncluded, (ownIncluded) => set({ ownIncluded }));
  return (
    <>
      <Chips
        multi
        items={asChips(TOUR_INCLUDED)}
        accent={accent}
        value={v.included}
        onChange={(included) => set({ included })}
      />
      {v.included.includes('guide') ? (
        <DigitsField
          label="Количество гидов"
          placeholder="1"
          value={v.guides}
          onChangeText={(guides) => set({ guides })}
        />
      ) : null}
      {rows.map((own, at) => (
        <Row key={at}>
          <Txt kind="bodySm" grow>
            {own}
          </Txt>
          <IconButton
            bare
            icon="close"
            color={C.mu}
            label={`Убрать «${own}»`}
            onPress={() => set({ ownIncluded: v.ownIncluded.filter((_, i) => i !== at) })}
          />
        </Row>
      ))}
      <Row style={styles.addRow}>
        <TextField
          aria-label="Добавить своё"
          placeholder="Добавить своё"
          returnKeyType="done"
          style={HALF}
          value={text}
          onChangeText={(typed) => type(typed, typed.trim() || undefined)}
          onSubmitEditing={add}
        />
        <IconButton icon="add" color={accent} label="Добавить в список включённого" onPress={add} />
      </Row>
    </>
  );
}

export const Price = ({ v, set }: Props) => (
  <>
    <Row2>
      <DigitsField
        label="Стоимость тура, ₽"
        style={HALF}
        placeholder="90000"
        value={v.price}
        onChangeText={(price) => set({ price })}
      />
      <DigitsField
        label="Число мест"
        style={HALF}
        placeholder="без ограничения"
        value={v.places}
        onChangeText={(places) => set({ places })}
      />
    </Row2>
    {v.price ? (
      <TextField
        label="Реквизиты для оплаты"
        placeholder="Номер телефона СБП или счёта"
        value={v.paymentCard}
        onChangeText={(paymentCard) => set({ paymentCard })}
      />
    ) : null}
    <Label>Дополнительные услуги</Label>
    <ExtrasEditor items={v.extras} accent={accent} priceWidth={78} onChange={(extras) => set({ extras })} />
  </>
);

export const Requirements = ({ v, set }: Props) => (
  <>
    <Text style={fk.hint}>Что участник обязан иметь при себе.</Text>
    <Chips
      multi
      items={asChips(TOUR_REQUIREMENTS)}
      accent={accent}
      value={v.requirements}
      onChange={(requirements) => set({ requirements })}
    />
    {v.requirements.includes('radio') ? (
      <TextField
        label="Частота радиостанции"
        placeholder="446.00625 МГц"
        value={v.frequency}
        onChangeText={(frequency) => set({ frequency })}
      />
    ) : null}
    <TextField
      label="Дополнительное условие"
      placeholder="Например: опыт эндуро не менее одного сезона"
      value={v.condition}
      onChangeText={(condition) => set({ condition })}
    />
    <Label>Документы для участия</Label>
    <DocChecklist
      items={TOUR_DOCS}
      accent={accent}
      value={v.requiredDocs}
      onChange={(requiredDocs) => set({ requiredDocs })}
    />
  </>
);

const styles = StyleSheet.create({
  day: { paddingTop: 12, borderTopWidth: 1, borderTopColor: C.brd },
  dayHead: { marginBottom: 10 },
  addRow: { alignItems: 'flex-start' },
});
