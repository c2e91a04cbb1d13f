/*
 * Tests the gauge's geometry by its numbers, then the button and its sheet as rendered, with the
 * router mocked to see where the buttons lead.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { gaugeShape } from './readiness';
import { ReadinessBattery } from './ReadinessBattery';

// The mock has `push` alone, so the routes tested here are ones that `go` pushes.
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

// Counts outside 0 to 5 are clamped. The two tips lie 7.157 to either side of 12, the middle of
// the width.
test.each([
  [-1, 0, 4.843],
  [0, 0, 4.843],
  [5, 5, 19.157],
  [7, 5, 19.157],
])('a count of %s lights %s segments, and the needle lies flat', (n, lit, x) => {
  const { segments, tip, height } = gaugeShape(n, 24);
  expect(segments.filter((segment) => segment.lit)).toHaveLength(lit);
  expect([tip.x, tip.y, height]).toEqual([x, 12, 15.808].map((value) => expect.closeTo(value)));
});

test('without a count nothing is drawn', () => {
  // A field without `n` must not be enough to draw the gauge.
  render(<ReadinessBattery readiness={{ profile: true }} />);
  expect(screen.toJSON()).toBeNull();
});

test.each([
  ['the own sheet', { n: 1, profile: false, vehicle: true }, 'Загрузить: Документы', '/documents'],
  ["another rider's", { n: 0 }, 'Проверить свою готовность', '/passport/me'],
])('%s leads on only where there is something to do', async (_, readiness, button, route) => {
  render(<ReadinessBattery readiness={readiness} />);
  fireEvent.press(screen.getByLabelText(`Готовность к выездам: ${readiness.n} из 5. Подробнее`));
  // True of both cases: the own vehicle is done, and another rider's items have no buttons.
  expect(screen.queryByLabelText('Добавить: Техника')).toBeNull();
  expect(Boolean(screen.queryByLabelText('Заполнить: Профиль'))).toBe('profile' in readiness);
  fireEvent.press(screen.getByLabelText(button));
  // The push may come only after the press has returned, since it goes through `afterSheet`.
  await waitFor(() => expect(router.push).toHaveBeenLastCalledWith(route));
});
