import { apiPath } from '@/core/api/apiPath';
import { type Id, listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { dateInZone } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventBrief, type EventRecord } from '@/events/records/event';
import { runAction, type ToastOptions } from '@/ui/sheets';

import { type Creation, newCreation, type Progress, readNow } from '../creation';
import { pastDay } from '../form';
import { finishRest } from '../newEvent';
import {
  autoTitle,
  emptyOuting,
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
import { type FriendlyInvitee, invitationOf, type Opening, type RideForm, type Rider } from './invitees';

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

/** What follows the publishing. Whatever fails of it is named in the closing toast. */
async function finish(
  creation: Creation,
  event: EventBrief,
  { outing }: Pick<OutingForm, 'outing'>,
  route: PickedRoute | null,
  guests: Guests,
  { fromChat, fromMsg }: Opening,
): Promise<void> {
  const { clubIds } = guests;
  const unsaved = new Set<string>();
  const step = (name: string, content: unknown, work: () => Promise<unknown>) =>
    creation.step(name, work, content).catch(() => unsaved.add(name));
  for (const teamId of clubIds)
    if (!clubsSent.get(creation)?.includes(teamId))
      await step('клубы', teamId, () => write.post(apiPath`/events/${event.id}/call-club`, { teamId }));
  if (route) await step('маршрут', routeMark(route), () => sendRoute(event.id, route));
  if (isDecorated(outing))
    await step('оформление', outing, () =>
      sendDecoration(event.id, outingPayload(outing), outing.coverLocal),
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
}

/** Rides that are being finished, or have been, since the app has started. */
const inHand = new Set<Id>();

/** For a ride that was published, and not finished: the organiser is asked about the rest. False when it still waits. */
export async function finishLater(
  event: EventRecord,
  progress: Progress,
  form: RideForm,
  opening: Opening,
): Promise<boolean> {
  const invited = listOf(event.participants).map(({ userId }) => String(userId));
  const people = form.people.filter(
    ({ key }) => !Object.hasOwn(progress.state.done, `invite ${key}`) && !invited.includes(key),
  );
  const { cover, tagline, rows, levels } = event.outingInfo ?? {};
  const hasOne = cover || tagline || rows?.length || levels?.length; // perhaps from its console
  const outing = hasOne ? emptyOuting().outing : form.outing;
  const rest = [
    people.length > 0 && `приглашения (${people.map(({ name }) => name).join(', ')})`,
    isDecorated(outing) && 'оформление',
  ].filter(Boolean);
  const date = dateInZone(event.startDate, tzOf(event)) ?? form.date; // its console may have moved it
  if (inHand.has(event.id) || rest.length === 0 || pastDay(date)) return true;
  inHand.add(event.id);
  const creation = newCreation();
  creation.resume(progress);
  const guests = { people, friends: [], clubIds: form.clubIds };
  let isOver = true; // also for who calls it off
  async function sendRest() {
    isOver = false;
    await readNow(event); // in a dead spot nothing is tried, and all of it waits
    isOver = true;
    await finish(creation, event, { outing }, null, guests, opening);
  }
  await runAction(sendRest, {
    confirm: {
      unasked: true,
      title: 'Выезд создан не полностью',
      body: `«${event.title}» опубликован, но не отправлено: ${rest.join(', ')}.`,
      confirmLabel: 'Отправить',
      cancelLabel: 'Не нужно',
    },
  });
  if (!isOver) inHand.delete(event.id);
  return isOver;
}

/** The same from the console of a published ride, where its draft may have been saved and published. */
export async function finishInConsole(event: EventRecord, reload: () => Promise<void>): Promise<void> {
  if (inHand.has(event.id)) return;
  await finishRest(event.id, async ({ form, progress }) => {
    const isOver = await finishLater(event, progress, form as RideForm, {});
    void reload();
    return isOver;
  });
}

/** Fails only while the ride is not published. */
export async function createFriendly(
  creation: Creation,
  form: OutingForm,
  route: PickedRoute | null,
  guests: Guests,
  opening: Opening = {},
) {
  const { clubIds } = guests;
  if (!creation.progress.sent) clubsSent.set(creation, clubIds);
  const event = await creation.create(friendlyPayload(form), {
    clubTeamIds: clubIds.length ? clubIds : undefined,
  });
  inHand.add(event.id);
  await creation.publish(event).catch((error) => {
    inHand.delete(event.id);
    throw error;
  });
  await finish(creation, event, form, route, guests, opening);
  return event;
}
