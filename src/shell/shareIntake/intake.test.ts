import { type SharedFile } from '@/platform/media/shareIntake.types';

let mockShared: Partial<SharedFile>[] | null = null;
const mockClear = jest.fn(() => {
  mockShared = null;
});
const mockSheets = { openConfirm: jest.fn(), showError: jest.fn(), showToast: jest.fn() };
const mockImport = jest.fn();
let mockToken: string | null = 'mine';
jest.mock('@/platform/media/shareIntake', () => ({
  shareIntake: { waiting: async () => mockShared, clear: mockClear },
}));
jest.mock('@/ui/sheets', () => mockSheets);
jest.mock('@/activity/import/trackImport', () => ({ importTrack: mockImport }));
jest.mock('@/core/api/token', () => ({ getToken: async () => mockToken }));

const { takeUpShare } = require('./intake') as typeof import('./intake');

const ride = { path: 'file:///cache/ride.GPX', fileName: 'ride.GPX', mimeType: null };
const share = async (...files: Partial<SharedFile>[]) => {
  mockShared = files;
  await takeUpShare();
};
const said = () => mockSheets.showToast.mock.calls.at(-1)?.[0];

beforeEach(() => {
  jest.clearAllMocks();
  mockToken = 'mine';
  mockSheets.openConfirm.mockResolvedValue(true);
  mockImport.mockResolvedValue({ saved: true, id: 'r1' });
});

test('a track becomes a ride after one confirmation', async () => {
  await share(ride);
  expect(mockSheets.openConfirm.mock.calls[0][0].body).toBe('Добавить «ride.GPX» в мои поездки?');
  expect(mockImport).toHaveBeenCalledWith('/rides/import', { uri: ride.path, name: 'ride.GPX', type: null });
  expect(mockClear).toHaveBeenCalledTimes(1);
});

test.each([
  [{ saved: false }, /^Слишком короткий трек/, 'danger'],
  [{ saved: true, dedup: true }, /^Уже импортирована/, 'info'],
])('the server’s verdict %j is told', async (result, text, tone) => {
  mockImport.mockResolvedValue(result);
  await share(ride);
  expect(said()).toEqual({ text: expect.stringMatching(text), tone });
});

test('a refused file keeps its reason, and the share is over', async () => {
  const refused = new Error('В файле нет трека');
  mockImport.mockRejectedValue(refused);
  await share(ride);
  expect(mockSheets.showError).toHaveBeenCalledWith(refused, 'импортировать трек');
  expect(mockClear).toHaveBeenCalledTimes(1);
});

test.each([
  ['a cancelled import', ride, undefined],
  ['another kind of file', { path: 'file:///notes.txt' }, /^Неподдерживаемый файл/],
  ['a share without a file', { path: '' }, undefined],
])('%s sends nothing and is cleared', async (_, file, text) => {
  mockSheets.openConfirm.mockResolvedValue(false);
  await share(file);
  expect(said()).toEqual(text && expect.stringMatching(text));
  expect(mockImport).not.toHaveBeenCalled();
  expect(mockClear).toHaveBeenCalledTimes(1);
});

test('one share at a time; before the sign-in it waits', async () => {
  mockToken = null;
  await share(ride);
  expect(mockClear).not.toHaveBeenCalled();
  mockToken = 'mine';
  await Promise.all([takeUpShare(), takeUpShare()]);
  expect(mockSheets.openConfirm).toHaveBeenCalledTimes(1);
});
