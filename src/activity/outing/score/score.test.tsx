import { render, screen } from '@testing-library/react-native';

import { type RideScore } from '../../records';
import RideScoreCard from './RideScoreCard';
import { overlapNote, techNote } from './score';

jest.mock('@/ui/Icon', () => ({ Icon: () => null }));

const show = (score?: RideScore | null, kmSel: number | null = null) =>
  render(<RideScoreCard score={score} date="2026-05-09" kmSel={kmSel} onKm={() => {}} />);

test.each<[RideScore | null | undefined, string | null]>([
  [undefined, null],
  [{ нет: 'короткий' }, null],
  [null, 'Оценка рассчитывается. Откройте заезд позже.'],
  [{ нет: 'асфальт', асфальтПроц: 0 }, 'Не оценивается: асфальт — 0 % заезда.'],
  [{ нет: 'асфальт' }, 'Не оценивается: асфальт.'],
  [{ нет: 'грейдер' }, 'Не оценивается: ровная дорога.'],
])('a ride with the score %j says %j', (score, note) => {
  show(score);
  if (note) expect(screen.getByText(note)).toBeTruthy();
  else expect(screen.toJSON()).toBeNull();
});

test('the card compares, and shows a dash for a number that is missing', () => {
  const comparison = {
    прошлый: { дата: '2026-04-30T23:30', техничность: 4 },
    другие: { райдеров: 3, техничность: 5, темп: 6 },
  };
  const details = { вДвиженииПроц: 80, безОстановкиМин: 12, остановокВЧас: 2.5 };
  const kms = { поКм: [1, 2].map((km): [number, number] => [km, km * 3]), чащеВсегоСтоялКм: [7] };
  show({ техничность: 6.25, темп: 7, сравнение: comparison, темпДетали: details, ...kms }, 7);
  for (const label of ['Ваш заезд · 09.05', 'Ваш прошлый · 30.04', 'Другие райдеры · 3']) {
    expect(screen.getAllByText(label)).toHaveLength(2);
  }
  for (const text of ['—', '80 %', 'коснитесь километра']) expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getByLabelText('Показать весь трек')).toHaveTextContent('7 км');
  expect(screen.queryByText('старт')).toBeNull();
});

test.each<[Record<string, number>, number[], string]>([
  [{ шпильки: 7, крутизна: 7, набор: 9 }, [4, 9], 'Набор высоты, шпильки. Сложнее всего: 4, 9 км.'],
  [{ броды: 9, крутизна: 6, набор: 5 }, [], 'Крутизна.'],
  [{ набор: 4.9 }, [], 'Сложность низкая.'],
])('the factors %j', (техничность, сложнееВсегоКм, note) => {
  expect(techNote({ части: { техничность }, сложнееВсегоКм })).toBe(note);
});

test('a past ride on another route is named as such', () => {
  const noteAt = (совпадениеПроц?: number) =>
    overlapNote({ сравнение: { прошлый: { дата: '2026-04-30', совпадениеПроц } } });
  expect([69, 70, undefined].map(noteAt)).toEqual(['Маршрут 30.04 совпадает на 69 %.', null, null]);
});
