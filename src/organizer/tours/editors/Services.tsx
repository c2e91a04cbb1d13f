/*
 * Edits what a tour costs and what the price covers: the base price with its payment details, the
 * included services and the paid extras. The values live in the form, and each control sends
 * `edit` the one field it changes. The payment fields depend on the price and the button that
 * clears the term depends on the term, so both appear and go as the form changes. Extras are
 * handed to their own editor together with `taken`, and come back as a whole list.
 */
import { Text } from 'react-native';

import { fmtDayMonth } from '@/core/time/civilDay';
import { DigitsField } from '@/organizer/create/fields';
import { IconButton } from '@/ui/controls/IconButton';
import { Card, DateField, fk, TextField } from '@/ui/form';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';

import { ACC } from '../frame/look';
import { Extras, type Taken } from './Extras';
import { type EditorProps } from './form';
import { AddRow, ChipList, without } from './lists';

/**
 * Emptying the price hides the payment fields but does not clear them: the details and the term
 * stay in the form and show again once a price is typed. `tourUpdate` sends null for both as long
 * as the price is empty. The term is cleared with an empty string, the form's value for "no date",
 * which the save also turns into null.
 */
export const Services = ({ form, edit, taken }: EditorProps & { taken: Taken }) => (
  <>
    <Card title="Стоимость">
      <DigitsField
        label="Базовая цена, ₽"
        placeholder="0 — бесплатно"
        value={form.basePrice}
        onChangeText={(basePrice) => edit({ basePrice })}
      />
      {form.basePrice ? (
        <>
          <TextField
            label="Реквизиты для оплаты"
            placeholder="Номер телефона СБП или счёта"
            value={form.paymentCard}
            onChangeText={(paymentCard) => edit({ paymentCard })}
          />
          <Row style={{ alignItems: 'flex-end' }}>
            <DateField
              label="Оплатить до"
              spoken="Срок оплаты"
              placeholder="Без срока"
              format={fmtDayMonth}
              accent={ACC}
              style={{ flex: 1 }}
              value={form.paymentDue}
              onChange={(paymentDue) => edit({ paymentDue })}
            />
            {form.paymentDue ? (
              <IconButton
                icon="close"
                label="Убрать срок оплаты"
                size={42}
                color={C.mu}
                style={{ marginBottom: 11 }}
                onPress={() => edit({ paymentDue: '' })}
              />
            ) : null}
          </Row>
          <Text style={fk.note}>Участник увидит срок в «Следующем шаге» своей карточки тура.</Text>
        </>
      ) : null}
    </Card>
    <Card title="Включено в цену">
      <ChipList
        items={form.included}
        empty="Проживание, питание, гид — что входит в базовую цену"
        onRemove={(at) => edit({ included: without(form.included, at) })}
      />
      <AddRow
        placeholder="Проживание, питание…"
        label="Добавить в «Включено»"
        onAdd={(label) => edit({ included: [...form.included, { id: `c_${Date.now()}`, label }] })}
      />
    </Card>
    <Extras extras={form.extras} taken={taken} onChange={(extras) => edit({ extras })} />
  </>
);
