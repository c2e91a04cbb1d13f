/*
 * Decides what a press on a map badge does: open a sheet, show a list, move the camera or ask for
 * a closer zoom. The branches are tried in order, and the one that tests for a ride stands before
 * the last two, which would fly the camera.
 */
import { track } from '@/core/session/appEvents';
import { haversineM, type LatLng } from '@/geo/distance';
import { frameFor } from '@/trails/framing';
import { placeOfEvent } from '@/trails/mapEvents';
import { showToast } from '@/ui/sheets';

import { type Tab } from '../tab';
import { type Badge, TRAILS_ZOOM } from './badges';

const ONE_YARD_M = 300;
const LIST_FROM_ZOOM = 13;

/** No zoom would part them. */
const inOneYard = (places: readonly LatLng[]) =>
  places.every((one, i) => places.slice(i + 1).every((other) => haversineM(one, other) < ONE_YARD_M));

/** A single badge opens its sheet, a cluster comes nearer. During a ride the camera is the ride's. */
export function onBadge(tab: Tab, { provider, event, pGroup, evGroup, group, ...badge }: Badge): void {
  const { zoom } = tab.state.get();
  const isRiding = tab.overlay.get() !== null;
  const frame = (points: readonly LatLng[], leastZoom: number) => {
    // The frame that fits the points may be wider than the present view; leastZoom keeps a press
    // from moving back out.
    const whole = frameFor(points);
    tab.fly(whole.lat, whole.lng, Math.max(whole.zoom, leastZoom));
  };

  if (provider) {
    track('map_sheet', { kind: provider.lodging ? 'lodging' : provider.guide ? 'guide' : 'base' });
    tab.open({ kind: 'provider', p: provider });
  } else if (event) {
    track('map_sheet', { kind: 'event' });
    tab.open({ kind: 'event', e: event });
  } else if (pGroup) {
    // A ride gets the list at any zoom, since frame would move its camera.
    const asList = isRiding || zoom >= LIST_FROM_ZOOM || inOneYard(pGroup);
    if (asList) tab.open({ kind: 'list', title: badge.name ?? '', items: pGroup });
    else frame(pGroup, zoom + 1.5);
  } else if (isRiding) {
    showToast({ text: 'Приблизьте карту, чтобы увидеть по отдельности', tone: 'info' });
  } else if (evGroup) {
    frame(evGroup.map(placeOfEvent), zoom + 1.5);
  } else if (group) {
    const centres = group.map(({ center }) => center);
    if (group.length === 1) tab.fly(group[0].center.lat, group[0].center.lng, 11);
    else if (zoom < 9) tab.fly(badge.lat, badge.lng, Math.min(zoom + 2, 9.5));
    else frame(centres, TRAILS_ZOOM);
  }
}
