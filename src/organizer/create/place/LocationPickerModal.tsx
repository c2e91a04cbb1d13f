import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { usePressLock } from '@/core/load/pressLock';
import { useStore } from '@/core/state/store';
import { useLatest } from '@/core/state/useLatest';
import { dotted } from '@/core/text/names';
import { type LatLng } from '@/geo/distance';
import OstraMap from '@/maps/view/OstraMap';
import { type OstraMapProps } from '@/maps/view/types';
import { locationService } from '@/platform/location/location';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { SearchField } from '@/ui/controls/SearchField';
import { type PickedLocation } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { SlideUpModal } from '@/ui/sheets/SlideUpModal';
import { C, SCHEME } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { badgesOf, knownPlaces, knownSpots, loadPlaces, readCoordinates, spotNameAt } from './places';

type LocationPickerProps = {
  visible: boolean;
  selected: PickedLocation | null;
  /** Only with the button below the map: whoever has just looked around closes the picker. */
  onSelect: (location: PickedLocation) => void;
  onClose: () => void;
  title?: string;
};

async function ownPosition(): Promise<LatLng | null> {
  if (!(await locationService.inUse.ask())) return null;
  const { coords } = (await locationService.lastKnown()) ?? (await locationService.current('balanced'));
  return { lat: coords.latitude, lng: coords.longitude };
}

const named = ({ lat, lng }: LatLng, name?: string | null): PickedLocation =>
  name ? { lat, lng, name } : { lat, lng };

/** Keep it mounted while the form is open: it remembers where the map was and what was searched for. */
export function LocationPickerModal(props: LocationPickerProps) {
  const { visible, selected, onSelect, title = 'Стартовая локация' } = props;
  const [looked, choose] = useState<PickedLocation | null>(null);
  const choice = looked ?? selected;
  function onClose() {
    choose(null);
    props.onClose();
  }
  const insets = useSafeAreaInsets();
  const places = useStore(knownPlaces);
  const spots = useStore(knownSpots);
  const badges = useMemo(() => badgesOf(places ?? [], spots ?? []), [places, spots]);
  const [text, setText] = useState('');
  const [notFound, setNotFound] = useState(false);
  const [searching, locked] = usePressLock();
  const [view, setView] = useState({ centre: null as LatLng | null, generation: 0 });
  const centreOn = (centre: LatLng) => setView(({ generation }) => ({ centre, generation: generation + 1 }));

  const chosen = useLatest(choice);
  const askedForPosition = useRef(false);
  const open = useEffectEvent(() => {
    loadPlaces();
    if (selected || view.centre || askedForPosition.current) return;
    askedForPosition.current = true;
    void ownPosition()
      .catch(() => null)
      .then((position) => position && !chosen.current && centreOn(position)); // never away from a chosen place
  });
  useEffect(() => void (visible && open()), [visible]);

  function apply(location: PickedLocation) {
    choose(location);
    centreOn(location);
    setNotFound(false);
    Keyboard.dismiss();
  }

  const search = () =>
    locked(async () => {
      const wanted = text.trim();
      if (!wanted) return;
      setNotFound(false);
      const before = chosen.current;
      const found = readCoordinates(wanted) ?? (await locationService.find(wanted).catch(() => null));
      if (chosen.current !== before) return; // the organiser got tired of waiting and tapped the map
      if (found) apply(found);
      else setNotFound(true);
    });

  function type(typed: string) {
    setText(typed);
    setNotFound(false);
  }

  return (
    <SlideUpModal visible={visible} onClose={onClose}>
      <Column style={[styles.head, { paddingTop: insets.top + 8 }]}>
        <Row gap={10}>
          <IconButton icon="close" label="Закрыть" onPress={onClose} />
          <Txt role="heading" kind="title" lines={1}>
            {title}
          </Txt>
        </Row>
        <Row>
          <SearchField
            placeholder="Место или координаты: 44.58, 39.13"
            aria-label="Место или координаты"
            clearLabel="Убрать"
            autoCapitalize="none"
            returnKeyType="search"
            value={text}
            onChangeText={type}
            onSubmitEditing={search}
            style={styles.fill}
          />
          <IconButton icon="arrow-forward" label="Найти" busy={searching} onPress={search} />
        </Row>
        <Txt kind="caption" color={notFound ? C.gold : C.mu}>
          {notFound
            ? 'Не нашли — попробуйте иначе или тапните по карте'
            : 'Тапните по карте, найдите место или выберите спот, базу или прокат'}
        </Txt>
      </Column>
      <View style={styles.fill}>
        <PickerMap
          key={view.generation}
          bottomInset={selected ? 0 : insets.bottom}
          opensOn={view.centre ?? selected}
          selectedPoint={choice}
          spotBadges={badges}
          onMapPress={(point) => choose(named(point, spotNameAt(spots ?? [], point)))}
          onSpotPress={({ lat, lng, name }) => apply(named({ lat: Number(lat), lng: Number(lng) }, name))}
        />
      </View>
      {choice ? (
        <Column gap={10} style={[styles.foot, { paddingBottom: insets.bottom + 12 }]}>
          <Txt kind="caption" color={C.mu} center style={styles.point}>
            {dotted(choice.name, `${choice.lat.toFixed(6)}, ${choice.lng.toFixed(6)}`)}
          </Txt>
          <Button
            label="Подтвердить место"
            icon="checkmark"
            onPress={() => {
              onSelect(choice);
              onClose();
            }}
          />
        </Column>
      ) : null}
    </SlideUpModal>
  );
}

/** It stays where it opened, whichever point is tapped afterwards. */
function PickerMap({ opensOn, ...map }: OstraMapProps & { opensOn: LatLng | null }) {
  const [region] = useState(opensOn);
  return (
    <OstraMap
      {...map}
      selectMode
      showUserLocation
      theme={SCHEME}
      initialRegion={region}
      style={StyleSheet.absoluteFill}
    />
  );
}

const styles = StyleSheet.create({
  head: { paddingHorizontal: 16, paddingBottom: 10 },
  fill: { flex: 1 },
  foot: { paddingHorizontal: 16, paddingTop: 12, borderTopWidth: 1, borderTopColor: C.brd },
  point: { fontFamily: 'monospace' },
});
