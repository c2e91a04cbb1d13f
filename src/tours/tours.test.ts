import { type EventRecord } from '@/events/records/event';
import { type Registration } from '@/events/records/registration';
import { type TourProgramDay } from '@/events/records/tour';

import { countLine, listedRiders, onAirText, outingOf, pillOf } from './friendly/outing';
import { meetingOf } from './page/meeting';
import { dayLines, keyFacts, todayCells } from './tour/days';
import { offerOf } from './tour/offer';
import { breakdownOf, statusChip, stepsOf } from './tour/progress';
import { sectionsOf, tourOf } from './tour/tour';
import { teamRole, trainingPhase } from './training/training';

// It begins on 5 July at midnight, five hours ahead of UTC.
const event = (fields: Partial<EventRecord> = {}): EventRecord => ({
  id: '1',
  startDate: '2026-07-04T19:00:00Z',
  timezone: 'Asia/Yekaterinburg',
  durationDays: 3,
  ...fields,
});
const facts = (fields?: Partial<EventRecord>, myReg: Registration | null = null) => ({
  event: event(fields),
  myReg,
  myRole: null,
  canEdit: false,
});
const plain = (texts: string[]) => texts.map((text) => text.replace(/\s/g, ' '));

describe('a tour', () => {
  const PROGRAMME = { dailyProgram: [{ title: 'Заезд', start: '14:00', km: '25' }] };

  test.each([
    ['2026-07-01T10:00:00Z', null, 'booking', ['5 июля, воскресенье', 'Сбор в 14:00 · до начала 4 дня']],
    [
      '2026-07-04T18:59:00Z',
      'PENDING',
      'status',
      ['Тур начинается завтра', '5 июля – 7 июля · сбор в 14:00'],
    ],
    ['2026-07-04T18:59:00Z', 'REJECTED', 'booking', ['5 июля, воскресенье', 'Сбор в 14:00 · начало завтра']],
    ['2026-07-04T20:30:00Z', null, 'rideDay', ['День 1 из 3 · Заезд', 'Воскресенье, старт в 14:00']],
    ['2026-07-07T18:00:00Z', null, 'rideDay', ['День 3 из 3', 'Вторник']],
    [
      '2026-07-07T19:00:00Z',
      'ADMITTED',
      'import',
      ['Тур завершён', '5 июля – 7 июля · Благодарим за участие'],
    ],
  ])('seen at %s with a booking that is %s leads with "%s"', (now, status, section, lines) => {
    const known = facts(PROGRAMME, status ? { id: 'r', status } : null);
    const tour = tourOf(known, Date.parse(now));
    expect([sectionsOf(tour)[2], dayLines(known.event, tour)]).toEqual([section, lines]);
  });

  test('that is closed on one of its days is laid out as finished, and still tells its day', () => {
    const known = facts({
      ...PROGRAMME,
      status: 'FINISHED',
      viewer: { rooming: [{ room: 'Номер 12', nights: [0] }] },
    });
    const tour = tourOf(known, Date.parse('2026-07-05T10:00:00Z'));
    expect(sectionsOf(tour)).toContain('import');
    expect(todayCells(known.event, tour).map(({ value }) => value)).toEqual(['14:00', '25 км', '№ 12']);
  });

  test.each([
    [{}, ['5–7 ИЮЛ', '2026 · вс – вт', '3 дня', '2 ночи', 'Бесплатно', 'за участника']],
    [
      { startDate: '2026-05-30T06:00:00Z', skillLevel: 'ALL' },
      ['30 МАЯ – 1 ИЮН', '2026 · сб – пн', '3 дня', '2 ночи', 'Любой', 'уровень'],
    ],
    [
      { durationDays: 1, priceNow: 900, dailyProgram: [{ kind: 'race' }, { kind: 'ride' }] },
      ['5 ИЮЛ', '2026 · вс', '1 день', '1 день катания', '900 ₽', 'за участника'],
    ],
  ])('%j has its three facts', (fields, texts) => {
    const known = facts(fields);
    expect(keyFacts(known.event, tourOf(known)).flatMap(({ value, label }) => [value, label])).toEqual(texts);
  });

  test('whose days say nothing has no programme', () => {
    const days = (...dailyProgram: TourProgramDay[]) => tourOf(facts({ dailyProgram })).programme.length;
    expect([days({ title: '' }, { title: ' ', km: '' }), days({ title: '' }, { km: '20' })]).toEqual([0, 2]);
  });

  test('neither counts nor sends an extra that was hidden after it was ticked', () => {
    const extraServices = [
      { id: 'rent', label: 'Аренда', price: 500, hidden: true },
      { id: 'room', label: 'Номер', price: 70, cap: 3 },
    ];
    const offer = offerOf(facts({ priceNow: 1000, extraServices, extraTaken: { room: 4 } }), [
      'rent',
      'room',
    ]);
    expect(offer).toMatchObject({ total: 1070, chosenIds: ['room'], extras: [{ left: 0 }] });
  });

  test.each([
    [{}, null, { waitlistOffered: true }],
    [
      { registrationClosedReason: 'Мест нет' },
      null,
      { waitlistOffered: false, closure: 'Все места забронированы' },
    ],
    [{ totalSlots: 999 }, null, { waitlistOffered: false, seats: null, closure: 'Приём заявок закрыт' }],
    [{}, { id: 'r', status: 'REJECTED' }, { waitlistOffered: false, closed: false }],
  ])('that is full, with %j and the booking %j, offers %j', (fields, booking, offer) => {
    const full = {
      totalSlots: 2,
      registeredCount: 2,
      registrationAvailable: false,
      registrationClosedReason: 'Все места заняты',
    };
    expect(offerOf(facts({ ...full, ...fields }, booking), [])).toMatchObject(offer);
  });

  test.each([
    [{ status: 'PENDING' }, 'На рассмотрении', 'Оплата'],
    [{ paidAmount: 300 }, 'Подтверждено · ожидает оплаты', 'Оплачено 300 ₽ из 900 ₽'],
    [{ paymentDocStatus: 'PENDING' }, 'Чек на проверке', 'Чек на проверке у организатора'],
    [{ paymentStatus: 'PAID', paidAmount: 1 }, 'Оплачено', 'Оплачено 900 ₽'],
    [{ paymentAmount: 0 }, 'Подтверждено', 'Размещение'],
  ])('shows the booking %j as "%s"', (fields, chip, third) => {
    const booking = {
      id: 'r',
      status: 'ADMITTED',
      paymentAmount: 900,
      createdAt: '2026-06-01T20:00:00Z',
      ...fields,
    };
    const steps = stepsOf(event(), booking, tourOf(facts()));
    expect([statusChip(booking).label, steps[0]!.sub, steps[2]!.title]).toEqual([chip, '2 июня', third]);
  });

  test.each([
    [[], 'Не загружено: страховка, лицензия'],
    [['REJECTED'], 'Не загружено: лицензия · Отклонено: страховка'],
    [['REJECTED', 'APPROVED'], 'Отклонено: страховка'],
    [['PENDING', 'APPROVED'], 'Принято 1 из 2'],
  ])('with documents that are %j says "%s"', (statuses, sub) => {
    const kinds = ['INSURANCE', 'LICENSE'];
    const docs = statuses.map((status, i) => ({ status, document: { type: kinds[i]! } }));
    const steps = stepsOf(event({ requiredDocs: kinds }), { id: 'r', docs }, tourOf(facts()));
    expect(steps.at(-2)!.sub).toBe(sub);
  });

  test('lists the sums as the server has them', () => {
    const sums = breakdownOf({
      id: 'r',
      tourFee: 1000,
      paymentAmount: 900,
      paidAmount: 400,
      personalDiscount: { kind: 'PCT', value: 10 },
      personalDiscountRub: 100,
    });
    expect(plain(sums.map(({ label, value }) => `${label} ${value}`))).toEqual([
      ...['Стоимость тура 1 000 ₽', 'Скидка участнику (10 %) −100 ₽'],
      ...['Итого 900 ₽', 'Оплачено 400 ₽', 'К оплате 500 ₽'],
    ]);
  });
});

test('a start at midnight is no time to meet, unless the organiser has said so', () => {
  expect([event(), event({ meetingTime: '00:00' })].map((one) => meetingOf(one).line)).toEqual([
    'Сбор 5 июля',
    'Сбор 5 июля в 00:00',
  ]);
});

test('a training goes by the days of its own zone, and its first organiser is the trainer', () => {
  const moments = ['2026-07-04T18:59:00Z', '2026-07-04T19:00:00Z', '2026-07-05T19:00:00Z'];
  expect(moments.map((now) => trainingPhase(event(), Date.parse(now)))).toEqual(['ahead', 'today', 'past']);
  const team = [{ role: 'org' }, { role: 'org', tech: true }, { role: 'judge' }];
  expect(team.map((member, i) => teamRole({ userId: i, ...member }, i))).toEqual([
    ...['Тренер', 'Организатор · техническая помощь', 'Команда тренировки'],
  ]);
});

describe('a friendly ride', () => {
  test.each([
    [{ isPrivate: true }, null, { lockedOut: true, mayInvite: false }],
    [{ isPrivate: true, viewer: { clubMember: true } }, null, { lockedOut: false, mayInvite: false }],
    [{ isPrivate: true }, 'PENDING' as const, { lockedOut: false, mayInvite: true, canRecord: true }],
    [{ endDate: null }, 'GOING' as const, { phase: 'over', mayInvite: false }],
  ])('%j with the answer %s stands as %j on its last day', (fields, myRsvp, outing) => {
    const known = { event: event({ endDate: '2026-07-08T12:00:00Z', ...fields }), myRole: null, myRsvp };
    expect(outingOf(known, Date.parse('2026-07-07T12:00:00Z'))).toMatchObject(outing);
  });

  test('lasts until the midnight of its own zone, wherever the phone is', () => {
    const ride = { event: event({ durationDays: 1 }), myRole: null, myRsvp: 'GOING' as const };
    const moments = ['2026-07-04T19:00:00Z', '2026-07-05T18:59:00Z', '2026-07-05T19:00:00Z'];
    expect(moments.map((now) => outingOf(ride, Date.parse(now)).phase)).toEqual(['open', 'open', 'over']);
  });

  test('lists the answers before it, and afterwards those who were there or may have been', () => {
    const participants = [
      { userId: 1, status: 'GOING', isHost: true },
      { userId: 2, status: 'DECLINED', rodeKm: 12.5 },
      { userId: 3, status: 'MAYBE' },
      { userId: 4, status: 'GOING', attended: false },
      { userId: 5, status: 'GOING' },
    ];
    const ride = event({
      participants,
      tourTeam: [{ userId: 1 }],
      participantCounts: { going: 3, maybe: 1 },
    });
    const list = (over: boolean) => [
      countLine(ride, over),
      ...listedRiders(ride, over).map((one) => pillOf(one, over).label),
    ];
    expect(list(false)).toEqual([
      'Участвуют 2 · Возможно 1',
      'участвует',
      'участвует',
      'возможно',
      'не участвует',
    ]);
    expect(list(true)).toEqual(['Ездили: 3', 'не ездил', 'ездил · 12,5 км', 'не отметился']);
  });

  test.each([
    [['Олег Сорокин', 'Ян', ''], 'В эфире: Олег, Ян'],
    [['Олег', 'Ян', 'Вера', 'Пётр'], 'В эфире: Олег, Ян +2'],
  ])('with %j on air says "%s"', (names, text) =>
    expect(onAirText(names.map((name, userId) => ({ userId, name })))).toBe(text),
  );
});
