import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { write } from '@/core/api/write';
import { setToastListener } from '@/ui/sheets/toasts';

import { ExtrasEditor } from './ExtrasEditor';
import { type BookingExtras } from './records';

const mockTerms: BookingExtras = { fee: 9000, services: [{ id: 'rent', label: 'Прокат', price: 5000 }] };
jest.mock('@/core/api/readFresh', () => ({ readFresh: async () => ({ ...mockTerms }) }));

const settled = () => act(() => new Promise((resolve) => setTimeout(resolve, 20)));
const save = async () => {
  fireEvent.press(screen.getByRole('button', { name: 'Сохранить' }));
  await settled();
};

test('a change that the first, unanswered try has made already is not called no change', async () => {
  const told: string[] = [];
  setToastListener(({ text }) => told.push(text));
  const post = jest.spyOn(write, 'post');
  render(<ExtrasEditor regId="1" onCancel={() => {}} onSaved={() => {}} />);
  await settled();

  post.mockResolvedValue({ changed: false });
  await save();
  fireEvent.press(screen.getByLabelText(/^Прокат/));
  post.mockRejectedValueOnce(new Error('Нет соединения с сервером'));
  await save();
  await save();
  expect(told).toEqual([
    'Изменений нет',
    'Нет связи. Проверьте интернет и попробуйте ещё раз.',
    'Условия оплаты обновлены. Участник уведомлён',
  ]);
});

test('a discount in roubles does not get the per cent sign of another, given meanwhile', async () => {
  const post = jest.spyOn(write, 'post').mockResolvedValue({ changed: true });
  render(<ExtrasEditor regId="1" onCancel={() => {}} onSaved={() => {}} />);
  await settled();
  mockTerms.personalDiscount = { kind: 'PCT', value: 10, note: 'Третий тур' };
  fireEvent.changeText(screen.getByLabelText('Скидка участнику'), '500');
  await save();
  const discount = { kind: 'RUB', value: 500, note: 'Третий тур' };
  expect(post).toHaveBeenLastCalledWith('/registrations/1/extras', { extras: [], discount });
});
