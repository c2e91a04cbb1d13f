import { type Executor, type ServiceOptions } from './executors';
import { newRequest, type RequestForm, requestPayload, retick, tickedWorks } from './requestForm';

const DUE = [{ id: 5, title: 'Масло' }];
const MECHANIC: Executor = { kind: 'MECH', id: 4, name: 'Олег' };
/** Mechanics and workshops are numbered apart. */
const WORKSHOP: Executor = { kind: 'STO', id: 4, name: 'Колено' };
const WITH_MECHANIC: ServiceOptions = { preferred: { kind: 'mechanic', userId: 4, name: 'Олег' } };

test.each<[string, Partial<RequestForm>, ServiceOptions, object]>([
  [
    'the preferred mechanic, unasked',
    { makePreferred: true },
    WITH_MECHANIC,
    { mechanicUserId: 4, makePreferred: false },
  ],
  [
    'another than the preferred one',
    { executor: WORKSHOP },
    WITH_MECHANIC,
    { providerId: 4, makePreferred: false },
  ],
  [
    'one who takes his place',
    { executor: WORKSHOP, makePreferred: true },
    WITH_MECHANIC,
    { providerId: 4, makePreferred: true },
  ],
  ['the first one ever', { executor: MECHANIC }, {}, { mechanicUserId: 4, makePreferred: true }],
])('a request for the due works goes to %s', (_, chosen, options, address) => {
  expect(requestPayload({ ...newRequest('TO', DUE), ...chosen }, options)).toStrictEqual({
    body: { reason: 'TO', workIds: [5], comment: '', partsMode: null, plannedAt: null, ...address },
  });
});

test('a repair needs a work or a comment, and somebody to do it', () => {
  const repair = newRequest('REPAIR', DUE);
  expect(requestPayload({ ...repair, comment: '  ' }, {})).toEqual({
    errors: { works: 'Отметьте работы или напишите комментарий', executor: 'Выберите, кому отправить' },
  });
  expect(requestPayload({ ...repair, comment: ' стучит ' }, WITH_MECHANIC)).toMatchObject({
    body: { workIds: [], comment: ' стучит ' },
  });
});

test('what the owner has ticked and unticked stands in a request that was not sent, and new due works join it', () => {
  const unticked = retick({}, [5, 6], [6]);
  const ticks = retick(unticked, [6], [6, 9]);
  expect(tickedWorks([5, 6], ticks)).toEqual([6, 9]);
  expect(tickedWorks([5, 7, 9], ticks)).toEqual([7, 9]);
  expect(tickedWorks([5, 6], retick(ticks, [6, 9], [6, 9, 5]))).toEqual([6, 9, 5]);
});
