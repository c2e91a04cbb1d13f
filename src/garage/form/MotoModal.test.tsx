import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { type VehicleRecord } from '../records';
import { MotoModal } from './MotoModal';
import { payloadOf, valuesOf } from './values';

const press = (name: string) => act(async () => fireEvent.press(screen.getByRole('button', { name })));

test.each([
  [{ type: 'QUAD', brand: 'Stels' }, { vehicleType: 'QUAD', publicName: 'Stels', model: null }, false],
  [
    { vehicle_type: 'TRUCK', brand: ' Урал ', model: ' М-72' },
    { vehicleType: 'MOTO', publicName: 'Урал М-72' },
    true,
  ],
  [
    { brand: 'KTM', year: 0, purchaseMileage: 0, vin: '' },
    { year: null, purchaseMileage: null, vin: null },
    false,
  ],
  [
    { brand: 'KTM', year: 2019, purchaseDate: '2020-05-01T21:00:00Z' },
    { year: 2019, purchaseDate: '2020-05-01' },
    false,
  ],
])('%j, opened and saved, is %j', (fields, payload, customBrand) => {
  const values = valuesOf({ id: '1', ...fields });
  expect([payloadOf(values), values.customBrand]).toMatchObject([payload, customBrand]);
});

test('a late refresh fills only what was not touched, and the next opening starts afresh', async () => {
  const onSave = jest.fn(async () => {});
  const form = (moto: VehicleRecord, visible = true) => (
    <MotoModal visible={visible} moto={moto} onSave={onSave} onClose={() => {}} />
  );
  const cached = { id: '1', brand: 'KTM', model: 'EXC 300', year: 2019, purchaseMileage: 5 };
  const fresh = { ...cached, year: 2020, purchaseMileage: 7 };
  render(form(cached));
  fireEvent.changeText(screen.getByLabelText('Моточасы при покупке'), '12,5');
  await press('Beta');
  screen.rerender(form(fresh));
  await press('Сохранить');
  expect(onSave).toHaveBeenLastCalledWith(
    expect.objectContaining({ publicName: 'Beta EXC 300', year: 2020, purchaseMileage: 12.5 }),
    false,
  );

  screen.rerender(form(fresh, false));
  screen.rerender(form(fresh));
  expect(screen.getByLabelText('Моточасы при покупке')).toHaveDisplayValue('7');

  await press('Снегоход');
  await press('Сохранить');
  expect(screen.getByText('Укажите марку техники')).toBeTruthy();
  expect(onSave).toHaveBeenCalledTimes(1);
});
