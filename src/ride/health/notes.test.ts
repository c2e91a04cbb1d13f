/*
 * Checks healthNotes with two tables: the warning titles during a recording, and the notes before
 * the start. Each row names just the facts that differ from WELL, which by itself yields no
 * warnings.
 */
import { type HealthFacts, healthNotes, type PhoneState } from './notes';

/**
 * The spread over WELL is shallow and replaces `phone` whole, so the untouched fields have to be
 * filled in here.
 */
const phone = (state: Partial<PhoneState>) => ({
  phone: { lowPower: false, charge: 80, inUseOnly: false, optimised: false, ...state },
});
const WELL: HealthFacts = {
  recording: true,
  acc: 4,
  sawGoodGps: true,
  weakGps: false,
  offline: false,
  foregroundOnly: false,
  transmitRevoked: false,
  unseenS: null,
  watch: null,
  heardWatch: false,
  ...phone({}),
};
/**
 * 180 s is the first age that counts as silent; the second table uses 179 for a watch that still
 * transmits.
 */
const SILENT = { hasDevice: true, transmitting: true, ageS: 180, hr: 120 };

// The whole list is compared, so a row also fixes the order and the absence of other warnings. 91
// s is 1.5 minutes and reads as 2.
test.each<[Partial<HealthFacts>, string[]]>([
  [phone({ charge: 22 }), []],
  [phone({ charge: 20 }), ['Заряд 20%']],
  [phone({ charge: 15, lowPower: true }), ['Энергосбережение вкл. · заряд 15%']],
  [{ unseenS: 91 }, ['Вас не видят на карте 2 мин']],
  [{ unseenS: 91, transmitRevoked: true }, ['Трансляция выключена']],
  [{ weakGps: true, sawGoodGps: false }, ['Ищем спутники…']],
  [{ watch: SILENT }, []],
  [{ watch: SILENT, heardWatch: true }, ['Часы молчат 3 мин']],
  [{ watch: { ...SILENT, ageS: 3600 }, heardWatch: true }, ['Часы не передают']],
  [
    { weakGps: true, offline: true, foregroundOnly: true, ...phone({ optimised: true }) },
    ['Погаснет экран — остановится запись', 'Телефон может усыпить запись', 'Нет сети', 'Слабый GPS'],
  ],
  [{ offline: true, recording: false }, []],
])('%j warns of %j', (facts, titles) => {
  expect(healthNotes({ ...WELL, ...facts }).warnings.map(({ title }) => title)).toEqual(titles);
});

// toMatchObject compares the named keys alone, so a row may leave out notes it is not about.
test.each<[Partial<HealthFacts>, object]>([
  [{ acc: null }, { advice: null, watch: null, gps: 'GPS…', allWell: 'Запись идёт' }],
  [phone({ charge: 25 }), { advice: { text: 'заряд 25%', remedy: 'appSettings' } }],
  [
    phone({ inUseOnly: true, optimised: true }),
    { advice: { text: 'геолокация не «Всегда» · оптимизация батареи вкл.', remedy: 'batterySettings' } },
  ],
  [{ watch: SILENT }, { watch: { title: 'Часы: запустите тренировку с OV Live', transmits: false } }],
  [
    { watch: { ...SILENT, ageS: 179 } },
    { watch: { title: 'Часы передают · пульс 120' }, allWell: 'GPS ±4 м · пульс 120' },
  ],
])('before the start %j tells %j', (facts, notes) => {
  expect(healthNotes({ ...WELL, recording: false, ...facts })).toMatchObject(notes);
});
