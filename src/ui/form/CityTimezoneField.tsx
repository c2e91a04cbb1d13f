/*
 * Shows an event's region and time zone in one line and opens sheets to change them. The parent
 * owns the values: the region is derived from `city` at each render, and changes go back through
 * the setters. One effect keeps the zone in step while `tzAuto` is on. Another looks up the region
 * of the meeting point, and `fill` decides whether it may replace what is there. `filledFor`
 * starts as the point at mount and moves on after a lookup that found a region, so that values
 * that came from the point can be told from those chosen by hand.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { regionAt } from '@/geo/regions/regionAt';
import { findRegion, pickTimezone } from '@/geo/regions/regions';
import { zoneLabel } from '@/geo/regions/zones';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { RegionSheet, ZoneSheet } from './regionSheets';
import { type PickedLocation } from './rows';

export type CityTimezoneFieldProps = {
  /** A region's name, or a text that may name one. */
  city: string;
  setCity: (name: string) => void;
  timezone: string;
  setTimezone: (tz: string) => void;
  /** The zone follows the region and the meeting point. */
  tzAuto: boolean;
  setTzAuto: (on: boolean) => void;
  location?: PickedLocation | null;
  /** Told whether `city` names a region. */
  setResolved?: (resolved: boolean) => void;
  /** Fill the region in from the meeting point. */
  autoFromPoint?: boolean;
};

const TYPING_MS = 700;

/** The region and the time zone of an event: found by the meeting point, changed by hand. */
export function CityTimezoneField(props: CityTimezoneFieldProps) {
  const { city, timezone, tzAuto, location, autoFromPoint = false } = props;
  // One state for both sheets, so at most one is visible. Each `onClose` clears only its own name:
  // a close that the region sheet reports after 'zone' was set leaves the zone sheet open.
  const [sheet, setSheet] = useState<'region' | 'zone' | null>(null);
  const region = findRegion(city);
  const resolved = region !== null;
  // Without a location both are NaN, which `byPoint` rejects. NaN equals nothing, so a first point
  // after none counts as moved; effect dependencies do treat NaN as the same and do not run again
  // for it.
  const { lat = NaN, lng = NaN } = location ?? {};
  const byPoint = autoFromPoint && Number.isFinite(lat) && Number.isFinite(lng);

  const report = useEffectEvent((now: boolean) => props.setResolved?.(now));
  useEffect(() => report(resolved), [resolved]);

  const zone = tzAuto ? pickTimezone(region, { lat, lng }) : null;
  // An effect event reads the newest `timezone` and setter without making the effect depend on
  // them.
  const followZone = useEffectEvent((tz: string) => tz !== timezone && props.setTimezone(tz));
  useEffect(() => void (zone && followZone(zone)), [zone, city, lat, lng]);

  // A region and a zone that are those of the point follow it when it moves. What was chosen by hand stays.
  const filledFor = useRef({ lat, lng });
  const fill = useEffectEvent((name: string, before: string | null) => {
    // A named region other than that of the last point was chosen by hand: neither it nor its zone
    // is touched.
    if (resolved && findRegion(before)?.name !== region.name) return;
    // With `tzAuto` off, a zone that differs from the last point's own was chosen by hand. One
    // that equals it still moves along below.
    const hasOwnZone = !tzAuto && timezone !== pickTimezone(region, filledFor.current);
    if (name !== city) props.setCity(name);
    // With `tzAuto` on, the zone effect above does the rest once the new region is drawn.
    if (!resolved || tzAuto) return;
    const next = pickTimezone(findRegion(name), { lat, lng });
    if (hasOwnZone && name !== city) props.setTzAuto(false);
    if (!hasOwnZone && next && next !== timezone) props.setTimezone(next);
  });
  useEffect(() => {
    const last = filledFor.current;
    const isMoved = lat !== last.lat || lng !== last.lng;
    // A region that is already named is looked up again only after the point has moved, so opening
    // a saved event changes nothing.
    if (!byPoint || (resolved && !isMoved)) return;
    let current = true;
    const wait = setTimeout(
      async () => {
        // The last point's region is needed too, for `fill` to compare with. If either lookup
        // fails, `name` is undefined and `filledFor` stays, so the next run still compares with
        // the old point.
        const [name, before] = await Promise.all([regionAt({ lat, lng }), regionAt(last)]).catch(() => []);
        if (!current || !name) return;
        fill(name, before ?? null);
        // Must follow `fill`, which still reads the old point from here.
        filledFor.current = { lat, lng };
      },
      city.trim() && !resolved ? TYPING_MS : 0,
    );
    return () => {
      // Clearing the timer does not stop a lookup that has begun; this flag makes its late answer
      // count for nothing.
      current = false;
      clearTimeout(wait);
    };
  }, [byPoint, lat, lng, city, resolved]);

  const source = !tzAuto ? 'вручную' : byPoint ? 'по точке сбора' : 'по региону';
  return (
    <>
      <Pressable
        role="button"
        aria-label="Регион проведения и часовой пояс — изменить"
        hitSlop={6}
        onPress={() => setSheet('region')}
        style={styles.caption}
      >
        <Icon name="globe-outline" size={15} color={C.mu} />
        <Text style={styles.text}>
          {region ? (
            <>
              Регион: <Text style={styles.strong}>{region.name}</Text> ·{' '}
              <Text style={styles.strong}>{zoneLabel(timezone)}</Text> · {source}
            </>
          ) : byPoint ? (
            'Регион не определён — выберите вручную'
          ) : (
            'Регион и часовой пояс определятся по точке сбора'
          )}
          {'\u00a0· ' /* no line begins with the dot */}
          <Text style={{ color: C.accTxt }}>изменить</Text>
        </Text>
      </Pressable>
      <RegionSheet
        visible={sheet === 'region'}
        region={region}
        point={byPoint ? { lat, lng } : null}
        onRegion={(name) => {
          props.setCity(name);
          props.setTzAuto(true);
        }}
        onAutomatic={() => props.setTzAuto(true)}
        onPosition={(at, name) => {
          const tz = tzAuto && pickTimezone(findRegion(name), at);
          if (tz) props.setTimezone(tz);
        }}
        onZoneOnly={() => setSheet('zone')}
        onClose={() => setSheet((now) => (now === 'region' ? null : now))}
      />
      <ZoneSheet
        visible={sheet === 'zone'}
        timezone={timezone}
        onAutomatic={tzAuto ? undefined : () => props.setTzAuto(true)}
        onZone={(tz) => {
          // Leaving the automatic mode makes `zone` null, so the effect cannot overwrite the
          // choice.
          props.setTimezone(tz);
          props.setTzAuto(false);
        }}
        onClose={() => setSheet((now) => (now === 'zone' ? null : now))}
      />
    </>
  );
}

const styles = StyleSheet.create({
  caption: { flexDirection: 'row', gap: 7, marginBottom: 11 },
  text: { flex: 1, color: C.mu, fontSize: 12.5, lineHeight: 18 },
  strong: { color: C.text, fontWeight: '700' },
});
