const mockEngine = {
  rehydrateActiveRecording: jest.fn(),
  saveOrphanRecording: jest.fn(async () => true),
  resumeOrphanRecording: jest.fn(),
  discardOrphanRecording: jest.fn(),
};
const mockSheets = { openActions: jest.fn(), showToast: jest.fn() };
const mockOpen = jest.fn();
let mockRider: string | null = '1';
jest.mock('@/recording', () => mockEngine);
jest.mock('@/ui/sheets', () => mockSheets);
jest.mock('@/core/api/token', () => ({ getOwnerId: async () => mockRider }));
jest.mock('expo-router', () => ({ router: { navigate: mockOpen } }));

const orphan = (owner: string | null, distM?: number) => ({
  orphan: true,
  meta: { owner },
  distM,
  pointCount: 480,
});

async function start(found: unknown) {
  mockEngine.rehydrateActiveRecording.mockResolvedValue(found);
  const { restoreInterruptedRide } = require('./interruptedRide') as typeof import('./interruptedRide');
  await restoreInterruptedRide(Promise.resolve());
  await Promise.resolve();
}

beforeEach(() => jest.clearAllMocks());

test.each([
  ['the same rider’s', '1', '1', 1, 0],
  ['nobody’s', null, '1', 1, 0],
  ['somebody’s, with nobody signed in', '2', null, 1, 0],
  ['somebody else’s', '2', '1', 0, 1],
])('a ride cut off is offered or queued: %s', async (_, owner, rider, asked, queued) => {
  mockRider = rider;
  await start(orphan(owner));
  expect([
    mockSheets.openActions.mock.calls.length,
    mockEngine.saveOrphanRecording.mock.calls.length,
  ]).toEqual([asked, queued]);
});

test('a question that has vanished is asked again, until the rider has answered', async () => {
  mockRider = '1';
  mockEngine.rehydrateActiveRecording.mockResolvedValue(orphan('1'));
  const { askUntilAnswered } = require('./interruptedRide') as typeof import('./interruptedRide');
  const comeBack = askUntilAnswered(Promise.resolve());
  const asked = mockSheets.openActions.mock.calls;
  await comeBack();
  await comeBack(); // it is still there
  expect(asked).toHaveLength(1);
  asked[0][0].onGone();
  await comeBack();
  expect(asked).toHaveLength(2);
  asked[1][0].onCancel();
  asked[1][0].onGone();
  await comeBack();
  expect(asked).toHaveLength(2);
});

test('the rider reads what is there, continues, and hears when that fails', async () => {
  mockRider = '1';
  await start(orphan('1', 12_345));
  const { subtitle, items } = mockSheets.openActions.mock.calls[0][0];
  expect(subtitle).toContain('Записано: 12.3 км, 480 точек');

  await items[0].onPress();
  expect(mockOpen).toHaveBeenCalledWith('/ride');
  const refused = new Error('Нет доступа к геопозиции');
  mockEngine.resumeOrphanRecording.mockRejectedValue(refused);
  await items[0].onPress();
  expect(mockSheets.showToast).toHaveBeenLastCalledWith({ text: refused.message, tone: 'danger' });
  expect(mockOpen).toHaveBeenCalledTimes(1);
});

test('before deleting, the rider reads that what he has ridden since a long rest goes, too', async () => {
  mockRider = '1';
  await start(orphan('1'));
  await start({ ...orphan('1'), meta: { owner: '1', cut: { lastT: '2025-06-14T07:00:00Z' } } });
  const subs = mockSheets.openActions.mock.calls.map(([{ items }]) => items[2].sub);
  expect(subs).toEqual(['Вернуть будет нельзя', 'И всё, что проехали после перерыва. Вернуть будет нельзя']);
});
