/*
 * Checks the rules around an event's page without drawing it: where a worker is sent, which days
 * need a forecast, how the question about risks ends, and what the pack list, invitations and chat
 * card hold. Network calls are replaced by spies where a test would reach them, and sheets are
 * answered through a dialog slot instead of a screen.
 */
import { api } from '@/core/api/client';
import { ApiError } from '@/core/api/error';
import { write } from '@/core/api/write';
import { secureStore } from '@/platform/storage/secureStore';
import * as consents from '@/profile/consents/consents';
import { dialogSlot } from '@/ui/sheets/dialog';
import { setSheetListener } from '@/ui/sheets/requests';

import { invitationsTo, isInvited } from '../invite/invitations';
import { chatTeaser } from '../page/chatTeaser';
import { packList } from '../page/packList';
import { weatherDaysOf } from '../weather/eventDays';
import { workplaceOf } from './readEvent';
import { ensureWaiver } from './waiver';

// The spies sit on shared modules, so one left in place would answer in the next test, too.
afterEach(() => jest.restoreAllMocks());
/**
 * A timer fires after the promise callbacks already queued, which gives the code under test time
 * to open its next sheet.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

// A marshal with one checkpoint goes straight to it, with several to the list, and with none
// nowhere, unless he is marked for the qualification. A qualification point is opened by its
// `qualId`, 5, and not by its `id`, 'q5'.
test.each([
  [{ role: 'MODERATOR' }, '/moderator/7'],
  [{ role: 'ORGANIZER', checkpoints: [{ id: 1 }] }, null],
  [{ role: 'MARSHAL' }, null],
  [{ role: 'MARSHAL', isQualMarshal: true }, '/marshal/checkpoints?id=7'],
  [{ role: 'MARSHAL', checkpoints: [{ id: 1 }] }, '/marshal/1?eventId=7'],
  [
    { role: 'MARSHAL', checkpoints: [{ id: 'q5', isQual: true, qualId: 5 }] },
    '/marshal/qualification-cp?checkpointId=5&eventId=7',
  ],
  [{ role: 'MARSHAL', checkpoints: [{ id: 1 }, { id: 2 }] }, '/marshal/checkpoints?id=7'],
])('%j is sent on to %s', (viewer, path) => expect(workplaceOf(viewer, '7')).toBe(path));

test.each([
  [{ endDate: '2026-06-05T20:00:00Z' }, ['ГОНКА 05', '2 ДЕНЬ 06']],
  [{ hasQualification: true, qualificationDate: '2026-06-04T00:00:00Z' }, ['КВАЛ 04', 'ГОНКА 05']],
  [
    { type: 'TOUR', durationDays: 2, hasQualification: true, qualificationDate: '2026-06-04' },
    ['ДЕНЬ 1 05', 'ДЕНЬ 2 06'],
  ],
])('the weather of %j is asked for %j', (fields, days) => {
  // Yekaterinburg is five hours ahead of UTC, so 21:00 on the 4th is already 02:00 on the 5th
  // there, and an end at 20:00 on the 5th falls on the 6th. Days counted in UTC would fail here.
  const event = { id: '1', startDate: '2026-06-04T21:00:00Z', timezone: 'Asia/Yekaterinburg', ...fields };
  expect(weatherDaysOf(event).map(({ label, date }) => `${label} ${date.slice(8)}`)).toEqual(days);
});

test.each([
  [['Принимаю'], true],
  [['away'], false],
  [['Читать согласие целиком', 'Прочитал(а)', 'Принимаю'], true],
  [['Читать согласие целиком', 'away'], false],
  [['Читать согласие целиком', 'Прочитал(а)', 'away'], false],
])('the question about the risks, answered with %j, ends with %s', async (presses, accepted) => {
  // Stored consents that cannot be read must not stop the question from being asked.
  jest.spyOn(consents, 'readConsents').mockRejectedValue(new Error('offline'));
  jest.spyOn(write, 'post').mockResolvedValue({});
  const slot = dialogSlot();
  const end = setSheetListener(slot.show);
  const answer = ensureWaiver();
  for (const press of presses) {
    await settle();
    // On a list the press is found by its label, and a wrong label throws. On a confirmation the
    // label is not compared: whatever is not 'away' confirms.
    const sheet = slot.shown.get()!;
    if (press === 'away') slot.dismiss(sheet);
    else if (sheet.kind === 'actions')
      await slot.run(sheet, sheet.items.find(({ label }) => label === press)!.onPress);
    else if (sheet.kind === 'confirm') await slot.run(sheet, sheet.onConfirm);
  }
  expect(await answer).toBe(accepted);
  end();
});

test('a tick made before the pack list was read joins the stored ones', async () => {
  await secureStore.write('tourpack_abc-1', '{"tent":true,"radio":false}');
  // The key drops the slash and the space of the id but keeps the hyphen. `toggle` is called
  // without waiting for a load, and the stored `tent` must survive it.
  await packList('a/b c-1').toggle('radio');
  expect(JSON.parse((await secureStore.read('tourpack_abc-1'))!)).toEqual({ tent: true, radio: true });
});

// Someone who already takes part counts as invited, without a note, although the status is the
// same 400 as for closed invitations: the text decides. No refusal raises the count.
test.each([
  [400, 'Уже участвует', { invited: true, note: null }],
  [400, 'Приглашения закрыты', { invited: false, note: 'Приглашения закрыты' }],
  [403, 'Приглашают только участники', { invited: false, note: 'Приглашают только участники' }],
  [429, 'Слишком много приглашений', { invited: false, note: 'Слишком много приглашений' }],
])('an invitation refused with %s "%s" leaves %j', async (status, text, left) => {
  jest.spyOn(api, 'get').mockResolvedValue({});
  jest.spyOn(write, 'post').mockRejectedValue(new ApiError(text, status));
  const [invites, friend] = [invitationsTo(1), { userId: 5, phone: '+79000000005' }];
  await invites.invitePerson(friend);
  const now = invites.state.get();
  expect({ invited: isInvited(now, friend), note: now.note, count: now.count }).toEqual({
    ...left,
    count: 0,
  });
});

test.each([
  [
    { unread: 151, members: 3 },
    { news: '99+ новых', meta: '3 человека в чате' },
  ],
  [
    { unread: 1, mode: 'ANNOUNCE' },
    { news: '1 новое', meta: 'Объявления гонки', action: 'Открыть объявления' },
  ],
  [
    { readOnly: true, last: { at: '2020-01-05T12:00:00Z' } },
    { note: 'Выезд завершён · только чтение', time: '5 янв' },
  ],
])('the card of the chat %j says %j', (chat, words) =>
  expect(chatTeaser(chat, 'гонки')).toMatchObject(words),
);
