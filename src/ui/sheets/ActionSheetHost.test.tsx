/*
 * Checks dialogs and toasts through what the user sees: a request is made from outside the
 * component tree, a mounted host draws it, and the test presses, types or moves the clock. Two of
 * the tests also open a sheet with a host of its own and follow what passes to the page's host
 * when it closes. Time is faked, so nothing appears, leaves or expires until a test advances it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactNode } from 'react';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { ActionSheetHost, openInfo, openPrompt, runAction, showToast } from '.';
import { afterSheet } from './afterSheet';
import { AppSheet } from './AppSheet';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const metrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 24, bottom: 24, left: 0, right: 0 },
};
const wrapper = ({ children }: { children: ReactNode }) => (
  <SafeAreaProvider initialMetrics={metrics}>{children}</SafeAreaProvider>
);
/**
 * The async form of `act` also lets promises started by `work` go on before the test looks at the
 * screen.
 */
const tell = (work: () => void) => act(async () => work());
const settle = () => act(async () => jest.advanceTimersByTime(1000));

// Spaces around an answer are cut off, and an answer of spaces alone arrives as null, not as an
// empty string.
test.each([
  ['  Круг по карьеру ', 'Круг по карьеру'],
  ['   ', null],
])('a prompt answered with "%s" passes on %p and closes', async (typed, answer) => {
  const onConfirm = jest.fn();
  render(<ActionSheetHost />, { wrapper });
  await tell(() => openPrompt({ title: 'Название', onConfirm }));
  fireEvent.changeText(screen.getByLabelText('Название'), typed);
  await tell(() => fireEvent.press(screen.getByText('Отправить')));
  await settle();
  expect(onConfirm).toHaveBeenCalledWith(answer);
  expect(screen.queryByText('Название')).toBeNull();
});

test('a prompt that needs an answer does not take spaces for one', async () => {
  const onConfirm = jest.fn();
  render(<ActionSheetHost />, { wrapper });
  await tell(() => openPrompt({ title: 'Причина', optional: false, onConfirm }));
  fireEvent.changeText(screen.getByLabelText('Причина'), '   ');
  fireEvent.press(screen.getByText('Отправить'));
  expect(onConfirm).not.toHaveBeenCalled();
});

/**
 * The page's host is there from the first render, while the sheet brings its own on opening.
 * Opened in a second render, the sheet's host registers last and so gets the requests.
 */
const page = (open: boolean) => (
  <>
    <AppSheet visible={open} onClose={() => {}}>
      <Text>Форма</Text>
    </AppSheet>
    <ActionSheetHost />
  </>
);

test('what an open sheet asks for shows in its window, and its last message outlives it', async () => {
  render(page(false), { wrapper });
  screen.rerender(page(true));
  await tell(() => openInfo({ title: 'Как считаются моточасы' }));
  // This second takes the dialog past the host's 150 ms, so closing the sheet drops it instead of
  // handing it down.
  await settle();
  await tell(() => showToast('Запись в книжке'));
  screen.rerender(page(false));
  await settle();
  expect(screen.queryByText('Форма')).toBeNull();
  expect(screen.queryByText('Как считаются моточасы')).toBeNull(); // it went with its window
  expect(screen.getByText('Запись в книжке')).toBeTruthy();
  // The message still stood 1000 ms after the sheet closed; at 3500 ms it has run out.
  await act(async () => jest.advanceTimersByTime(2500));
  expect(screen.queryByText('Запись в книжке')).toBeNull();
});

test('what a closing sheet leaves to do is done below it, and its failure is told', async () => {
  render(page(false), { wrapper });
  screen.rerender(page(true));
  await settle();
  // Stays undefined if the work never runs, so the check for false fails then too.
  let wasCovered: boolean | undefined;
  await tell(() => {
    openInfo({ title: 'Заявка отправлена' });
    afterSheet(async () => {
      wasCovered = screen.queryByText('Форма') !== null;
      throw new Error('no network');
    });
  });
  screen.rerender(page(false));
  // Small steps let React render between timers, which one jump of 1000 ms would not.
  for (let i = 0; i < 10; i++) await act(async () => jest.advanceTimersByTime(100));
  expect(wasCovered).toBe(false);
  expect(screen.getByText('Заявка отправлена')).toBeTruthy();
  expect(screen.getByText(/^Нет связи/)).toBeTruthy();
});

test('the red toast of a failed try goes when the next one begins', async () => {
  render(<ActionSheetHost />, { wrapper });
  await tell(() => void runAction(() => Promise.reject(new Error('no network'))));
  expect(screen.getByText(/^Нет связи/)).toBeTruthy();
  // This promise never settles, so only the start of the new try can have removed the toast.
  await tell(() => void runAction(() => new Promise(() => {})));
  expect(screen.queryByText(/^Нет связи/)).toBeNull();
});
