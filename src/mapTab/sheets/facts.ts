/*
 * Turns the records of trails and providers into the short texts, metrics, chips and lists that
 * the sheets draw. The functions keep no state and request nothing. Missing data shortens the
 * result: a trail function accepts a null record, and a fact without a value is dropped or shown
 * as a dash. The price helpers are shared, so facts, list lines and teasers word a price alike.
 */
import { sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { money, plural, counted } from '@/core/text/numbers';
import { haversineM, type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { isWideTrail } from '@/ride/map/content';
import { type CommunityTrackDetail, startOf } from '@/trails/records';
import { starsText } from '@/trails/words';
import { type IconName } from '@/ui/Icon';
import { type Metric } from '@/ui/lux/MetricStrip';

import { KINDS, type PlaceKind, placeTypes, rents, teaches } from '../places';
import { type MapProvider } from '../records';
import { type PressedTrail } from '../tab';
import { levelText, mapKm, PLACES } from '../words';

// What the sheets of a trail and of a place say.

const LODGING_NEAR_M = 15_000;

export type Labelled = { label: string; icon: IconName };

/**
 * An amenity shows only if its key stands here; `amenitiesOf` passes over the others.
 */
const LODGING_AMENITIES: Record<string, Labelled> = {
  moto_parking: { label: 'Стоянка для мотоциклов', icon: 'car-brake-parking' },
  wash: { label: 'Мойка техники', icon: 'water' },
  drying: { label: 'Сушка экипировки', icon: 'weather-windy' },
  repair: { label: 'Место для ремонта', icon: 'wrench' },
  early_breakfast: { label: 'Ранний завтрак', icon: 'coffee' },
  trail_access: { label: 'Выезд на тропы', icon: 'map-marker-path' },
  trailer: { label: 'Место для прицепа', icon: 'truck-trailer' },
};

/** "от 4 800 ₽ за ночь". Empty without a price. */
const from = (price: number | null | undefined, unit = '') => (price ? `от ${money(price)}${unit}` : '');

function minPrice(places: readonly MapProvider[], key: 'priceFrom' | 'nightPriceFrom'): number | undefined {
  // The price under `key` counts first, then the general one. Zero and missing prices add nothing:
  // a place with only `priceFrom` 2000 and one with 500 and a night price of 3000 give [2000,
  // 3000].
  const prices = places.flatMap((place) => place[key] || place.priceFrom || []);
  // `reduce` without a start value throws on an empty array, hence the check; `from` turns
  // undefined into an empty text.
  return prices.length ? prices.reduce((a, b) => Math.min(a, b)) : undefined;
}

/**
 * The record goes before the press. With `||` an empty title or a zero difficulty in the record
 * falls back too.
 */
export function trailHead(tp: PressedTrail, data: CommunityTrackDetail | null) {
  const { title, difficulty, vehicleType } = data?.track ?? {};
  return {
    title: title || tp.title || 'Тропа',
    sub: dotted(
      levelText(difficulty || tp.diff),
      isWideTrail(vehicleType || tp.vt) ? 'Квадроцикл' : 'Мотоцикл',
    ),
  };
}

export function trailFacts(data: CommunityTrackDetail | null, rider: LatLng | null): Metric[] {
  const track = data?.track;
  const start = startOf(track);
  // The label needs a number for its plural form even without a record; the value then shows a
  // dash, while a record without rides shows 0.
  const rides = track?.rides ?? 0;
  return [
    { label: 'протяжённость', value: track?.distanceM ? mapKm(track.distanceM) : '—' },
    { label: plural(rides, 'проезд', 'проезда', 'проездов'), value: data ? rides : '—' },
    ...(rider && start ? [{ label: 'до старта', value: mapKm(haversineM(rider, start)) }] : []),
  ];
}

export type Teaser = { kind: PlaceKind; title: string; sub: string; listTitle: string; items: MapProvider[] };

/** Who would lead the rider along the trail, and where he could sleep near it. */
export function teasersOf(data: CommunityTrackDetail | null, providers: readonly MapProvider[]): Teaser[] {
  const spot = data?.spot;
  const start = startOf(data?.track);
  // A guide counts through the spots he lists, not by distance. `sameId` matches ids that come as
  // text in one record and as a number in the other.
  const guides = providers.filter((p) => spot && p.guide && p.spots?.some(({ id }) => sameId(id, spot.id)));
  // Distance in a straight line, with 15 km itself still included. `isPlaced` must come before the
  // measuring, as a provider may have no coordinates.
  const beds = providers.filter(
    (p) => start && p.lodging && isPlaced(p) && haversineM(p, start) <= LODGING_NEAR_M,
  );
  const teasers: Teaser[] = [
    {
      kind: 'guide',
      title: 'Сопровождение гида',
      sub: dotted(counted(guides.length, ...KINDS.guide.forms), from(minPrice(guides, 'priceFrom'))),
      listTitle: 'Гиды локации',
      items: guides,
    },
    {
      kind: 'lodging',
      title: 'Проживание рядом',
      sub: dotted(counted(beds.length, ...PLACES), from(minPrice(beds, 'nightPriceFrom'), ' за ночь')),
      listTitle: 'Проживание рядом',
      items: beds,
    },
  ];
  // A group without items is dropped here, so its count of zero is not shown.
  return teasers.filter(({ items }) => items.length);
}

/**
 * A night price counts only for lodging. Elsewhere it is ignored, and the general price is shown.
 */
const nightPrice = ({ lodging, nightPriceFrom }: MapProvider) => (lodging ? nightPriceFrom : null);

/**
 * The texts are empty where nothing is known, and the filter at the end drops such a metric with
 * its label. A lodging with a night price of 4800 and a general one of 3000 shows the 4800,
 * labelled as per night; without the first it shows the 3000 as services.
 */
export function placeFacts(place: MapProvider, rider: LatLng | null): Metric[] {
  const night = nightPrice(place);
  return [
    {
      value: starsText(place.rating),
      label: place.reviews ? counted(place.reviews, 'отзыв', 'отзыва', 'отзывов') : 'рейтинг',
    },
    { value: from(night || place.priceFrom), label: night ? 'за ночь' : 'услуги' },
    { value: rider && isPlaced(place) ? mapKm(haversineM(rider, place)) : '', label: 'от вас' },
  ].filter(({ value }) => value);
}

/** A place's line in a list. */
export const placeLine = (place: MapProvider): string =>
  dotted(place.city, starsText(place.rating), from(nightPrice(place), ' за ночь') || from(place.priceFrom));

export function chipsOf(place: MapProvider): (Labelled & { color: string })[] {
  const kinds = placeTypes(place);
  // A single kind is already named in the subtitle, so chips would repeat it, unless the place
  // lists service types.
  if (kinds.length < 2 && !place.serviceTypes?.length) return [];
  // Gives a list of one or none, so that spreading it leaves out what does not apply. The `base`
  // kind is split into rental and training: a trainer with lodging gets the training and lodging
  // chips.
  const chip = (applies: boolean, label: string, kind: PlaceKind, icon: IconName = KINDS[kind].icon) =>
    applies ? [{ label, icon, color: KINDS[kind].color }] : [];
  return [
    ...chip(rents(place), 'Прокат', 'base'),
    ...chip(teaches(place), 'Обучение', 'base', 'school'),
    ...chip(kinds.includes('lodging'), 'Проживание', 'lodging'),
    ...chip(kinds.includes('service'), 'Сервис', 'service'),
    ...chip(kinds.includes('guide'), 'Гид', 'guide'),
  ];
}

/**
 * The set drops repeated keys, which would show an amenity twice and clash as React keys. `own`
 * finds only the table's own entries, not inherited names.
 */
export const amenitiesOf = ({ lodging, amenities }: MapProvider): Labelled[] =>
  lodging ? [...new Set(amenities ?? [])].flatMap((key) => own(LODGING_AMENITIES, key) ?? []) : [];
