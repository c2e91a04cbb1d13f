import { C } from '@/ui/theme';

import { dueInfo, dueState, isDueSoon } from './due';
import { type MaintenanceReminder } from './records';

const NOW = new Date('2026-03-05T09:00:00Z');
const work = (due: Partial<MaintenanceReminder>): MaintenanceReminder => ({ id: 1, title: 'Масло', ...due });

test.each([
  [{ dueInHours: -3.46 }, 'просрочено на 3,5 моточаса', 0, -3.46],
  [{ dueInHours: -0.05 }, 'просрочено на 0,1 моточаса', 0, -0.05],
  [{ dueInHours: -0.04 }, 'срок наступил', 0, -0.04],
  [{ dueInHours: 0 }, 'срок наступил', 0, 0],
  [{ dueInHours: 5 }, 'осталось 5,0 моточаса', 1, 5],
  [{ dueInHours: 5.01 }, 'через 5,0 моточаса', 2, 5.01],
  [{ dueInHours: 40, dueDate: '2026-03-04' }, 'через 40,0 моточаса', 2, 40],
  [{ dueInHours: null, dueDate: '2026-03-05' }, 'срок прошёл', 0, 0],
  [{ dueDate: '2026-03-06' }, 'до 6 мар.', 1, 1],
  [{ dueDate: '2026-03-19' }, 'до 19 мар.', 1, 14],
  [{ dueDate: '2026-03-20' }, 'до 20 мар.', 2, 15],
  [{ dueDate: '2027-03-05' }, 'до 5 мар. 2027 г.', 2, 365],
])('a work with %j says "%s"', (due, txt, rank, key) => {
  expect(dueInfo(work(due), NOW)).toEqual({ txt, rank, key, color: [C.acc, C.gold, C.mu][rank] });
});

test('works are ordered by urgency, and those without a due are left out', () => {
  const dues = [{ dueInHours: 30 }, { dueInHours: -2 }, { dueInHours: 4 }, {}, { dueInHours: -10 }];
  const reminders = [...dues, { dueDate: '2026-03-07' }].map((due, id) => work({ id, ...due }));
  expect(dueState({ reminders }, NOW)).toMatchObject({
    overdue: [{ id: 4 }, { id: 1 }],
    soon: [{ id: 5 }, { id: 2 }],
    next: { r: { id: 4 }, d: { key: -10 } },
  });
  expect(reminders.slice(0, 5).filter(isDueSoon)).toMatchObject([{ id: 1 }, { id: 2 }, { id: 4 }]);
});

test.each([
  [[work({}), work({ dueDate: 'скоро' })], true],
  [undefined, false],
  [{ reminders: [] } as never, false],
])('nothing is due of %j', (reminders, hasPlan) => {
  expect(dueState({ reminders })).toEqual({ overdue: [], soon: [], next: null, hasPlan });
});
