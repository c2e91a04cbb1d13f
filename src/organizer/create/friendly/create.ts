import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { stepOnce } from '@/events/createOnce';
import { type ToastOptions } from '@/ui/sheets';

import { type Creation } from '../creation';
import { type FriendlyInvitee, invitationOf, type Opening, type Rider } from './invitees';
import {
  autoTitle,
  isDecorated,
  type OutingForm,
  outingPayload,
  type PickedRoute,
  sendDecoration,
  sendRoute,
  startOf,
} from '../outing/form';
import { placeFields } from '../place/address';

type Guests = { people: readonly FriendlyInvitee[]; friends: readonly Rider[]; clubIds: readonly Id[] };

const friendlyPayload = (form: OutingForm, clubIds: readonly Id[]) => ({
  title: form.title.trim() || autoTitle('Выезд', form.date),
  type: 'FRIENDLY',
  city: form.city.trim(),
  timezone: form.timezone,
  ...placeFields(form.location),
  startDate: startOf(form),
  meetingTime: form.meetingTime || undefined,
  isPrivate: true,
  description: form.description.trim() || undefined,
  clubTeamIds: clubIds.length ? clubIds : undefined,
});

/** One after another. Returns the names of those who could not be invited. */
async function invite({ state }: Creation, eventId: string, { people, friends }: Guests): Promise<string[]> {
  const missed: string[] = [];
  for (const person of people) {
    const body = invitationOf(person, friends);
    const isInvited =
      body &&
      (await stepOnce(state, `invite ${person.key}`, () =>
        write.post(apiPath`/events/${eventId}/invites`, body),
      ).then(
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

/** The clubs go out with the event itself: these are the ones that a creation has sent. */
const clubsSent = new WeakMap<Creation, number>();

/** Fails only while the ride is not published; whatever fails after that is named in the closing toast. */
export async function createFriendly(
  creation: Creation,
  form: OutingForm,
  route: PickedRoute | null,
  guests: Guests,
  { fromChat, fromMsg }: Opening = {},
) {
  if (!creation.state.event) clubsSent.set(creation, guests.clubIds.length);
  const event = await creation.create(friendlyPayload(form, guests.clubIds));
  await creation.publish(event);

  const unsaved: string[] = [];
  const step = (name: string, work: () => Promise<unknown>) =>
    stepOnce(creation.state, name, work).catch(() => unsaved.push(name));
  if (route) await step('маршрут', () => sendRoute(event.id, route));
  if (isDecorated(form.outing))
    await step('оформление', () =>
      sendDecoration(event.id, outingPayload(form.outing), form.outing.coverLocal),
    );
  const missed = await invite(creation, event.id, guests);

  await creation.close(
    report(guests.people.length - missed.length, clubsSent.get(creation) ?? 0, missed, unsaved),
  );
  if (fromChat && fromMsg)
    await write
      .post(apiPath`/chats/${fromChat}/messages/${fromMsg}/link-event`, { eventId: event.id })
      .catch(() => null);
  return event;
}
