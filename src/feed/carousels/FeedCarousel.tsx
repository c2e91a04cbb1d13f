/*
 * Draws one horizontal strip of events, teams or riders. The carousel's kind selects the card
 * component, the link beside the heading and the closing card, while the items come straight from
 * the carousel. Weather is fetched once for the strip and handed to the event cards by item id.
 */
import { router } from 'expo-router';
import { memo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { useWeather } from '@/events/weather/useWeather';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Carousel, type CarouselItem } from '../records';
import { forecastPoints } from './cardTexts';
import { EventCard } from './EventCard';
import { RiderCard } from './RiderCard';
import { STRIP, StripCard, StripHeading } from './strip';
import { TeamCard } from './TeamCard';

/**
 * `h` repeats the minimum height of the strip's cards, 190 for teams and 164 for riders. Change
 * them together, or the closing card will stand out from its neighbours.
 */
type Tail = { icon: IconName; label: string; to: string; h: number };

/**
 * Both parts are optional: events have a link but no closing card, riders the reverse, and teams
 * have both.
 */
const WAYS_ON: Record<string, { all?: string; tail?: Tail }> = {
  EVENTS: { all: '/calendar' },
  TEAMS: { all: '/teams', tail: { icon: 'add', label: 'Создать команду', to: '/teams', h: 190 } },
  RIDERS: { tail: { icon: 'trophy', label: 'Рейтинг райдеров', to: '/rating', h: 164 } },
};

/**
 * An item without an id is keyed by its place in the list; `??` lets an id of 0 count as an id.
 */
const keyOf = ({ id }: CarouselItem, index: number) => String(id ?? index);

/** Events, teams or riders, between two posts. */
export const FeedCarousel = memo(function FeedCarousel({ carousel }: { carousel: Carousel }) {
  const title = carousel.title ?? '';
  // The empty object lets a kind without an entry be taken apart as well; it then gets neither
  // link nor closing card.
  const { all, tail } = own(WAYS_ON, carousel.kind) ?? {};
  // Called for team and rider strips too, since a hook can't be skipped by kind. The result also
  // goes to `extraData`, which tells the list that its rows depend on more than `data`.
  const weather = useWeather(forecastPoints(carousel));

  // The choice goes by the carousel's kind, not by the item, and events are the fallback: a kind
  // other than the two named is drawn with event cards.
  function cardOf({ item }: { item: CarouselItem }) {
    if (carousel.kind === 'RIDERS') return <RiderCard item={item} />;
    if (carousel.kind === 'TEAMS') return <TeamCard item={item} />;
    return <EventCard item={item} weather={own(weather, item.id)} />;
  }
  return (
    <View>
      <StripHeading title={title.toUpperCase()} right={all ? <AllLink title={title} to={all} /> : null} />
      <FlatList
        {...STRIP}
        data={listOf(carousel.items)}
        keyExtractor={keyOf}
        renderItem={cardOf}
        extraData={weather}
        initialNumToRender={4}
        windowSize={3}
        ListFooterComponent={tail ? <TailCard {...tail} /> : null}
      />
    </View>
  );
});

const AllLink = ({ title, to }: { title: string; to: string }) => (
  <Pressable
    role="link"
    aria-label={`${title}: смотреть все`}
    hitSlop={{ top: 10, bottom: 10, left: 8, right: 8 }}
    onPress={() => router.navigate(to)}
  >
    <Txt kind="bodySm" weight="700" color={C.accTxt}>
      Все
    </Txt>
  </Pressable>
);

const TailCard = ({ icon, label, to, h }: Tail) => (
  <StripCard to={to} label={label} style={[styles.tail, { height: h }]}>
    <View style={styles.tile}>
      <Icon name={icon} size={18} color={C.mu} />
    </View>
    <Txt kind="caption" color={C.mu} center>
      {label}
    </Txt>
  </StripCard>
);

/**
 * `as const` keeps the words as literal types; as plain strings they would not fit the style types
 * where this is spread.
 */
const centred = { alignItems: 'center', justifyContent: 'center' } as const;

const styles = StyleSheet.create({
  tail: { ...centred, width: 116, gap: 10, borderStyle: 'dashed', borderColor: C.brd2 },
  tile: { ...centred, width: 40, height: 40, borderRadius: 12, backgroundColor: C.bg3 },
});
