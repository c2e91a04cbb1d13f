import { rideEdits, rideUpdate, trainingEdits, trainingUpdate } from './forms';

const EVENT = {
  id: '1',
  startDate: '2027-04-30T23:00:00.000Z',
  timezone: 'Asia/Irkutsk',
  meetingTime: '07:00',
  locationLat: 52.5,
  locationLng: 104.25,
};

test.each([
  ['База | Кордон', 'База | Кордон'],
  ['52.5,104.25', '52.500000,104.250000'],
])('a ride at "%s" that is moved keeps its place, and its automatic title moves along', (stored, address) => {
  const form = rideEdits({ ...EVENT, title: 'Выезд 1 мая', address: stored });
  expect(rideUpdate({ ...form, date: '2027-05-02' })).toMatchObject({
    title: 'Выезд 2 мая',
    startDate: '2027-05-01T23:00:00.000Z',
    address,
  });
});

test("a training's save takes an emptied link off, and leaves a file alone", () => {
  const link = { kind: 'LINK', url: 'https://club.example/rules' } as const;
  const form = trainingEdits({ ...EVENT, regulation: link, regulationUrl: link.url });
  const sent = [
    trainingUpdate(form, link),
    trainingUpdate({ ...form, regulationUrl: ' ' }, link),
    trainingUpdate(form, { ...link, kind: 'FILE' }),
  ];
  expect(sent.map(({ regulationUrl }) => regulationUrl)).toEqual([link.url, null, undefined]);
});
