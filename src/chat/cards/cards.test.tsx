/*
 * These tests pin the exact Russian texts, request bodies and routes that the chat's cards
 * produce. The poll and proposal parts call pure functions: a typed form goes through its check
 * and then becomes the body to send, and a card from the server becomes rows and sentences. Only
 * the service request is rendered, and its buttons are judged by the path they hand to the mocked
 * router.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { type ChatPoll, type ChatServiceCard } from '../cardRecords';
import { choiceAfter, optionRows, pollFooter, type PollForm, pollOf, votersText, whyNoPoll } from './poll';
import { answersText, creationPath, proposalOf, whyNoProposal } from './proposal';
import { ServiceCard } from './ServiceCard';

jest.mock('expo-router', () => ({ router: { navigate: jest.fn() } }));

/**
 * Built from local parts, with months counted from 0, so 5 is June. The expected clock times
 * therefore hold in whatever time zone the tests run.
 */
const SATURDAY_AT = (hour: number) => new Date(2026, 5, 13, hour).toISOString();

describe('a poll', () => {
  const form: PollForm = {
    question: ' Куда? ',
    options: ['Да', 'Нет'],
    multi: false,
    hasDeadline: false,
    day: '',
    time: '',
  };
  // A card as the server would send it, with three voters unless `fields` says otherwise. Option
  // texts come from a string of three letters, so `counts` may have at most three entries.
  const poll = (counts: number[], chosen: number[], fields?: Partial<ChatPoll>): ChatPoll => ({
    question: 'Куда?',
    voters: 3,
    options: counts.map((count, idx) => ({ idx, text: 'АБВ'[idx]!, count, mine: chosen.includes(idx) })),
    ...fields,
  });

  // Each row changes a form that would otherwise pass. "Да", " да" and "" come down to one option
  // after trimming and lowering the case, while "Да", "да", "Нет" still hold two and are accepted.
  test.each([
    [{ question: '  ', options: [] }, 'Напишите вопрос'],
    [{ options: ['Да', ' да', ''] }, 'Нужно хотя бы два разных варианта'],
    [{ hasDeadline: true }, 'Выберите дату окончания или выключите срок'],
    [{ options: ['Да', 'да', 'Нет'] }, null],
  ])('with %j is refused by "%s"', (fields, text) => {
    expect(whyNoPoll({ ...form, ...fields })).toBe(text);
  });

  test('is sent without its empty fields, and with a deadline only while that is switched on', () => {
    const typed = { ...form, options: ['', ' Да', ' ', 'Нет'], day: '2026-06-13' };
    // The strict comparison would also fail on a `closesAt` key that is present but undefined.
    expect(pollOf(typed)).toStrictEqual({ question: 'Куда?', options: ['Да', 'Нет'], multi: false });
    // No time was typed, so the deadline falls back to 20:00.
    expect(pollOf({ ...typed, hasDeadline: true }).closesAt).toBe(SATURDAY_AT(20));
  });

  // With one answer allowed, a tap replaces the choice or, on the chosen option, empties it. With
  // several, the tapped option is taken out or added at the end, which is why 1 comes after 2.
  test.each([
    [false, [0], 0, []],
    [false, [0], 1, [1]],
    [true, [0, 2], 1, [0, 2, 1]],
    [true, [0, 2], 0, [2]],
  ])('(several answers: %s) with %j chosen, a tap on %i votes for %j', (multi, chosen, tapped, choice) => {
    expect(choiceAfter(poll([1, 1, 1], chosen, { multi }), tapped)).toEqual(choice);
  });

  // Three voters and counts of 3 and 2 give 100 and 67 percent, since shares are of people. A tie
  // has two leaders, and a closed poll without votes has none and must not divide by zero.
  test.each([
    [poll([3, 2, 0], []), [null, null, null], []],
    [poll([3, 2, 0], [1]), [100, 67, 0], [0]],
    [poll([1, 1, 0], [], { closed: true, voters: 2 }), [50, 50, 0], [0, 1]],
    [poll([0, 0], [], { closed: true, voters: 0 }), [0, 0], []],
  ])('shows its figures after the own vote or its end (%#)', (card, shares, leaders) => {
    const rows = optionRows(card);
    expect(rows.map(({ pct }) => pct)).toEqual(shares);
    expect(rows.filter(({ lead }) => lead).map(({ idx }) => idx)).toEqual(leaders);
  });

  test('names its deadline while it is open, and its voters when asked', () => {
    const open = poll([0], [], { voters: 0, closesAt: SATURDAY_AT(20) });
    const closed = { ...open, closed: true, voters: 2 };
    // The pattern leaves open what the locale puts between the date and the time.
    expect(pollFooter(open)).toMatch(/^Голосов пока нет · до сб, 13 июня.* 20:00$/);
    expect(pollFooter(closed)).toBe('2 голоса');
    // The second option comes without `users`, which must read as no votes rather than fail.
    const options = [{ text: 'А', users: [{ name: 'Ия' }, { name: 'Лев' }] }, { text: 'Б' }];
    expect(votersText(closed, { options })).toBe(
      'Куда?\nПроголосовали: 2 · голосование закрыто\n\nА: 2 голоса (100%)\nИя, Лев\n\nБ: 0 голосов (0%)\nГолосов нет',
    );
  });
});

describe('a ride proposal', () => {
  const ride = { title: 'Броды & горки', startsAt: SATURDAY_AT(10) };

  test('needs a title, then a day, and leaves blank fields out', () => {
    const form = { title: ' ', day: '', time: '', place: ' ', note: ' ' };
    expect(whyNoProposal(form)).toBe('Укажите название');
    expect(whyNoProposal({ ...form, title: 'Круг' })).toBe('Выберите дату');
    // The blank time becomes 10:00, the hour of `ride`, and blank place and note must leave no
    // keys behind.
    expect(proposalOf({ ...form, title: ride.title, day: '2026-06-13' })).toStrictEqual(ride);
  });

  // A linked ride shows its count even at zero. An unlinked one needs at least one GOING or MAYBE
  // before any figures appear.
  test.each([
    [{}, 'Ответов нет'],
    [{ linked: true }, 'Участвуют 0'],
    [{ counts: { GOING: 0, MAYBE: 2 } }, 'Участвуют 0 · Возможно 2'],
  ])('with %j reads "%s"', (fields, text) => {
    expect(answersText({ ...ride, ...fields })).toBe(text);
  });

  test('fills the form of a friendly ride', () => {
    const path = creationPath(5, 7, { ...ride, place: 'Мост', note: 'Со светом' });
    // Parsing the path undoes its encoding, so the "&" in the title comes back whole only if it
    // was escaped. The base address is there because `URL` does not take a bare path.
    expect(Object.fromEntries(new URL(path, 'http://app').searchParams)).toEqual({
      fromChat: '5',
      fromMsg: '7',
      title: ride.title,
      date: '2026-06-13',
      time: '10:00',
      note: 'Место: Мост\nСо светом',
    });
  });
});

describe('the card of a service request', () => {
  // By default this is a new request seen by someone who is not its owner; each case overrides
  // just what it is about.
  function show(fields: Partial<ChatServiceCard>) {
    const service = { requestId: 9, status: 'NEW', moto: 'KTM 300', ...fields };
    render(<ServiceCard m={{ id: 1, seq: 1, userId: 1, createdAt: '', service }} />);
  }

  test.each([
    [{}, 'Принять заявку', '?act=accept'],
    [{}, 'Не могу взять заявку', '?act=decline'],
    [{ owner: true }, 'Открыть заявку', ''],
    [{ status: 'READY' }, 'Открыть заявку', ''],
    [{ status: 'READY', owner: true }, 'Принять работы', '?confirm=1'],
  ])('with %j offers "%s"', (fields, button, query) => {
    show(fields);
    fireEvent.press(screen.getByLabelText(button));
    // Only the latest call counts, so presses in earlier cases do not matter.
    expect(router.navigate).toHaveBeenLastCalledWith(`/service/requests/9${query}`);
  });

  // Seven works go in: the sixth is still listed and the seventh is only counted. An estimate of 0
  // must show no price at all. `getByText` throws when it finds nothing, so it needs no `expect`.
  test('lists six works, and nothing of a vehicle that has gone', () => {
    show({ works: [...'АБВГДЕЖ'], priceEstimate: 0, plannedAt: '2026-06-13' });
    for (const text of ['6. Е', 'Ещё работ: 1', 'Дата приёма техники: 13 июня 2026']) screen.getByText(text);
    expect(screen.queryByText(/7\. Ж|стоимость/)).toBeNull();
    // The second render takes over `screen`, so the queries below no longer see the first card.
    show({ gone: true });
    screen.getByText('Техника удалена из гаража');
    expect(screen.queryByText(/KTM|Принять/)).toBeNull();
  });
});
