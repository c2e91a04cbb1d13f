import { dateInZone } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { type OutingInfo } from '@/events/records/outing';
import { type ExtraService } from '@/ui/form';

import { type Creation } from '../creation';
import { docCodes } from '../documents';
import { pricedExtras, soleClass, whole } from '../form';
import { attachRegulation, linkFields, type Links } from '../links/requests';
import {
  autoTitle,
  type Decoration,
  emptyOuting,
  isAutoTitle,
  isDecorated,
  type OutingForm,
  outingPayload,
  type PickedRoute,
  routeMark,
  sendDecoration,
  sendRoute,
  startOf,
} from '../outing/form';
import { addressOf, locationOf } from '../place/address';

export type TrainingForm = OutingForm & {
  skillLevel: string;
  /** Digits. Empty: no limit, and no fee. */
  capacity: string;
  price: string;
  paymentCard: string;
  extras: ExtraService[];
  requiredDocs: string[];
};

export const emptyTraining = (): TrainingForm => ({
  ...emptyOuting(),
  skillLevel: 'ALL',
  capacity: '',
  price: '',
  paymentCard: '',
  extras: [],
  requiredDocs: [],
});

export function trainingPayload(form: TrainingForm, startDate: string | null) {
  const price = whole(form.price);
  return {
    title: form.title.trim() || autoTitle('Тренировка', form.date),
    city: form.city.trim(),
    timezone: form.timezone,
    description: form.description.trim(),
    startDate,
    meetingTime: form.meetingTime || null,
    skillLevel: form.skillLevel || 'ALL',
    locationLat: form.location?.lat ?? null,
    locationLng: form.location?.lng ?? null,
    address: addressOf(form.location) || null,
    extraServices: pricedExtras(form.extras),
    classes: soleClass(form.capacity),
    priceTiers: price ? [{ name: 'Участие в тренировке', price, until: form.date }] : [],
    paymentMethod: price ? 'CARD' : null,
    paymentCard: (price && form.paymentCard.trim()) || null,
    requiredDocs: form.requiredDocs,
  };
}

export function infoPayload(outing: Decoration): OutingInfo {
  const { levels, ...info } = outingPayload(outing);
  return info;
}

export function formFromEvent(event: EventRecord): TrainingForm {
  const timezone = tzOf(event);
  const date = dateInZone(event.startDate, timezone) ?? '';
  const places = event.classes?.[0]?.maxRiders ?? 0;
  const { cover, tagline, rows } = event.outingInfo ?? {};
  return {
    timezone,
    date,
    tzAuto: false,
    location: locationOf(event),
    title: isAutoTitle('Тренировка', event.title, date) ? '' : (event.title ?? ''),
    meetingTime: event.meetingTime ?? '',
    city: event.city ?? '',
    paymentCard: event.paymentCard ?? '',
    description: event.description ?? '',
    skillLevel: event.skillLevel || 'ALL',
    capacity: places && places < 999 ? String(places) : '',
    price: String(event.priceTiers?.[0]?.price || ''),
    extras: (Array.isArray(event.extraServices) ? event.extraServices : []).map(
      ({ id, label, price }, place) => ({
        id: id || `x_${place}`, // the same on every phone
        label: label ?? '',
        price: String(price ?? ''),
      }),
    ),
    requiredDocs: docCodes(event.requiredDocs),
    outing: { cover: cover ?? '', tagline: tagline ?? '', rows: rows ?? [], levels: [] },
  };
}

export async function createTraining(
  creation: Creation,
  form: TrainingForm & Links,
  route: PickedRoute | null,
  publish: boolean,
) {
  const { outing } = form;
  const event = await creation.create({
    ...trainingPayload(form, startOf(form)),
    type: 'TRAINING',
    isPrivate: false,
    ...linkFields(form),
  });
  if (route?.points.length) {
    await creation.tryStep(
      'route',
      () => sendRoute(event.id, route),
      () => 'Маршрут не загрузился. Его можно добавить позже в редактировании.',
      routeMark(route),
    );
  }
  await attachRegulation(creation, event.id, form.pendingFile);
  if (isDecorated(outing)) {
    await creation.tryStep(
      'info',
      () => sendDecoration(event.id, infoPayload(outing), outing.coverLocal),
      () => 'Оформление экрана не сохранилось. Его можно добавить позже в редактировании.',
      outing,
    );
  }
  if (publish) await creation.publish(event);
  return event;
}
