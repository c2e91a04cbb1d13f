/*
 * Checks event cards by the text a rider can read on them, joined in the order of the screen.
 * `EventCard` is run through a table of facts and expected lines, and `CompactCard` through the
 * days of one race. The fixtures are shared by several rows, which spread them and override single
 * fields.
 */
import { render, screen } from '@testing-library/react-native';

import { eventOccurrences } from '../dates';
import { type EventBrief } from '../records/event';
import { type CardFacts } from '../status';
import { CompactCard } from './CompactCard';
import { EventCard } from './EventCard';

const event = (fields: Partial<EventBrief>): EventBrief => ({
  id: '1',
  title: 'Брод',
  startDate: '2025-06-05T05:00:00Z',
  ...fields,
});
/**
 * The classes are given out of order on purpose: the card has to show NOVICE, then PRO, then the
 * event's own class. The qualification is set at local noon, so its day is the 4th in whatever
 * zone the tests run. There are more entered than slots, and 52/40 is expected as it is.
 */
const race = event({
  type: 'RACE',
  priceNow: 500,
  priceFrom: true,
  isPrivate: true,
  totalSlots: 40,
  registeredCount: 52,
  classes: ['Ветераны', 'PRO', 'NOVICE'].map((name) => ({ id: name, name })),
  hasQualification: true,
  qualificationDate: new Date(2025, 5, 4, 12).toISOString(),
  qualificationTimeFrom: '14:00',
});
const ride = event({ type: 'FRIENDLY', isPrivate: true, registeredCount: 3 });
/**
 * Four services, of which the card shows the first three. A count of 0 adds nothing to the label,
 * while 2 adds "×2".
 */
const includedServices = ['Гид', 'Ночёвки', 'Баня', 'Обед'].map((label, i) => ({
  label,
  count: i === 1 ? 2 : 0,
}));
const unpaid = { id: '1', paymentAmount: 700, paidAmount: 300 }; // with extras, and a part paid

/** All that can be read, without the icons' glyphs. */
const shown = () =>
  screen
    .getAllByText(/[\dА-я]/)
    .map(({ children }) => children.join(''))
    .join(' | ');

// With `unpaid`, 700 less 300 leaves 400 ₽, and the event's own price of 500 does not appear.
// Marked PAID, the same registration shows the whole 700 ₽. An event entered elsewhere must not be
// called free just because it has no price.
test.each<[CardFacts, string]>([
  [
    { event: race, reg: unpaid, role: 'participant' },
    'Гонка | Новичок | Профи | Ветераны | Участник | Брод | 5 июня | Квалификация · 4 июня · 14:00 | 400 ₽ | 52/40 | Оплатить',
  ],
  [
    { event: { ...race, classes: null, hasQualification: false }, reg: unpaid, role: 'organizer' },
    'Гонка | Организатор | Брод | 5 июня | 52/40 | Ваше событие',
  ],
  [
    { event: event({ type: 'TOUR', priceNow: 500 }), reg: { ...unpaid, paymentStatus: 'PAID' } },
    'Эндуро тур | Брод | 5 июня | 700 ₽ | Зарегистрирован',
  ],
  [
    { event: { ...race, classes: null }, role: 'organizer', archived: true },
    'Гонка | Брод | 5 июня | 52/40 | Завершено',
  ],
  [{ event: ride }, 'Выезд | приватный | Брод | 5 июня | Бесплатно · 3 участника | Вы приглашены'],
  [
    { event: event({ type: 'TOUR', durationDays: 3, includedServices }) },
    'Эндуро тур · 3 дня | Брод | 5–7 июня | Гид | Ночёвки ×2 | Баня | Бесплатно | Регистрация',
  ],
  [
    { event: event({ type: 'SWAP', title: '', externalRegUrl: 'https://club.example' }), role: 'guest' },
    'Событие | Без названия | 5 июня | Регистрация',
  ],
  [
    { event: event({ type: 'RACE', externalRegUrl: 'https://club.example' }) },
    'Гонка | Брод | 5 июня | Запись у организатора | Регистрация',
  ],
])('card %# reads as it should', (facts, text) => {
  render(<EventCard {...facts} />);
  expect(shown()).toBe(text);
});

test('of a race’s days only the main one carries the status and the price', () => {
  // `screen` stands for the latest render, so each pass reads its own card and not the one before.
  const lines = eventOccurrences(race).map((occ) => {
    render(<CompactCard event={race} occ={occ} reg={unpaid} />);
    return shown();
  });
  expect(lines).toEqual([
    '4 | ИЮН | Квалификация | Брод',
    '5 | ИЮН | Основной гоночный день | Брод | Оплатить | 400 ₽',
  ]);
});
