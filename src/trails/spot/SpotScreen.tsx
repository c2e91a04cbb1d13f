import { router, useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { openWebAddress } from '@/core/links/links';
import { useApi } from '@/core/load/useApi';
import { diffColorOf } from '@/maps/difficulty';
import { ContactsSheet, useContacts } from '@/service/provider/ContactsSheet';
import { NOT_A_PARTY } from '@/service/provider/vocabulary';
import { API_URL } from '@/settings';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { LevelDot } from '../LevelDot';
import { MapPage, NoLines, OrMissing, PlaceLine } from '../MapPage';
import { type CommunityTrack, type Spot, type SpotDetail } from '../records';
import { tracksText } from '../words';
import { previewLines, regionText, ridesText, trackLine } from './facts';
import { ProviderCard } from './ProviderCard';

export function SpotScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = useApi<SpotDetail>(apiPath`/spots/${id}`, { onFocus: false });
  const detail = query.data;
  return (
    <OrMissing query={query} missing="Локация не найдена">
      {detail?.spot ? <SpotPage key={id} {...detail} spot={detail.spot} /> : null}
    </OrMissing>
  );
}

function SpotPage({ spot, tracks, providers }: SpotDetail & { spot: Spot }) {
  const { openContacts, sheet } = useContacts();
  const lines = useMemo(() => previewLines(tracks ?? []), [tracks]);
  return (
    <>
      <MapPage mapHeight={240} lines={lines} noLines={<NoLines />}>
        <Column gap={4}>
          <Txt role="heading" kind="title">
            {spot.name}
          </Txt>
          <PlaceLine text={regionText(spot)} />
        </Column>
        <Row wrap gap={6}>
          <Pill icon="git-branch-outline" color={C.acc} label={tracksText(spot.tracks ?? 0)} />
          {spot.rides ? <Pill icon="people-outline" label={ridesText(spot.rides)} /> : null}
        </Row>
        {spot.description ? <Txt color={C.mu}>{spot.description}</Txt> : null}
        <SectionTitle>Популярные треки</SectionTitle>
        {tracks?.length ? <Tracks tracks={tracks} /> : null}
        <SectionTitle>Услуги на локации</SectionTitle>
        {providers?.length ? (
          providers.map((one) => <ProviderCard key={one.id} provider={one} onContacts={openContacts} />)
        ) : (
          <NoProviders />
        )}
        <Txt kind="note" center>
          {NOT_A_PARTY}
        </Txt>
      </MapPage>
      <ContactsSheet {...sheet} />
    </>
  );
}

const Tracks = ({ tracks }: { tracks: CommunityTrack[] }) => (
  <Panel flush>
    {tracks.map((track, i) => (
      <ListRow
        key={track.id}
        divided={i > 0}
        left={<LevelDot color={diffColorOf(track.difficulty)} />}
        title={track.title ?? ''}
        sub={trackLine(track)}
        onPress={() => router.navigate(apiPath`/track/${track.id}`)}
      />
    ))}
  </Panel>
);

const NoProviders = () => (
  <Panel style={styles.invitation}>
    <Icon name="briefcase-outline" size={26} color={C.mu2} />
    <Txt kind="bodySm" color={C.mu} center>
      Здесь пока нет гидов, прокатов и других услуг.
    </Txt>
    <Button
      look="tinted"
      label="Работаете на этой локации? Разместите услуги"
      onPress={() => void openWebAddress(`${API_URL}/lk`).catch(() => {})}
    />
  </Panel>
);

const styles = StyleSheet.create({ invitation: { alignItems: 'center' } });
