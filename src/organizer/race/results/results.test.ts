import { overallLines } from './overall';
import { rejectWords } from './rejects';

test('a class is one block, where its first rider stands; riders without a class are one too', () => {
  const classes = [
    [2, 'GOLD'],
    [null, null],
    [1, 'Ветераны'],
    [2, 'GOLD'],
    [null, 'PRO'],
  ] as const;
  const rows = classes.map(([class_id, class_name], registration_id) => ({
    registration_id,
    class_id,
    class_name,
  }));
  expect(overallLines(rows).map((line) => ('row' in line ? line.row.registration_id : line.title))).toEqual([
    ...['Золото', 0, 3],
    ...['Класс', 1, 4],
    ...['Ветераны', 2],
  ]);
});

test('a refused mark says what is known of it, and an unknown reason by its code', () => {
  const mark = { id: 1, passed_at: new Date(2026, 5, 13, 10, 4, 9).toISOString(), code: 'LATE' };
  expect(rejectWords(mark)).toMatchObject({ title: '№— · 10:04:09', sub: 'LATE' });
  const { sub, question } = rejectWords({
    ...mark,
    code: 'NOT_STARTED',
    class_name: 'GOLD',
    marshal_name: 'Тимур',
  });
  expect(sub).toBe('Золото · без старта · Тимур');
  expect(question.body).toMatch(/^10:04:09 · без старта · маршал Тимур\. Отметка/);
});
