/*
 * Checks `speech` against a mocked expo-speech: the order of its calls, and its silence when the
 * engine fails.
 */
import * as Voice from 'expo-speech';

import { speech } from './speech';

jest.mock('expo-speech');
const phone = jest.mocked(Voice);

test('a new phrase cuts off the one before', () => {
  const heard: string[] = [];
  // The dash marks a stop. The mocks write at once, so the order can be checked without waiting.
  phone.stop.mockImplementation(async () => void heard.push('—'));
  phone.speak.mockImplementation((text, options) => void heard.push(`${options?.language}: ${text}`));
  speech.say('Вы на маршруте');
  speech.say('Круг пройден');
  expect(heard).toEqual(['—', 'ru-RU: Вы на маршруте', '—', 'ru-RU: Круг пройден']);
});

test('a voice that fails is silent and disturbs nobody', async () => {
  // Both ways to fail are covered: `stop` rejects later, `speak` throws at once.
  phone.stop.mockRejectedValue(new Error('no engine'));
  phone.speak.mockImplementation(() => {
    throw new Error('no engine');
  });
  speech.say('Вы на маршруте');
  speech.stop();
  await new Promise(process.nextTick); // an unhandled rejection ends the run
});
