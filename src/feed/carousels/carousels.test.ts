/*
 * Checks the card texts and the choice of service cards, with the network, push and notification
 * permission mocked. Time is either passed in as an argument or moved with fake timers, which the
 * cleanup after each test turns back into real ones.
 */
import { api } from '@/core/api/client';
import { notices } from '@/platform/notices/notices';

import { takeFeedDirty } from '../state';
import { countdown, fmtNum, forecastPoints } from './cardTexts';
import { answerServiceCard, CARD_DEFS, invalidateServiceCards, resolveServiceCards } from './serviceCards';

jest.mock('@/core/api/client', () => ({ api: { post: jest.fn() } }));
// Both clients are one mocked object, so a rejection set on api.post also fails what is sent
// through write.
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));
jest.mock('@/core/push', () => ({ requestPushAfterOptIn: jest.fn() }));
jest.mock('@/platform/notices/notices', () => ({ notices: { permission: jest.fn() } }));

const HOUR_MS = 3_600_000;
const prompts = { marketingPromptEnabled: true };

// The remembered keys live in the module and would leak from one test into the next.
beforeEach(invalidateServiceCards);
afterEach(() => jest.useRealTimers());

test('counts are short, and the days to an event are those of its place', () => {
  // 1050 / 100 is 10.5, which rounds to 11 and gives 1,1.
  expect([null, 999, 1000, 1050, 12_345, 999_950].map(fmtNum).join(' ')).toBe('0 999 1К 1,1К 12,3К 1000К');
  const ride = { id: '1', city: 'Челябинская область', startDate: '2026-06-20T15:00:00Z' }; // at 20:00
  // At UTC+5, 19:00Z on June 19 is midnight of the 20th, while 18:59Z is still the 19th.
  const moments = ['06-20T16:00', '06-19T19:00', '06-19T18:59', '06-17T08:00', '06-16T08:00'];
  const told = moments.map((at) => Object.values(countdown(ride, Date.parse(`2026-${at}Z`))));
  expect(told).toEqual([
    ['СЕГОДНЯ', true],
    ['СЕГОДНЯ', true],
    ['ЗАВТРА', true],
    ['ЧЕРЕЗ 3 ДН', true],
    ['ЧЕРЕЗ 4 ДН', false],
  ]);
});

test('the first eight events with a place get the forecast of the day on their card: that of their own zone', () => {
  // 23:30 and 00:00 there.
  const items = Array.from({ length: 10 }, (_, i) => ({
    id: String(i),
    lat: i && 55,
    lng: 60,
    city: 'Челябинская область',
    startDate: i % 2 ? '2026-06-19T19:00:00Z' : '2026-06-20T18:30:00Z',
  }));
  const points = forecastPoints({ key: 'k', kind: 'EVENTS', items });
  // Item 0 has latitude 0 and drops out. Of the nine left, the limit cuts off item 9.
  expect(points.map(({ key }) => key).join('')).toBe('12345678');
  expect(new Set(points.map(({ date }) => date))).toEqual(new Set(['2026-06-20']));
  expect(forecastPoints({ key: 'k', kind: 'OTHER', items })).toEqual([]);
});

test.each([
  [{ prompts, marketingConsent: null }, 'askable', ['marketing', 'garage']],
  [{ prompts, marketingConsent: false, moto: {} }, 'refused', ['notif']],
  [{ prompts, moto: {} }, 'granted', []],
  [{ prompts: {}, marketingConsent: null }, null, ['garage']],
] as const)('with %j and the permission %s, the feed asks %j', async (facts, permission, keys) => {
  // A null permission in the table makes the lookup fail, and then notifications are not asked
  // for.
  jest.mocked(notices.permission).mockImplementation(async () => permission ?? Promise.reject(new Error()));
  expect(await resolveServiceCards(facts)).toEqual(keys);
});

test('«Позже» holds for fourteen days; a refusal that did not arrive is asked for again', async () => {
  jest.useFakeTimers();
  jest.mocked(api.post).mockRejectedValue(new Error());
  const facts = { prompts, marketingConsent: null };
  await resolveServiceCards(facts);
  await answerServiceCard(CARD_DEFS.garage, false);
  await answerServiceCard(CARD_DEFS.marketing, false);
  expect(takeFeedDirty()).toBe(true);
  expect(await resolveServiceCards(facts)).toEqual(['marketing']);
  // The clock now equals the stored end exactly, and a snooze holds only while the time is below
  // it.
  jest.advanceTimersByTime(14 * 24 * HOUR_MS);
  // Passing time does not alter the facts, so without this the remembered keys would come back.
  invalidateServiceCards();
  expect(await resolveServiceCards(facts)).toEqual(['marketing', 'garage']);
});
