import { listOf } from '@/core/api/record';
import { dateInZone } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { type EventRegulation } from '@/events/records/links';
import { linkFields } from '@/organizer/create/links/requests';
import {
  autoTitle,
  isAutoTitle,
  type OutingForm,
  outingPayload,
  startOf,
} from '@/organizer/create/outing/form';
import { addressOf } from '@/organizer/create/place/address';
import {
  formFromEvent,
  infoPayload,
  type TrainingForm,
  trainingPayload,
} from '@/organizer/create/training/form';

import { linksOf, type SavedLinks } from '../frame/links';

// A stored training or friendly ride as a form, and the form as the body of its save.

export type TrainingEdits = TrainingForm & Omit<SavedLinks, 'regulation'> & { isPrivate: boolean };

export function trainingEdits(event: EventRecord): TrainingEdits {
  const { regulationUrl, chatLinks } = linksOf(event);
  return { ...formFromEvent(event), regulationUrl, chatLinks, isPrivate: Boolean(event.isPrivate) };
}

export const trainingUpdate = (form: TrainingEdits, regulation: EventRegulation | null | undefined) => ({
  ...trainingPayload(form, startOf(form)),
  isPrivate: form.isPrivate,
  outingInfo: infoPayload(form.outing),
  ...linkFields(form, regulation),
});

export function rideEdits(event: EventRecord): OutingForm {
  const { locationLat: lat, locationLng: lng, address } = event;
  const timezone = tzOf(event);
  const date = dateInZone(event.startDate, timezone) ?? '';
  const name = address && !/^-?\d+\.\d+,/.test(address) ? address : undefined;
  const { cover, tagline, rows, levels } = event.outingInfo ?? {};
  return {
    timezone,
    date,
    tzAuto: false,
    title: isAutoTitle('Выезд', event.title, date) ? '' : (event.title ?? ''),
    meetingTime: event.meetingTime ?? '',
    city: event.city ?? '',
    location: lat != null && lng != null ? { lat: Number(lat), lng: Number(lng), name } : null,
    description: event.description ?? '',
    outing: { cover: cover ?? '', tagline: tagline ?? '', rows: listOf(rows), levels: listOf(levels) },
  };
}

export const rideUpdate = (form: OutingForm) => ({
  title: form.title.trim() || autoTitle('Выезд', form.date),
  city: form.city.trim(),
  timezone: form.timezone,
  description: form.description.trim(),
  outingInfo: outingPayload(form.outing),
  startDate: startOf(form),
  meetingTime: form.meetingTime || null,
  locationLat: form.location?.lat ?? null,
  locationLng: form.location?.lng ?? null,
  address: addressOf(form.location) || null,
});
