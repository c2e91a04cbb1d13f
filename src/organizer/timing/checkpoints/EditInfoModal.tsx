import { useState } from 'react';
import { Text } from 'react-native';

import { useLatest } from '@/core/state/useLatest';
import { classColor } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { isPlaced } from '@/geo/place';
import { locationService } from '@/platform/location/location';
import { Button } from '@/ui/controls/Button';
import { Chips, fk, FormSheet, Label, Row2, TextField } from '@/ui/form';
import { Column } from '@/ui/layout';
import { openPermission, useAction } from '@/ui/sheets';
import { useReveal } from '@/ui/sheets/reveal';
import { C, HUE } from '@/ui/theme';

import { sortedClasses, usualLabel } from '../course';
import { type PointEditing } from './editing';
import { type CoursePoint, type Draft, readCoordinate } from './points';

/** Where the sheet of a race day and that of a qualification differ. */
export type PointWording = {
  cpTitle: (cp: Draft) => string;
  namePlaceholder: string;
  nameHint?: (cp: Draft, typed: string) => string;
  /** What cannot be done without the phone's location. */
  withoutLocation: string;
};

type EditInfoModalProps = {
  editing: PointEditing;
  wording: PointWording;
  /** Of a race. A qualification has none to choose from. */
  classes?: EventClass[];
  startPoint?: CoursePoint;
  /** With the point as it was opened. False keeps the sheet open, and so does a failure. */
  onSave: (point: Draft, opened: Draft) => Promise<boolean>;
};

const END_TITLES = { START: '🟢 Старт', FINISH: '🏁 Финиш' };
const ALL = 'all';

const fieldsOf = (point: Draft | null) => ({
  extraName: point?.extraName ?? '',
  lat: point?.lat ? String(point.lat) : '',
  lng: point?.lng ? String(point.lng) : '',
  classIds: point?.classIds,
});

/** The name, the classes and the place of one point. */
export function EditInfoModal({ editing, wording, classes, startPoint, onSave }: EditInfoModalProps) {
  const point = editing.stage === 'sheet' ? editing.point : null;
  const [filledFrom, setFilledFrom] = useState(point);
  const [fields, setFields] = useState(() => fieldsOf(point));
  if (point !== filledFrom) {
    setFilledFrom(point);
    setFields(fieldsOf(point));
  }
  const change = (part: Partial<typeof fields>) => setFields((now) => ({ ...now, ...part }));
  const [scrollRef, reveal] = useReveal();
  const [saving, save] = useAction();
  const [locating, locate] = useAction();
  const shown = useLatest(point);

  async function getGps() {
    if (!(await locationService.inUse.ask())) {
      return openPermission({ title: 'Нужен доступ к геопозиции', body: wording.withoutLocation });
    }
    const { coords } = await locationService.current('best');
    // Under trees a fix takes long: another point may be in the sheet by now.
    if (shown.current === point)
      change({ lat: coords.latitude.toFixed(6), lng: coords.longitude.toFixed(6) });
  }

  const isCp = point?.type === 'CP';
  const filled = (): Draft => ({
    ...point!,
    ...fields,
    lat: readCoordinate(fields.lat),
    lng: readCoordinate(fields.lng),
  });
  async function submit() {
    if (await onSave(filled(), editing.opened!)) editing.close();
  }

  const coordinate = (name: 'lat' | 'lng', label: string, placeholder: string) => (
    <TextField
      label={label}
      placeholder={placeholder}
      keyboardType="decimal-pad"
      value={fields[name]}
      onChangeText={(text) => change({ [name]: text })}
      onFocus={() => reveal()}
      style={{ flex: 1 }}
    />
  );
  const locateLabel = fields.lat && fields.lng ? '↻ Обновить GPS' : '⊕ Текущее местоположение';

  return (
    <FormSheet
      visible={point !== null}
      title={point ? (point.type === 'CP' ? wording.cpTitle(point) : END_TITLES[point.type]) : ''}
      onClose={editing.close}
      scrollRef={scrollRef}
      submitLabel="Сохранить"
      busy={saving}
      changed={JSON.stringify(fields) !== JSON.stringify(fieldsOf(editing.opened))}
      onSubmit={() => save(submit)}
    >
      {isCp && classes ? (
        <ClassChoice
          classes={classes}
          chosen={fields.classIds}
          onChange={(classIds) => change({ classIds })}
        />
      ) : null}
      {isCp ? (
        <TextField
          label="Дополнительное название"
          placeholder={wording.namePlaceholder}
          returnKeyType="done"
          value={fields.extraName}
          onChangeText={(extraName) => change({ extraName })}
        />
      ) : null}
      {isCp && wording.nameHint ? (
        <Text style={fk.hint}>{wording.nameHint(point, fields.extraName)}</Text>
      ) : null}
      <Label>Координаты</Label>
      <Column style={{ marginBottom: 14 }}>
        {point?.type === 'FINISH' && isPlaced(startPoint) ? (
          <Button
            look="tinted"
            color={HUE.green}
            icon="copy-outline"
            label="Скопировать координаты старта"
            onPress={() => change({ lat: String(startPoint.lat), lng: String(startPoint.lng) })}
          />
        ) : null}
        <Button
          look="tinted"
          color={C.blu}
          label={locating ? 'Определяем...' : locateLabel}
          busy={locating}
          onPress={() => locate(getGps, { phrase: 'получить координаты' })}
        />
        <Button
          look="plain"
          icon="map-outline"
          label="Указать на карте"
          disabled={saving}
          onPress={() => editing.openMap(filled())}
        />
      </Column>
      <Row2>
        {coordinate('lat', 'Широта', '55.751244')}
        {coordinate('lng', 'Долгота', '37.618423')}
      </Row2>
    </FormSheet>
  );
}

type ClassChoiceProps = {
  classes: EventClass[];
  /** Absent: all. */
  chosen: string[] | undefined;
  onChange: (ids: string[] | undefined) => void;
};

function ClassChoice({ classes, chosen, onChange }: ClassChoiceProps) {
  const all = classes.map(({ id }) => String(id));
  const isAll = all.every((id) => chosen?.includes(id) ?? true);
  const items = sortedClasses(classes).map(({ id, name }) => ({
    key: String(id),
    label: usualLabel(name),
    color: classColor(name),
    icon: 'ellipse' as const,
  }));
  return (
    <>
      <Label>Классы</Label>
      <Chips
        multi
        items={[{ key: ALL, label: 'Все' }, ...items]}
        value={isAll ? [ALL, ...all] : (chosen ?? [])}
        onChange={(keys, tapped) => {
          const ids = tapped === ALL ? (isAll ? [] : all) : keys.filter((key) => key !== ALL);
          onChange(all.every((id) => ids.includes(id)) ? undefined : ids);
        }}
      />
    </>
  );
}
