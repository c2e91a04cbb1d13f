import { router, useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { hasRideScreen, notePress, openRide } from '@/core/dock/rideRequest';
import { goToTab, useGoBack } from '@/core/links/goBack';
import { type Query, useApi } from '@/core/load/useApi';
import { useUnifiedMap } from '@/core/session/unifiedMap';
import { openReport } from '@/moderation/report';
import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { SmartImage } from '@/ui/media/SmartImage';
import { runAction, useAction } from '@/ui/sheets';
import { C, C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { addFavourite, FAVOURITE_TRACKS, removeFavourite } from '../favourites';
import { MapPage, OrMissing, PlateButton } from '../MapPage';
import { type CommunityTrack, type CommunityTrackDetail } from '../records';
import { AreaDownload } from './AreaDownload';
import { hasLine, spotOffer, trackLines } from './facts';
import { DifficultySpread, TrackFigures, TrackHead, Verdicts } from './TrackFacts';
import { TrackReviews } from './TrackReviews';

const pathOf = (id: string) => apiPath`/community-tracks/${id}`;

export function TrackDetailScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = useApi<CommunityTrackDetail>(pathOf(id), { onFocus: false });
  const track = query.data?.track;
  return (
    <OrMissing query={query} missing="Трек не найден">
      {track ? <TrackPage key={id} id={id} track={track} query={query} /> : null}
    </OrMissing>
  );
}

type TrackProps = { id: string; track: CommunityTrack };
type TrackPageProps = TrackProps & { query: Query<CommunityTrackDetail> };

function TrackPage(props: TrackPageProps) {
  const { id, track, query } = props;
  const { points, route, difficulty } = track;
  const detail = query.data!;
  const { spot } = detail;
  const lines = useMemo(() => trackLines({ points, route, difficulty }), [points, route, difficulty]);
  return (
    <MapPage mapHeight={280} lines={lines} right={<Favourite {...props} />}>
      <TrackHead track={track} />
      <TrackFigures track={track} />
      <Verdicts track={track} />
      <DifficultySpread votes={detail.difficultyDist} />
      {track.description ? <Txt color={C.mu}>{track.description}</Txt> : null}
      {spot ? (
        <Panel flush>
          <ListRow
            icon="trail-sign-outline"
            color={C.acc}
            title={spot.name ?? ''}
            sub={spotOffer(spot)}
            onPress={() => router.navigate(apiPath`/spot/${spot.id}`)}
          />
        </Panel>
      ) : null}
      <WaysOn id={id} track={track} />
      <AreaDownload lines={lines} />
      <Photos urls={track.photoUrls} />
      <TrackReviews path={pathOf(id)} detail={detail} reload={query.reload} />
      <ReportOrDelete id={id} track={track} />
    </MapPage>
  );
}

function Favourite({ id, track: { favorite }, query }: TrackPageProps) {
  const [busy, run] = useAction();
  async function toggleFav() {
    await (favorite ? removeFavourite(id) : addFavourite(id));
    query.setData((now) => ({ ...now, track: now.track && { ...now.track, favorite: !favorite } }));
  }
  const [phrase, text] = favorite
    ? ['убрать из избранного', 'Убрано из избранного']
    : ['добавить в избранное', 'В избранном — найдёте в «Загрузить трек» на записи'];
  return (
    <PlateButton
      icon={favorite ? 'star' : 'star-outline'}
      label={favorite ? 'Убрать из избранного' : 'В избранное'}
      color={favorite || busy ? C_DARK.gold : '#ffffff'}
      busy={busy}
      onPress={() =>
        void run(toggleFav, { phrase, done: { text, tone: 'ok' }, drop: [pathOf(id), FAVOURITE_TRACKS] })
      }
    />
  );
}

function WaysOn({ id, track }: TrackProps) {
  const unified = useUnifiedMap();
  function follow() {
    if (hasRideScreen()) return openRide({ autostart: unified ? 1 : undefined, communityTrack: id });
    notePress();
    router.navigate(
      unified ? apiPath`/ride?autostart=1&communityTrack=${id}` : apiPath`/ride?communityTrack=${id}`,
    );
  }
  return (
    <>
      {hasLine(track) ? (
        <Button icon="navigate" label={unified ? 'Ехать по тропе' : 'Поехать по треку'} onPress={follow} />
      ) : null}
      {unified ? (
        <Button
          look="plain"
          icon="map-outline"
          label="На карте"
          onPress={() => goToTab(apiPath`/map?track=${id}`)}
        />
      ) : null}
    </>
  );
}

const Photos = ({ urls }: { urls?: string[] | null }) =>
  urls?.length ? (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.photos}
    >
      {urls.map((uri, i) => (
        <SmartImage key={i} uri={uri} style={styles.photo} />
      ))}
    </ScrollView>
  ) : null;

function ReportOrDelete({ id, track }: TrackProps) {
  const goBack = useGoBack();
  const report = () => openReport({ title: 'Что не так с треком?', path: `${pathOf(id)}/report` });
  async function remove() {
    const isDone = await runAction(() => write.delete(pathOf(id)), {
      confirm: {
        title: 'Удалить трек?',
        body: 'Действие необратимо.',
        confirmLabel: 'Удалить',
        cancelLabel: 'Отмена',
        tone: 'danger',
      },
      drop: ['/community-tracks', '/spots', FAVOURITE_TRACKS],
    });
    if (isDone) goBack();
  }
  return (
    <Row style={styles.last}>
      <Button grow look="plain" icon="flag-outline" label="Пожаловаться" onPress={report} />
      {track.canDelete ? (
        <Button grow look="tinted" icon="trash-outline" label="Удалить" onPress={remove} />
      ) : null}
    </Row>
  );
}

const styles = StyleSheet.create({
  strip: { marginHorizontal: -16 },
  photos: { gap: 8, paddingHorizontal: 16 },
  photo: { width: 130, height: 90, borderRadius: T.radius.md },
  last: { marginTop: 8 },
});
