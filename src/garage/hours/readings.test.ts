import { hoursFields, readingsToSend, type TypedReadings } from './readings';

const COUNTERS = [
  { id: 1, name: 'Мотор', hours: 10.126 },
  { id: 2, name: 'Рама', hours: 20 },
];
const [EARLIER, NOW] = [1, 2];
const typed = (text: string, over: number, opening: number): TypedReadings => ({
  2: { text, over, opening },
});

test.each<[string, TypedReadings, object[]]>([
  ['a counter that was changed goes alone', typed('25,5', 20, NOW), [{ counterId: '2', hours: 25.5 }]],
  ['an unsent reading is sent later', typed('25,5', 20, EARLIER), [{ counterId: '2', hours: 25.5 }]],
  [
    'rides since then win over it',
    typed('25,5', 18, EARLIER),
    [
      { counterId: '1', hours: 10.13 },
      { counterId: '2', hours: 20 },
    ],
  ],
  ['a late refresh leaves what is being typed', typed('25', 18, NOW), [{ counterId: '2', hours: 25 }]],
  ['an emptied field is zero', typed('', 20, NOW), [{ counterId: '2', hours: 0 }]],
  [
    'all are renewed when none was changed',
    typed('20', 20, NOW),
    [
      { counterId: '1', hours: 10.13 },
      { counterId: '2', hours: 20 },
    ],
  ],
])('%s', (_, readings, sent) => {
  expect(readingsToSend(hoursFields(COUNTERS, readings, NOW))).toEqual(sent);
});
