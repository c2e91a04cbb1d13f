import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { type ToastOptions } from '@/ui/sheets';

import { type Creation } from '../creation';
import { type FriendlyInvitee, invitationOf, type Opening, type Rider } from './invitees';
import {
  autoTitle,
  isDecorated,
  type OutingForm,
  outingPayload,
  type PickedRoute,
  routeMark,
  sendDecoration,
  sendRoute,
  startOf,
} from '../outing/form';
import { placeFields } from '../place/address';

type Guests = { people: readonly FriendlyInvitee[]; friends: readonly Rider[]; clubIds: readonly Id[] };

const friendlyPayload = (form: OutingForm) => ({
  title: form.title.trim() || autoTitle('Выезд', form.date),
  type: 'FRIENDLY',
  city: form.city.trim(),
  timezone: form.timezone,
  ...placeFields(form.location),
  startDate: startOf(form),
  meetingTime: form.meetingTime || undefined,
  isPrivate: true,
  description: form.description.trim() || undefined,
});

/** One after another. Returns the names of those who could not be invited. */
async function invite({ step }: Creation, eventId: string, { people, friends }: Guests): Promise<string[]> {
  const missed: string[] = [];
  for (const person of people) {
    const body = invitationOf(person, friends);
    const isInvited =
      body &&
      (await step(`invite ${person.key}`, () => write.post(apiPath`/events/${eventId}/invites`, body)).then(
        () => true,
        (error: Error) => error.message.includes('Уже'),
      ));
    if (!isInvited) missed.push(person.name);
  }
  return missed;
}

/** The failures first, and the long list of names after the short one: a toast has room for a few lines. */
function report(sent: number, clubs: number, missed: string[], unsaved: string[]): ToastOptions {
  const failures = [
    unsaved.length > 0 && `Не сохранено: ${unsaved.join(', ')}. Добавьте в «Редактировать выезд»`,
    missed.length > 0 && `Не удалось пригласить: ${missed.join(', ')}`,
  ].filter(Boolean);
  const done = [
    'Выезд создан',
    sent > 0 && `Приглашений отправлено: ${sent}`,
    clubs === 1 && 'Карточка выезда отправлена в чат клуба',
    clubs > 1 && `Карточка выезда отправлена в чаты клубов: ${clubs}`,
  ].filter(Boolean);
  return { text: [...failures, ...done].join('. '), tone: failures.length ? 'danger' : 'ok' };
}

/** These clubs went out with the event itself. One that is chosen after a failure is called on its own. */
const clubsSent = new WeakMap<Creation, readonly Id[]>();

/** Fails only while the ride is not published; whatever fails after that is named in the closing toast. */
export async function createFriendly(
  creation: Creation,
  form: OutingForm,
  route: PickedRoute | null,
  guests: Guests,
  { fromChat, fromMsg }: Opening = {},
) {
  const { clubIds } = guests;
  if (!creation.progress.sent) clubsSent.set(creation, clubIds);
  const event = await creation.create(friendlyPayload(form), {
    clubTeamIds: clubIds.length ? clubIds : undefined,
  });
  await creation.publish(event);

  const unsaved = new Set<string>();
  const step = (name: string, content: unknown, work: () => Promise<unknown>) =>
    creation.step(name, work, content).catch(() => unsaved.add(name));
  for (const teamId of clubIds)
    if (!clubsSent.get(creation)?.includes(teamId))
      await step('клубы', teamId, () => write.post(apiPath`/events/${event.id}/call-club`, { teamId }));
  if (route) await step('маршрут', routeMark(route), () => sendRoute(event.id, route));
  if (isDecorated(form.outing))
    await step('оформление', form.outing, () =>
      sendDecoration(event.id, outingPayload(form.outing), form.outing.coverLocal),
    );
  const missed = await invite(creation, event.id, guests);

  await creation.close(
    report(guests.people.length - missed.length, unsaved.has('клубы') ? 0 : clubIds.length, missed, [
      ...unsaved,
    ]),
  );
  if (fromChat && fromMsg)
    await write
      .post(apiPath`/chats/${fromChat}/messages/${fromMsg}/link-event`, { eventId: event.id })
      .catch(() => null);
  return event;
}
