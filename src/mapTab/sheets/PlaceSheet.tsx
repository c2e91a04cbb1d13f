/*
 * Shows one provider: its name and marks, the facts, chips and amenities worked out in `facts`,
 * and then what the rider can do. He can leave for the provider's page, build a route, or go back
 * to the map to see the trails nearby. Sections without content are left out whole.
 */
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { track } from '@/core/session/appEvents';
import { dotted } from '@/core/text/names';
import { type LatLng } from '@/geo/distance';
import { isPlaced } from '@/geo/place';
import { buildRoute } from '@/ui/buildRoute';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { KINDS, type PlaceKind, placeTypes } from '../places';
import { type MapProvider } from '../records';
import { type Tab } from '../tab';
import { amenitiesOf, chipsOf, placeFacts } from './facts';
import { Facts, Footnote, Head, SmallButton, SmallButtons } from './parts';

const CONTACT: Record<PlaceKind, string> = {
  base: 'Связаться с базой',
  lodging: 'Связаться с гостиницей',
  service: 'Связаться с сервисом',
  guide: 'Связаться с гидом',
};

export function PlaceSheet({
  tab,
  place,
  position,
}: {
  tab: Tab;
  place: MapProvider;
  position: LatLng | null;
}) {
  // A place may be of several kinds; the first one names it in the subtitle, on the contact button
  // and in the counted event. `placeTypes` has to give at least one, as `KINDS[kind]` is read
  // unchecked.
  const [kind] = placeTypes(place);
  const chips = chipsOf(place);
  const amenities = amenitiesOf(place);
  const openPage = () => tab.leaveFor(apiPath`/provider/${place.id}`);

  // Counts the wish for contact, then opens the same page as the details button.
  function contact() {
    track('contact_open', { kind: KINDS[kind].label });
    openPage();
  }

  // Offered only for a placed provider. The sheet closes so that it does not cover the flight.
  // Zoom 12.5 is above the 9 from which `useAreaTrails` asks for trails, and the layer must be on
  // as well, for `useContent` gives no trails without it.
  function showTrails({ lat, lng }: LatLng) {
    tab.close();
    tab.fly(lat, lng, 12.5);
    tab.showLayer('trails');
  }

  return (
    <>
      <Head title={place.name ?? ''} sub={dotted(KINDS[kind].label, place.city)}>
        {place.verified ? <Pill small label="✓ Подтверждён" color={HUE.green} /> : null}
        {place.forRiders ? <Pill small label="✓ Для эндуристов" color={C.acc} /> : null}
      </Head>
      <Facts items={placeFacts(place, position)} />
      {chips.length ? (
        <Row wrap gap={6}>
          {chips.map((chip) => (
            <Pill key={chip.label} {...chip} outlined />
          ))}
        </Row>
      ) : null}
      {amenities.length ? (
        <Row wrap gap={0}>
          {amenities.map(({ label, icon }) => (
            <Row key={label} style={styles.amenity}>
              <Icon name={icon} size={17} color={C.mu} />
              <Txt kind="bodySm">{label}</Txt>
            </Row>
          ))}
        </Row>
      ) : null}
      <Button label={CONTACT[kind]} icon="call" onPress={contact} />
      <SmallButtons>
        {isPlaced(place) ? (
          <>
            <SmallButton
              label="Построить маршрут"
              icon="navigate-outline"
              onPress={() => buildRoute(place.lat, place.lng)}
            />
            <SmallButton label="Тропы рядом" icon="map-marker-path" onPress={() => showTrails(place)} />
          </>
        ) : null}
        <SmallButton label="Подробнее" icon="information-circle-outline" onPress={openPage} />
      </SmallButtons>
      <Footnote>Оплата услуг производится напрямую. OSTRA.VELUND не является стороной сделки.</Footnote>
    </>
  );
}

/**
 * Two columns: two halves fill the row exactly, so the row's gap has to be 0, or the second would
 * wrap to a line of its own. The space between them comes from the padding.
 */
const styles = StyleSheet.create({ amenity: { width: '50%', paddingVertical: 4, paddingRight: 6 } });
