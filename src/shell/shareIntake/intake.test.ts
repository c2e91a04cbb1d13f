/*
 * Drives `takeUpShare` from the native read to the last toast or route, and checks what the rider
 * is told, where they are led and when the share is cleared. The native share, the sheets, the
 * upload, the API, the router and the token are mocks, while the chat step and the chat action
 * store run for real. `share` fills `mockShared` and waits for the whole run. The mocked clear
 * empties `mockShared` again, so a later run finds a share only if the earlier one left it in
 * place.
 */
import { takeChatAction } from '@/chat/chatAction';
import { type SharedFile } from '@/platform/media/shareIntake.types';

/**
 * Jest lifts the `jest.mock` calls above the other code and lets their factories use outer
 * variables only if the names start with `mock`, so these prefixes have to stay.
 */
let mockShared: Partial<SharedFile>[] | null = null;
const mockRead = jest.fn(() => mockShared);
const mockClear = jest.fn(() => {
  mockShared = null;
});
const mockSheets = {
  openActions: jest.fn(),
  openConfirm: jest.fn(),
  showError: jest.fn(),
  showToast: jest.fn(),
};
const mockImport = jest.fn();
const mockGet = jest.fn();
const mockPush = jest.fn();
let mockToken: string | null = 'mine';
// `waiting` is async and calls `mockRead` inside, so an implementation that throws turns into a
// rejected promise, as a failed read would.
jest.mock('@/platform/media/shareIntake', () => ({
  shareIntake: { waiting: async () => mockRead(), clear: mockClear },
}));
jest.mock('@/ui/sheets', () => mockSheets);
// Only the upload is replaced: the address and the text for a short track stay the real ones, and
// the expectations below check them.
jest.mock('@/activity/import/trackImport', () => ({
  ...jest.requireActual('@/activity/import/trackImport'),
  uploadTrackFile: mockImport,
}));
jest.mock('@/profile/consents/health', () => ({}));
jest.mock('@/core/api/client', () => ({ api: { get: mockGet } }));
jest.mock('expo-router', () => ({ router: { push: mockPush } }));
jest.mock('@/core/api/token', () => ({ getToken: async () => mockToken }));

/**
 * Required here, not imported: an import would be lifted above the constants, and the factories
 * would then read `mockSheets` and `mockImport` before they have a value.
 */
const { takeUpShare } = require('./intake') as typeof import('./intake');

const ride = { path: 'file:///cache/ride.GPX', fileName: 'ride.GPX', mimeType: null };
const share = async (...files: Partial<SharedFile>[]) => {
  mockShared = files;
  await takeUpShare();
};
/**
 * The last toast counts, because an import first shows one about its progress. With no toast at
 * all this is undefined.
 */
const said = () => mockSheets.showToast.mock.calls.at(-1)?.[0];

// `clearAllMocks` forgets the calls but keeps the implementations. The defaults are therefore set
// anew, or a refusal or a cancelled confirmation would leak into the next test.
beforeEach(() => {
  jest.clearAllMocks();
  mockToken = 'mine';
  mockSheets.openConfirm.mockResolvedValue(true);
  mockImport.mockResolvedValue({ saved: true, id: 'r1' });
});

// The upper-case ending also proves that tracks are recognised whatever the case, and the missing
// type is passed on as null.
test('a track becomes a ride after one confirmation', async () => {
  await share(ride);
  expect(mockSheets.openConfirm.mock.calls[0][0].body).toBe('Добавить «ride.GPX» в мои поездки?');
  expect(mockImport).toHaveBeenCalledWith('/rides/import', { uri: ride.path, name: 'ride.GPX', type: null });
  expect(mockPush).toHaveBeenCalledWith('/outing?rideId=r1');
  expect(mockClear).toHaveBeenCalledTimes(1);
});

// The last column lists the routes opened: a track that was not saved opens none, a duplicate
// opens the ride that is already there.
test.each([
  [{ saved: false }, /^Слишком короткий трек/, 'danger', []],
  [{ saved: true, dedup: true, id: 'r7' }, /^Уже импортирована/, 'info', [['/outing?rideId=r7']]],
])('the server’s verdict %j is told', async (result, text, tone, opened) => {
  mockImport.mockResolvedValue(result);
  await share(ride);
  expect(said()).toEqual({ text: expect.stringMatching(text), tone });
  expect(mockPush.mock.calls).toEqual(opened);
});

// The error is caught within the import, so the run ends normally. One clear is expected, not a
// second one for the failure.
test('a refused file keeps its reason, and the share is over', async () => {
  const refused = new Error('В файле нет трека');
  mockImport.mockRejectedValue(refused);
  await share(ride);
  expect(mockSheets.showError).toHaveBeenCalledWith(refused, 'импортировать трек');
  expect(mockClear).toHaveBeenCalledTimes(1);
});

// An undefined text means that no toast is expected. The second row has no file name, so its name
// and ending come from the path. The third stops before a name is even looked for.
test.each([
  ['a cancelled import', ride, undefined],
  ['another kind of file', { path: 'file:///notes.txt' }, /^Неподдерживаемый файл/],
  ['a share without a file', { path: '' }, undefined],
])('%s sends nothing and is cleared', async (_, file, text) => {
  // Matters to the first row only: the other two end before any confirmation is asked.
  mockSheets.openConfirm.mockResolvedValue(false);
  await share(file);
  expect(said()).toEqual(text && expect.stringMatching(text));
  expect(mockImport).not.toHaveBeenCalled();
  expect(mockClear).toHaveBeenCalledTimes(1);
});

// The read throws once, before any file is known. The clear still runs, and the toast comes from
// the outer handler.
test('a file that cannot be read is told, and does not come again', async () => {
  mockRead.mockImplementationOnce(() => {
    throw new Error('disk full');
  });
  await share(ride);
  expect(said()).toEqual({ text: 'Не удалось прочитать файл', tone: 'danger' });
  expect(mockClear).toHaveBeenCalledTimes(1);
});

// Without a token the run ends before the read, so `mockShared` keeps the ride for the next call.
// Of the two calls made together, the second finds the first still at work and returns at once.
test('one share at a time; before the sign-in it waits', async () => {
  mockToken = null;
  await share(ride);
  expect(mockClear).not.toHaveBeenCalled();
  mockToken = 'mine';
  await Promise.all([takeUpShare(), takeUpShare()]);
  expect(mockSheets.openConfirm).toHaveBeenCalledTimes(1);
});

describe('photos and videos', () => {
  // The path has no ending, so only the type marks this as an image. Its subtype is a wildcard,
  // which makes the draft fall back to the default type.
  const photo = { path: 'file:///cache/shared-1', fileName: null, mimeType: 'image/*' };
  // The first is archived and the second is a read-only event, so only chats 3 and 4 may be
  // offered, in this order.
  const chats = [
    { id: 1, kind: 'dm', peer: { name: 'Олег' }, archived: true },
    { id: 2, kind: 'event', event: { title: 'Прошлая гонка', readOnly: true } },
    { id: 3, kind: 'team', event: { title: 'Грязь и Пыль' } },
    { id: 4, kind: 'dm', peer: { name: 'Анна' } },
  ];

  // Thirteen files go in: a track, a video and eleven photos. Twelve are media, and the cut to ten
  // leaves the video and nine photos.
  test('the first ten wait in the chosen chat, and a track among them is left aside', async () => {
    mockGet.mockResolvedValue({ chats });
    // Picks the second row offered, which is chat 4. The press comes while the sheet is still
    // being opened, and the promise must settle even so.
    mockSheets.openActions.mockImplementation(({ items }) => items[1].onPress());
    await share(ride, { path: 'file:///fall.MOV' }, ...Array(11).fill(photo));
    expect(mockSheets.openActions.mock.calls[0][0]).toMatchObject({
      subtitle: '10 файлов',
      items: [{ label: 'Грязь и Пыль' }, { label: 'Анна' }],
    });
    expect(takeChatAction(4)).toMatchObject({
      draft: [{ kind: 'video', name: 'video.mp4' }, ...Array(9).fill({ kind: 'image', mime: 'image/jpeg' })],
    });
    expect(mockPush).toHaveBeenCalledWith('/chat/4');
    expect(mockImport).not.toHaveBeenCalled();
  });

  // The three rounds get different replies: chats with a dismissed sheet, an empty list, then a
  // failed request. Each must end by itself, or the next `takeUpShare` would be turned away as
  // still busy.
  test('a dismissed sheet, no chats and no network all end the share', async () => {
    mockSheets.openActions.mockImplementation(({ onGone }) => onGone());
    mockGet.mockResolvedValueOnce({ chats }).mockResolvedValueOnce({ chats: [] });
    mockGet.mockRejectedValueOnce(new Error('no network'));
    for (let i = 0; i < 3; i++) await share(photo);
    expect(said()).toMatch(/^Пока не с кем переписываться/);
    expect(mockSheets.showError).toHaveBeenCalledWith(expect.any(Error), 'загрузить чаты');
    expect(mockClear).toHaveBeenCalledTimes(3);
    expect(mockPush).not.toHaveBeenCalled();
  });
});
