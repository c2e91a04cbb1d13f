import { pickDocument } from '@/media/pick';
import { upload } from '@/platform/network/upload';
import { ensureHealthConsent } from '@/profile/consents/health';
import { setToastListener } from '@/ui/sheets/toasts';

import { importOutcome } from './outcome';
import { pickAndUploadTrack, RIDE_IMPORT, uploadTrackFile } from './trackImport';

jest.mock('@/platform/network/upload', () => ({ upload: jest.fn() }));
jest.mock('@/media/pick', () => ({ pickDocument: jest.fn() }));
jest.mock('@/profile/consents/health', () => ({ ensureHealthConsent: jest.fn() }));

const EVENT_IMPORT = '/events/7/participant-track/import';
const answers = (status: number, text: string) => jest.mocked(upload).mockResolvedValue({ status, text });
const send = (path = RIDE_IMPORT) => uploadTrackFile(path, { uri: 'content://7' });

beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(ensureHealthConsent).mockRejectedValue(new Error('no network'));
});

test('a track without a name or a type is sent all the same, and a dropped pulse is told', async () => {
  const toasts: string[] = [];
  const end = setToastListener(({ text }) => toasts.push(text));
  answers(200, '{"id":"r1","hrDropped":true}');
  expect(await send()).toMatchObject({ id: 'r1' });
  expect(jest.mocked(upload).mock.calls[0]![0].body).toEqual([
    ['file', { uri: 'content://7', name: 'track.gpx', type: 'application/octet-stream' }],
  ]);
  expect(toasts).toEqual([expect.stringMatching(/^Пульс из файла не сохранён/)]);
  end();
});

test('a cancelled picker asks and sends nothing', async () => {
  jest.mocked(pickDocument).mockResolvedValue(null);
  expect(await pickAndUploadTrack(RIDE_IMPORT)).toBeNull();
  expect(ensureHealthConsent).not.toHaveBeenCalled();
  expect(upload).not.toHaveBeenCalled();
});

test.each([
  [RIDE_IMPORT, 422, '{"error":"В файле нет трека"}', 'В файле нет трека'],
  [RIDE_IMPORT, 422, '', 'Не удалось загрузить файл'],
  [RIDE_IMPORT, 200, '{"saved":true}', 'Не удалось загрузить файл'],
  [EVENT_IMPORT, 200, '{}', 'Не удалось загрузить файл'],
  [EVENT_IMPORT, 200, '[1]', 'Не удалось загрузить файл'],
])('%s answered with %i %s has failed', async (path, status, text, message) => {
  answers(status, text);
  await expect(send(path)).rejects.toMatchObject({ message, status });
});

test('a public Wi-Fi’s page is no answer', async () => {
  answers(200, '<html>Wi-Fi</html>');
  await expect(send(EVENT_IMPORT)).rejects.not.toHaveProperty('status');
});

test.each([
  [RIDE_IMPORT, { saved: false }],
  [EVENT_IMPORT, { pointCount: 5 }],
])('%s needs no id in %j', async (path, answer) => {
  answers(200, JSON.stringify(answer));
  expect(await send(path)).toEqual(answer);
});

test.each([
  [{ pointCount: 1234, distanceM: 12_345 }, 'Поездка добавлена', '1234 точки · 12.3 км'],
  [{ pointCount: 21, upgraded: true }, 'Трек уточнён', 'Файл дополнил поездку этого заезда: 21 точка'],
  [
    { dedup: true, upgraded: true },
    'Этот файл уже загружали',
    'Поездка из этого файла уже есть в вашей активности.',
  ],
])('%j is told as «%s»', (result, title, body) => {
  expect(importOutcome(result)).toEqual({ title, body });
});
