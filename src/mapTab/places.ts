/*
 * Sorts a place of the catalogue into kinds from its service types, role and flags, and holds how
 * each kind is named, coloured and drawn. placeTypes gives at least one kind, while onTypes, which
 * drops those with their layer off, may give none.
 */
import { type BadgeCorner } from '@/maps/view/types';
import { type ExtraIconName } from '@/ui/icons/ExtraIcon';
import { C, tone } from '@/ui/theme';

import { type LayerKey, type MapLayers } from './choice';
import { type MapProvider } from './records';
import { type Forms } from './words';

// What a place of the catalogue is. One place may be a base, a lodging and a workshop at once.

export type PlaceKind = BadgeCorner;
type Kind = { layer: LayerKey; label: string; forms: Forms; color: string; icon: ExtraIconName };

/**
 * The order of the keys matters: KIND_ORDER takes it over, so base comes before lodging, service
 * and guide when a place is several.
 */
export const KINDS: Record<PlaceKind, Kind> = {
  base: { layer: 'bases', label: 'База', forms: ['база', 'базы', 'баз'], color: C.gold, icon: 'motorbike' },
  lodging: {
    layer: 'lodging',
    label: 'Гостиница',
    forms: ['гостиница', 'гостиницы', 'гостиниц'],
    color: tone('#ec4899', '#c0287a'),
    icon: 'bed',
  },
  service: {
    layer: 'service',
    label: 'Сервис',
    forms: ['сервис', 'сервиса', 'сервисов'],
    color: tone('#9aa3ad', '#5b6470'),
    icon: 'wrench',
  },
  guide: {
    layer: 'guides',
    label: 'Гид',
    forms: ['гид', 'гида', 'гидов'],
    color: '#4a90f0',
    icon: 'compass-outline',
  },
};

export const KIND_ORDER = Object.keys(KINDS) as PlaceKind[];

/**
 * Missing serviceTypes count as offering nothing.
 */
const offers = ({ serviceTypes }: MapProvider, type: string) => Boolean(serviceTypes?.includes(type));
export const rents = (place: MapProvider): boolean => offers(place, 'RENTAL');
export const teaches = (place: MapProvider): boolean => offers(place, 'TRAINING') || place.role === 'TRAINER';
const repairs = (place: MapProvider) => offers(place, 'SERVICE') || place.role === 'SERVICE';

export function placeTypes(place: MapProvider): [PlaceKind, ...PlaceKind[]] {
  const is = {
    base: rents(place) || teaches(place),
    lodging: place.lodging,
    service: repairs(place),
    guide: place.guide,
  };
  // The default applies when no kind fits: a GUIDE role without the guide flag gives guide,
  // anything else base. A place that rents and lodges gives base, then lodging.
  const [first = place.role === 'GUIDE' ? 'guide' : 'base', ...more] = KIND_ORDER.filter((kind) => is[kind]);
  return [first, ...more];
}

/** The kinds whose layer is on. The place is drawn as the first of them. */
export const onTypes = (place: MapProvider, layers: MapLayers): PlaceKind[] =>
  placeTypes(place).filter((kind) => layers[KINDS[kind].layer]);

/**
 * The first match wins: a base that both rents and teaches shows the motorbike.
 */
export function baseIcon(place: MapProvider): ExtraIconName {
  if (rents(place)) return 'motorbike';
  if (teaches(place)) return 'school';
  if (repairs(place)) return 'wrench';
  return offers(place, 'GUIDING') ? 'compass-outline' : 'home-variant';
}
