/*
 * Shows where the race is held, with a button that opens the route and a note once the offline map
 * is loaded; it draws nothing when no place is known.
 */
import { type PageProps } from '@/events/context/context';
import { placeName } from '@/events/page/placeName';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

export function Place({ ctx: { event, mapPack, openMaps } }: PageProps) {
  // The city stands in when placeName yields nothing. It is then the title, so the subtitle drops
  // it to avoid saying it twice.
  const place = placeName(event.address) ?? event.city;
  if (!place) return null;
  const hasMap = mapPack.status === 'done';
  // The loose null test lets a latitude of 0 count as a location, while null and undefined do not.
  // A cancelled race gets no route button.
  const hasWay = (event.locationLat != null || Boolean(event.address)) && event.status !== 'CANCELLED';
  return (
    <Panel flush>
      <ListRow
        oneLine
        icon="location"
        color={C.acc}
        title={place}
        sub={hasMap || place === event.city ? null : event.city}
        actions={
          hasWay && (
            <Button
              small
              look="tinted"
              icon="navigate"
              label="Маршрут"
              spoken="Маршрут до места гонки"
              onPress={openMaps}
            />
          )
        }
      >
        {hasMap ? (
          <Txt kind="caption" color={HUE.green}>
            Карта загружена · работает без сети
          </Txt>
        ) : null}
      </ListRow>
    </Panel>
  );
}
