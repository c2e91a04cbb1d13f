import { api } from '@/core/api/client';
import { type VehicleRecord } from '@/garage/records';
import * as sheets from '@/ui/sheets';

import { chooseImport, tellImported } from './eventImport';
import { proposedReading, proposedVehicle, typedReading } from './hours';
import { boundRideRow, candidateRideRow } from './words';

jest.mock('@/ui/sheets', () => ({
  showToast: jest.fn(),
  openInfo: jest.fn(),
  openActions: jest.fn(),
  openPrompt: jest.fn(),
}));
jest.mock('@/core/api/client', () => ({ api: { post: jest.fn(async () => ({})) } }));
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));
jest.mock('../import/trackImport', () => ({}));
const { showToast, openInfo, openActions, openPrompt } = jest.mocked(sheets);
beforeEach(jest.clearAllMocks);

test("the reminder proposes the ride's vehicle, else the usual one, with the ride's time added", () => {
  const garage = [{ id: '1' }, { id: '2', is_default: true, totalHours: 120.25 }] as VehicleRecord[];
  expect([1, 9, null].map((id) => proposedVehicle(garage, id)?.id)).toEqual(['1', '2', '2']);
  expect([proposedReading(garage[1]!, 5400), proposedReading(garage[0]!, -5)]).toEqual(['121.8', '0']);
  expect(['12,5', '0', '-1', 'abc', ' '].map(typedReading)).toEqual([12.5, 0, null, null, null]);
});

test("a ride's row leaves out what the ride lacks", () => {
  const ride = { id: 1, startedAt: '2026-05-09T12:00:00' };
  expect(boundRideRow({ ...ride, source: 'IMPORT', boundAfterPublish: true })).toMatchObject({
    title: 'Поездка 9 мая',
    sub: 'из файла · добавлен после публикации',
  });
  expect(candidateRideRow({ ...ride, distanceM: 12_345 })).toMatchObject({
    title: 'Поездка · 9 мая',
    sub: '12.3 км',
  });
});

test.each([
  [{ distanceM: 12_345 }, { body: '12.3 км' }],
  [{ pointCount: 40 }, { body: '40 координат' }],
  [{ dedup: true }, { tone: 'info' }],
  [{ saved: false }, { tone: 'danger' }],
])('an import that answers %j is told as %j', (result, told) => {
  tellImported(result);
  expect([...openInfo.mock.calls, ...showToast.mock.calls]).toMatchObject([[told]]);
});

test('only a web address is sent as a link', async () => {
  chooseImport(7, (work) => work());
  (openActions.mock.lastCall![0].items[1] as sheets.ActionItem).onPress!();
  for (const text of ['ftp://a.example', null, 'HTTPS://a.example'])
    await openPrompt.mock.lastCall![0].onConfirm!(text);
  expect(showToast).toHaveBeenCalledTimes(2);
  expect(jest.mocked(api.post).mock.calls).toEqual([
    ['/events/7/participant-track/import', { url: 'HTTPS://a.example' }],
  ]);
});
