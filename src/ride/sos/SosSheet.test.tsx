import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { api } from '@/core/api/client';
import { openInfo } from '@/ui/sheets';

import { SosSheet } from './SosSheet';

jest.mock('./alert', () => ({ sendSos: async () => 'Организатор получил сигнал' }));
jest.mock('@/ui/sheets', () => ({
  ...jest.requireActual<object>('@/ui/sheets'),
  openInfo: jest.fn(),
  sheetGone: async () => {},
}));

test('on a network that hangs, the rider learns at once that the call has arrived', async () => {
  jest.spyOn(api, 'get').mockReturnValue(new Promise(() => {}));
  const onClose = jest.fn();
  render(<SosSheet eventId="201" allowOther visible onClose={onClose} />);
  fireEvent.press(await screen.findByText('Сообщить о происшествии'));
  fireEvent.changeText(await screen.findByLabelText('Стартовый номер'), '42');
  fireEvent.press(screen.getByText('Отправить сигнал'));
  await waitFor(() =>
    expect(openInfo).toHaveBeenCalledWith({ title: 'Сигнал отправлен', body: 'Организатор получил сигнал' }),
  );
  expect(onClose).toHaveBeenCalled();
});
