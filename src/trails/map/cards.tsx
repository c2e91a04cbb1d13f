import { router } from 'expo-router';
import { memo, type ReactNode } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Id, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { startDay } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { surfaceLabel } from '@/maps/difficulty';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { LevelDot } from '../LevelDot';
import { type CommunityTrack } from '../records';
import { starsText } from '../words';
import { type Base, baseName } from './badges';
import { layerTypeOf } from './eventLayer';
import { type Card, levelColor } from './lists';

export const CARD_HEIGHT = 64;

type CardViewProps = {
  mark: ReactNode;
  title?: string | null;
  sub: string;
  spoken: string;
  onPress: () => void;
  onLongPress?: () => void;
  selected?: boolean;
  /** A button of its own at the end. */
  right?: ReactNode;
};

const CardView = ({ mark, title, sub, spoken, selected, right, ...press }: CardViewProps) => (
  <View style={[styles.card, selected && styles.selected]}>
    <Pressable role="button" aria-label={spoken} aria-selected={selected} {...press} style={styles.main}>
      {mark}
      <Column grow gap={2}>
        <Txt weight="700" lines={1} maxFontSizeMultiplier={1.2}>
          {title}
        </Txt>
        <Txt kind="note" color={C.mu} lines={1} maxFontSizeMultiplier={1.2}>
          {sub}
        </Txt>
      </Column>
    </Pressable>
    {right}
  </View>
);

function EventCard({ event }: { event: EventRecord }) {
  const { label, color } = layerTypeOf(event);
  return (
    <CardView
      mark={
        <Txt
          kind="caption"
          weight="800"
          color={readable(color)}
          center
          style={styles.day}
          maxFontSizeMultiplier={1.1}
        >
          {startDay(event) || '—'}
        </Txt>
      }
      title={event.title}
      sub={dotted(label, event.city)}
      spoken={`Событие ${event.title}. Открыть`}
      onPress={() => router.navigate(apiPath`/event/${event.id}`)}
    />
  );
}

const BaseCard = ({ base }: { base: Base }) => (
  <CardView
    mark={<Icon name="home" size={18} color={C.gold} />}
    title={baseName(base)}
    sub={dotted(base.services ? `услуг: ${base.services}` : 'база · прокат', base.city)}
    spoken={`База ${baseName(base)}. Открыть профиль`}
    onPress={() => router.navigate(apiPath`/provider/${base.id}`)}
  />
);

type TrackCardProps = { track: CommunityTrack; selected: boolean; onHighlight: (id: Id) => void };

const TrackCard = memo(function TrackCard({ track, selected, onHighlight }: TrackCardProps) {
  const { id, title, distanceM, surface, aggRating } = track;
  const km = distanceM ? (distanceM / 1000).toFixed(1) : '';
  const open = () => router.navigate(apiPath`/track/${id}`);
  return (
    <CardView
      mark={<LevelDot color={levelColor(track) ?? C.mu2} />}
      title={title}
      sub={dotted(km && `${km} км`, surfaceLabel(surface) ?? surface, starsText(aggRating))}
      spoken={`Трек ${title}, ${km && `${km} километра`}. Нажмите — выделить, удерживайте — открыть`}
      selected={selected}
      onPress={() => onHighlight(id)}
      onLongPress={open}
      right={
        <IconButton
          bare
          size={38}
          icon="chevron-forward"
          color={C.mu}
          label={`Открыть трек ${title}`}
          onPress={open}
        />
      }
    />
  );
});

type CardRowProps = { cards: Card[]; highlighted: Id | null; onHighlight: (id: Id) => void };

export function CardRow({ cards, highlighted, onHighlight }: CardRowProps) {
  function renderCard({ item }: { item: Card }) {
    if ('event' in item) return <EventCard event={item.event} />;
    if ('base' in item) return <BaseCard base={item.base} />;
    return (
      <TrackCard track={item.track} selected={sameId(item.track.id, highlighted)} onHighlight={onHighlight} />
    );
  }
  return (
    <FlatList
      horizontal
      data={cards}
      renderItem={renderCard}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.row}
    />
  );
}

const styles = StyleSheet.create({
  row: { paddingHorizontal: 8 },
  card: {
    width: 230,
    height: CARD_HEIGHT,
    marginHorizontal: 4,
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 4,
    borderRadius: T.radius.lg,
    borderWidth: 1.5,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  selected: { borderColor: C.acc },
  main: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 12,
  },
  day: { width: 30, flexShrink: 0 },
});
