import { StyleSheet, Text, View } from 'react-native';

import { plural } from '@/core/text/numbers';
import { CLASS_ORDER, classColor, classLabel, classRank, sortClasses } from '@/events/classes';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Chips, FieldError, fk, Row2, TextField } from '@/ui/form';
import { Row } from '@/ui/layout';
import { openActions, showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import {
  type Classes,
  type ClassField,
  type ClassResolution,
  type ClassRow,
  freePlaces,
  isUnnumbered,
  type Removal,
  withClass,
  withoutClass,
} from './classes';
import { type CheckedFieldsProps } from './fields';

const CHIPS = CLASS_ORDER.map((key) => ({ key, label: classLabel(key), color: classColor(key) }));

export function askClassRemoval(
  row: ClassRow,
  classes: ClassRow[],
  remove: (resolution: ClassResolution) => void,
) {
  const riders = row.registered;
  const moveTo = (target: ClassRow) => {
    const [label, free] = [classLabel(target.name), freePlaces(target)];
    const move = { label: `Перевести в «${label}»`, icon: 'swap-horizontal' } as const;
    if (free >= riders) {
      const sub = free === Infinity ? 'Мест не ограничено' : `Свободных мест: ${free}`;
      return { ...move, sub, onPress: () => remove({ action: 'MOVE', toClass: target.name }) };
    }
    const text = `В классе «${label}» не хватает мест. Увеличьте число мест или выберите другой класс.`;
    const sub = `Не хватает мест: свободно ${free}, нужно ${riders}`;
    return { ...move, sub, tone: 'danger', onPress: () => showToast({ text, tone: 'danger' }) } as const;
  };
  void openActions({
    title: `Убрать класс «${classLabel(row.name)}»?`,
    subtitle: `На него подано ${riders} ${plural(riders, 'заявка', 'заявки', 'заявок')}. Что сделать с участниками? Изменения вступят в силу после сохранения.`,
    items: [
      ...sortClasses(classes.filter((one) => one !== row)).map(moveTo),
      {
        label: 'Отменить заявки участников',
        sub: 'Участники получат уведомление. Оплаченный взнос возвращает организатор.',
        icon: 'close-circle-outline',
        tone: 'danger',
        onPress: () => remove({ action: 'CANCEL' }),
      },
    ],
  });
}

function removalText({ row, resolution }: Removal): string {
  const fate =
    resolution.action === 'MOVE'
      ? `участники переводятся в «${classLabel(resolution.toClass)}»`
      : 'заявки будут отменены';
  return `«${classLabel(row.name)}» будет убран при сохранении: заявок ${row.registered}, ${fate}. Участники получат уведомление.`;
}

export function ClassFields({ v, set, errors, clear }: CheckedFieldsProps) {
  function change(classes: Classes) {
    set(classes);
    clear('classes');
  }

  function toggleClass(name: string) {
    const row = v.classes.find((one) => one.name === name);
    if (!row) change(withClass(v, name));
    else if (!row.registered) change(withoutClass(v, row));
    else askClassRemoval(row, v.classes, (resolution) => change(withoutClass(v, row, resolution)));
  }

  function updateClass(row: ClassRow, field: ClassField, text: string) {
    set({ classes: v.classes.map((one) => (one.name === row.name ? { ...one, [field]: text } : one)) });
    clear(`class:${row.name}`);
  }

  const removals = [...v.removals].sort((a, b) => classRank(a.row.name) - classRank(b.row.name));
  return (
    <>
      <Text style={fk.hint}>Выберите классы, которые будут разыгрываться на соревновании.</Text>
      <FieldError text={errors.classes} />
      <Chips
        multi
        items={CHIPS}
        value={v.classes.map(({ name }) => name)}
        onChange={(_, name) => toggleClass(name)}
      />
      {removals.map((removal) => (
        <Row key={removal.row.name} style={styles.removal}>
          <Txt kind="caption" grow>
            {removalText(removal)}
          </Txt>
          <Button
            small
            look="tinted"
            label="Вернуть"
            spoken={`Вернуть класс ${classLabel(removal.row.name)}`}
            onPress={() => toggleClass(removal.row.name)}
          />
        </Row>
      ))}
      {v.classes.length ? (
        <Text style={fk.hint}>
          GPS-треки и контрольные пункты настраиваются после создания соревнования — в управлении событием.
        </Text>
      ) : null}
      {v.unverified && v.classes.some(isUnnumbered) ? (
        <Text style={fk.hint}>
          Зачёты взяты из анонса организатора. Номера и число мест он не публиковал — оставьте пустыми, пока
          запись ведётся на его стороне, или заполните, открывая приём заявок здесь.
        </Text>
      ) : null}
      {sortClasses(v.classes).map((row) => (
        <ClassBox
          key={row.name}
          row={row}
          error={errors[`class:${row.name}`]}
          onChange={(field, text) => updateClass(row, field, text)}
          onRemove={() => toggleClass(row.name)}
        />
      ))}
    </>
  );
}

type ClassBoxProps = {
  row: ClassRow;
  error?: string;
  onChange: (field: ClassField, text: string) => void;
  onRemove: () => void;
};

function ClassBox({ row, error, onChange, onRemove }: ClassBoxProps) {
  const label = classLabel(row.name);
  const input = (field: ClassField, caption: string, { flex = 1, wrong = false, placeholder = '' } = {}) => (
    <TextField
      small
      label={caption}
      aria-label={`${label}: ${caption}`}
      keyboardType="number-pad"
      placeholder={placeholder}
      style={{ flex }}
      inputStyle={wrong && fk.inpErr}
      value={row[field]}
      onChangeText={(text) => onChange(field, text)}
    />
  );
  const wrong = Boolean(error);
  return (
    <View style={styles.box}>
      <Row>
        <View style={[styles.dot, { backgroundColor: classColor(row.name) }]} />
        <Txt kind="h2" grow>
          {label}
        </Txt>
        <IconButton
          bare
          icon="close"
          color={C.mu}
          label={`Убрать класс ${label}${row.registered ? `: заявок ${row.registered}, нужно решение по участникам` : ''}`}
          onPress={onRemove}
        />
      </Row>
      {row.registered ? (
        <Text style={fk.hint}>
          Заявок: {row.registered}. Чтобы убрать класс, участников нужно перевести в другой класс или отменить
          их заявки.
        </Text>
      ) : null}
      <Row2>
        {input('numberFrom', 'Номера с', { wrong })}
        {input('numberTo', 'по', { wrong })}
        {input('maxRiders', 'Мест', { wrong })}
      </Row2>
      <FieldError text={error} />
      <Row2 style={styles.besideLongCaption}>
        {input('laps', 'Кругов')}
        {input('timeBarMin', 'Контрольное время, мин', { flex: 2.1, placeholder: 'не задано' })}
      </Row2>
    </View>
  );
}

const styles = StyleSheet.create({
  removal: { marginBottom: 10, padding: 10, borderWidth: 1, borderColor: C.gold, borderRadius: 12 },
  box: { paddingTop: 4, borderTopWidth: 1, borderTopColor: C.brd },
  besideLongCaption: { alignItems: 'flex-end' },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
