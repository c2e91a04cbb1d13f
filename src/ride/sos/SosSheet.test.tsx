/*
 * Drives the sheet the way a rider does, from the choice to the sent report, with sending and the
 * dialogs replaced by mocks. What is under test is when the sheet closes and what it tells. The
 * report helper carries both tests through the same steps, so they differ only in how the send and
 * the read of open calls answer.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { api } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { openInfo, showError } from '@/ui/sheets';

import { sendSos } from './alert';
import { SosSheet } from './SosSheet';

// Only the sending is replaced: isAbout stays real, since the first test depends on its comparing
// the numbers.
jest.mock('./alert', () => ({ ...jest.requireActual<object>('./alert'), sendSos: jest.fn() }));
jest.mock('@/ui/sheets', () => ({
  ...jest.requireActual<object>('@/ui/sheets'),
  openInfo: jest.fn(),
  showError: jest.fn(),
  sheetGone: async () => {},
}));

const onClose = jest.fn();
beforeEach(() => jest.clearAllMocks());

async function report(startNumber: string) {
  render(<SosSheet eventId="201" allowOther visible onClose={onClose} />);
  fireEvent.press(await screen.findByText('Сообщить о происшествии'));
  fireEvent.changeText(await screen.findByLabelText('Стартовый номер'), startNumber);
  fireEvent.press(screen.getByText('Отправить сигнал'));
}

test('a call whose answer was lost is told as sent once it is found, and another one is not taken for it', async () => {
  jest.mocked(sendSos).mockRejectedValue(noConnection());
  const alerts = [{ id: 1, type: 'OTHER', status: 'ACTIVE', subject_start_number: 42 }];
  const read = jest.spyOn(api, 'get').mockResolvedValue({ alerts });
  await report('7');
  await waitFor(() => expect(read).toHaveBeenCalled());
  // That the read was called does not mean its answer has been compared. A timer runs after the
  // pending promise steps, so the zero below is counted late enough to mean something.
  await new Promise((answered) => setTimeout(answered));
  expect([jest.mocked(showError).mock.calls.length, onClose.mock.calls.length]).toEqual([1, 0]);

  fireEvent.changeText(screen.getByLabelText('Стартовый номер'), '42');
  fireEvent.press(screen.getByText('Отправить сигнал'));
  await waitFor(() => expect(openInfo).toHaveBeenCalledTimes(1));
  expect(onClose).toHaveBeenCalled();
});

test('on a network that hangs, the rider learns at once that the call has arrived', async () => {
  jest.mocked(sendSos).mockResolvedValue('Организатор получил сигнал');
  // This read never settles, so the test would time out if the sheet awaited it before telling the
  // rider.
  jest.spyOn(api, 'get').mockReturnValue(new Promise(() => {}));
  await report('42');
  await waitFor(() =>
    expect(openInfo).toHaveBeenCalledWith({ title: 'Сигнал отправлен', body: 'Организатор получил сигнал' }),
  );
  expect(onClose).toHaveBeenCalled();
});
