import { useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { dotted } from '@/core/text/names';
import { EventPageRow } from '@/events/cards/EventPageRow';
import { type EventRecord } from '@/events/records/event';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LoadFailed } from '@/ui/LoadFailed';
import { Pill } from '@/ui/Pill';
import { Screen, ScreenScroll } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { notePosts } from '../atWork';
import { cpNumbered, cpTitle, raceDayName } from '../cpTitle';
import { openScanner } from '../openScanner';
import { prepareScanners } from '../prepareScanners';
import { loadPlaces, type SavedPlaces, savePlaces } from '../queue/saved';
import { racePhase } from '../racePhase';
import { type MarshalAssignment } from '../records';
import { groupsOf, postsOf, type RoleAnswer } from './groups';

function cpMeta(post: MarshalAssignment): { label: string; icon: IconName; color: string } {
  if (post.type === 'START') return { label: 'СТАРТ', icon: 'play', color: HUE.green };
  if (post.type === 'FINISH') return { label: 'ФИНИШ', icon: 'flag', color: C.acc };
  return { label: cpNumbered(post), icon: 'location', color: HUE.blue };
}

type PostRowProps = { post: MarshalAssignment; day: string; isOff: boolean; onPress: () => void };

function PostRow({ post, day, isOff, onPress }: PostRowProps) {
  const { label, icon, color } = cpMeta(post);
  return (
    <Panel flush style={isOff && { opacity: 0.45 }}>
      <ListRow
        oneLine
        icon={icon}
        color={color}
        title={cpTitle(post, post.isQual)}
        sub={dotted(day, isOff ? 'Сейчас не идёт' : 'Открыть сканер')}
        right={
          <Row gap={6}>
            <Pill small label={label} color={color} />
            <Icon name="chevron-forward" size={16} color={C.mu2} />
          </Row>
        }
        onPress={onPress}
      />
    </Panel>
  );
}

const placeOf = (point: MarshalAssignment) => {
  const isQual = Boolean(point.isQual);
  return { id: (isQual ? point.qualId : point.id) ?? '', isQual, point };
};

/** The places at which the marshal stands at one race. */
export function MarshalCheckpointsScreen() {
  const { id = '' } = useLocalSearchParams<{ id?: string }>();
  const event = useApi<EventRecord & { event?: EventRecord }>(apiPath`/events/${id}`, { onFocus: false });
  const role = useApi<RoleAnswer>(apiPath`/events/${id}/my-role`, { onFocus: false });
  const heard = role.data?.checkpoints;
  useEffect(() => void prepareScanners(id, listOf(heard).map(placeOf)), [id, heard]);
  useEffect(() => {
    if (event.data) void savePlaces(id, { event: event.data });
  }, [id, event.data]);
  const [saved, setSaved] = useState<SavedPlaces | null>(null);
  useEffect(() => void loadPlaces(id).then(setSaved), [id]);
  const posts = postsOf(role.data, saved);
  // Without an answer the app itself may have opened them, and would do so for days.
  const isAtWork = Boolean(role.data) && listOf(posts).length > 0;
  useEffect(() => {
    if (isAtWork) notePosts(id);
  }, [id, isAtWork]);
  const answer = event.data ?? saved?.event;
  const scheduled = answer?.event ?? answer;
  const groups = groupsOf(listOf(posts), racePhase(scheduled));
  const open = (post: MarshalAssignment) => {
    const place = placeOf(post);
    void openScanner(id, place.id, place.isQual, racePhase(scheduled));
  };

  return (
    <Screen title="МОИ ВЫХОДЫ НА КП">
      {(!posts && role.loading) || (!answer && event.loading) ? (
        <Spinner size="large" style={{ flex: 1 }} />
      ) : !posts ? (
        <LoadFailed onRetry={() => void Promise.all([event.reload(), role.reload()])} />
      ) : (
        <ScreenScroll>
          <Txt kind="title" lines={2}>
            {answer?.title?.toUpperCase()}
          </Txt>
          {groups.map(({ isQual, isOff, label, posts }) => (
            <Column key={String(isQual)}>
              {label ? (
                <Txt role="heading" kind="label" color={isQual ? HUE.blue : C.mu} style={{ marginTop: 8 }}>
                  {label}
                </Txt>
              ) : null}
              {posts.map((post) => (
                <PostRow
                  key={post.id}
                  post={post}
                  day={isQual ? '' : raceDayName(scheduled, post.day)}
                  isOff={isOff}
                  onPress={() => open(post)}
                />
              ))}
            </Column>
          ))}
          <Panel flush>
            <EventPageRow eventId={id} />
          </Panel>
        </ScreenScroll>
      )}
    </Screen>
  );
}
