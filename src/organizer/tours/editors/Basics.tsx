import { useState } from 'react';

import { fmtDateRu, fmtDayMonth } from '@/core/time/civilDay';
import { DigitsField } from '@/organizer/create/fields';
import { type Errors } from '@/organizer/create/form';
import { withName } from '@/organizer/create/place/address';
import { LocationPickerModal } from '@/organizer/create/place/LocationPickerModal';
import { Toggle } from '@/ui/controls/Toggle';
import { Card, DateField, Field, fk, GrowInput, RegionField, Row2, TextField, ValueRow } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC } from '../frame/look';
import { type EditorProps, withStart } from './form';

type BasicsProps = EditorProps & {
  errors: Errors;
  clear: (field: string) => void;
  setTzAuto: (on: boolean) => void;
};

export function Basics({ form, edit, errors, clear, setTzAuto }: BasicsProps) {
  const [picking, setPicking] = useState(false);
  const { city, timezone, tzAuto, location, isPrivate } = form;
  return (
    <Card title="Основное">
      <TextField
        label="Название"
        placeholder={`Тур ${form.date}`}
        value={form.title}
        onChangeText={(title) => edit({ title })}
      />
      <RegionField
        city={city}
        timezone={timezone}
        tzAuto={tzAuto}
        location={location}
        setTzAuto={setTzAuto}
        error={errors.city}
        setCity={(name) => {
          edit({ city: name });
          clear('city');
        }}
        setTimezone={(zone) => edit({ timezone: zone })}
      />
      <Field label="Стартовая локация">
        <ValueRow
          icon="pin"
          accessibilityLabel="Стартовая локация"
          placeholder="Указать на карте"
          value={location && `${location.lat.toFixed(5)}, ${location.lng.toFixed(5)}`}
          onPress={() => setPicking(true)}
        />
      </Field>
      <Row2>
        <Field error={errors.date} style={{ flex: 2 }}>
          <DateField
            label="Дата начала *"
            format={fmtDateRu}
            accent={ACC}
            error={errors.date}
            value={form.date}
            onChange={(date) => {
              const moved = withStart(form, date);
              edit(moved);
              clear('date');
              if (form.basePrice && moved.paymentDue !== form.paymentDue)
                showToast({
                  text: `Вместе со стартом сдвинут срок оплаты: до ${fmtDayMonth(moved.paymentDue)}`,
                  tone: 'info',
                });
            }}
          />
        </Field>
        <DigitsField
          label="Дней"
          placeholder="3"
          style={{ flex: 1 }}
          value={form.days}
          onChangeText={(days) => edit({ days: days.slice(0, 2) })}
        />
      </Row2>
      <DigitsField
        label="Лимит мест"
        placeholder="Без ограничения"
        value={form.seats}
        onChangeText={(seats) => edit({ seats })}
      />
      <Row style={fk.switchRow}>
        <Icon name={isPrivate ? 'lock-closed' : 'globe-outline'} size={18} color={isPrivate ? C.gold : ACC} />
        <Column grow gap={2}>
          <Txt weight="600">{isPrivate ? 'Приватный тур' : 'Открытый тур'}</Txt>
          <Txt kind="note" color={C.mu}>
            {isPrivate ? 'Только по приглашению' : 'Виден всем в ленте'}
          </Txt>
        </Column>
        <Toggle
          label="Приватный тур"
          color={ACC}
          value={isPrivate}
          onChange={(on) => edit({ isPrivate: on })}
        />
      </Row>
      <Field label="Описание">
        <GrowInput
          aria-label="Описание"
          placeholder="Маршрут, ночёвки, что входит в цену…"
          minHeight={84}
          style={fk.inp}
          value={form.description}
          onChangeText={(description) => edit({ description })}
        />
      </Field>
      <LocationPickerModal
        visible={picking}
        selected={location}
        onSelect={(point) => edit((now) => ({ location: withName(point, now.location) }))}
        onClose={() => setPicking(false)}
      />
    </Card>
  );
}
