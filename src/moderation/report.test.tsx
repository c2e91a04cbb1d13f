import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { api } from '@/core/api/client';
import { ApiError } from '@/core/api/error';
import { ActionSheetHost } from '@/ui/sheets';

import { openReport } from './report';

jest.mock('@/core/api/client', () => ({ api: { post: jest.fn() } }));
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));
const post = jest.mocked(api.post);

beforeEach(() => {
  jest.useFakeTimers();
  post.mockReset();
  render(<ActionSheetHost />);
});
afterEach(() => jest.useRealTimers());

const press = (text: string) => act(async () => fireEvent.press(screen.getByText(text)));

test.each([
  [null, 'Жалоба отправлена. Модератор посмотрит.'],
  [new ApiError('Не найдено', 404), 'Это уже удалено — жаловаться не на что.'],
  [new ApiError('Нет соединения'), 'Жалоба не отправлена. Проверьте связь и попробуйте ещё раз.'],
])('a complaint that ends with %s says "%s", and the caller goes on only then', async (error, toast) => {
  let answer = () => {};
  post.mockReturnValue(
    new Promise((resolve, reject) => (answer = () => (error ? reject(error) : resolve(null)))),
  );
  const onClose = jest.fn();
  await act(async () => openReport({ path: '/reports', body: { storyId: 7 }, onClose }));
  await press('Непристойное');
  await press('Другое');
  expect(onClose).not.toHaveBeenCalled();
  await act(async () => answer());
  expect(post.mock.calls).toEqual([['/reports', { storyId: 7, reason: 'Непристойное' }]]);
  expect(screen.getByText(toast)).toBeTruthy();
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('a delayed sheet opens in its time, and leaving it sends nothing', async () => {
  const onClose = jest.fn();
  await act(async () => openReport({ path: '/posts/1/report', delay: 280, onClose }));
  expect(screen.queryByText('Что не так?')).toBeNull();
  await act(async () => jest.advanceTimersByTime(280));
  await press('Отмена');
  expect(post).not.toHaveBeenCalled();
  expect(onClose).toHaveBeenCalledTimes(1);
});
