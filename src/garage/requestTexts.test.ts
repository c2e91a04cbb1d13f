import { dateTimeRu, eventLine, eventTime, executorStatus, ownerStatus } from './requestTexts';

const mechanic = { kind: 'mechanic', name: 'Олег Сорокин' };
const AT_WORKSHOP = 'ok: Работы выполнены, техника готова к выдаче';

test.each([
  [{ status: 'ACCEPTED' }, 'warn: Исполнитель принял заявку', 'warn: Вы приняли заявку'],
  [
    { status: 'ACCEPTED', plannedAt: '2026-03-05T23:30:00Z' },
    'warn: Исполнитель принял заявку, дата приёма техники — 5 марта',
    'warn: Вы приняли заявку, дата приёма техники — 5 марта',
  ],
  [
    { status: 'READY', executor: mechanic },
    'ok: Работы выполнены, ожидают вашей приёмки',
    'ok: Работы выполнены, ожидается приёмка заказчиком',
  ],
  [{ status: 'READY' }, AT_WORKSHOP, AT_WORKSHOP],
  [{ status: 'DECLINED' }, 'warn: Исполнитель отказался от заявки', 'muted: Вы отказались от заявки'],
  [{ status: 'constructor' }, 'muted: constructor', 'muted: constructor'],
])('each side reads %j in its own words', (request, ...said) => {
  const lines = [ownerStatus(request), executorStatus(request)];
  expect(lines.map(({ tone, text }) => `${tone}: ${text}`)).toEqual(said);
});

test.each([
  [{ status: 'NEW' }, {}, 'Заявка отправлена. Исполнитель: исполнитель.'],
  [{ status: 'ACCEPTED' }, { priceEstimate: 0 }, 'Заявка принята исполнителем.'],
  [
    { status: 'ACCEPTED' },
    { plannedAt: '2026-03-05', priceEstimate: 1500.5 },
    'Заявка принята исполнителем: дата приёма техники — 5 марта, предварительная стоимость — 1\u00a0500,5\u00a0₽.',
  ],
  [{ status: 'DECLINED', note: 'В отпуске' }, {}, 'Исполнитель отказался от заявки. Причина: «В отпуске».'],
  [{ status: 'READY' }, { executor: mechanic }, 'Работы выполнены, ожидается приёмка заказчиком.'],
  [{ status: 'DONE' }, { viaCrm: true }, 'Техника выдана, заказ-наряд закрыт сервисом.'],
  [{ status: 'CANCELLED', by: 'owner' }, {}, 'Заявка отменена заказчиком.'],
  [{ status: 'CANCELLED' }, {}, 'Заявка отменена.'],
  [{ status: 'PAUSED' }, {}, 'PAUSED'],
])('the step %j of %j is told', (event, request, line) => {
  expect(eventLine(event, request)).toBe(line);
});

test('a step is dated by the phone’s clock', () => {
  const at = new Date(2026, 2, 5, 9, 5).toISOString();
  expect([eventTime(at), dateTimeRu(at), eventTime('—')]).toEqual(['5 марта, 09:05', '5 мар, 09:05', '']);
});
