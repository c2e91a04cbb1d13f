/*
 * Builds the sheets that list what the map holds: one for a given set of places, one for
 * everything in view, split by layer. Trails, events and places are each turned into the same row
 * properties, so a single row list draws them all. A press on a row hands its record back to the
 * tab, whose state then holds the next sheet.
 */
import { StyleSheet, View } from 'react-native';

import { typeColor } from '@/events/vocabulary';
import { diffColorOf } from '@/maps/difficulty';
import { ChipRow } from '@/ui/controls/ChipRow';
import { type IconName } from '@/ui/Icon';
import { ListRow, type ListRowProps } from '@/ui/ListRow';

import { type LayerKey } from '../choice';
import { filledLists, type InViewLists } from '../layers/inView';
import { KINDS, placeTypes } from '../places';
import { type MapProvider } from '../records';
import { pressed, type Tab } from '../tab';
import { eventLine, levelText } from '../words';
import { placeLine } from './facts';
import { Footnote, Head } from './parts';

const SEGMENTS: Record<LayerKey, string> = {
  trails: 'Тропы',
  bases: 'Базы',
  lodging: 'Проживание',
  service: 'Сервис',
  guides: 'Гиды',
  events: 'События',
};

/**
 * Lodging wins over the rest. The person icon needs both the guide data and the role GUIDE; a
 * provider with only one of them gets the house.
 */
const iconOf = ({ lodging, guide, role }: MapProvider): IconName =>
  lodging ? 'bed-outline' : guide && role === 'GUIDE' ? 'person-outline' : 'home-outline';

/**
 * The colour follows the first of the place's types, so `placeTypes` has to return at least one:
 * with an empty list the lookup of `color` would throw.
 */
const placeRow = (tab: Tab, p: MapProvider): ListRowProps => ({
  title: (p.name ?? '') + (p.verified ? '  ✓' : ''),
  sub: placeLine(p),
  icon: iconOf(p),
  color: KINDS[placeTypes(p)[0]].color,
  onPress: () => tab.open({ kind: 'provider', p }),
});

/**
 * Trails and events have shapes of their own and return early. The four keys left all hold places,
 * which is what lets the last line index `lists` by key.
 */
function rowsOf(tab: Tab, lists: InViewLists, key: LayerKey): ListRowProps[] {
  if (key === 'trails') {
    return lists.trails.map((trail) => ({
      title: trail.title || 'Тропа',
      sub: levelText(trail.difficulty) || 'Тропа',
      icon: 'git-branch-outline',
      color: diffColorOf(trail.difficulty),
      onPress: () => tab.openTrail(pressed(trail)),
    }));
  }
  if (key === 'events') {
    return lists.events.map((e) => ({
      title: e.title ?? '',
      sub: eventLine(e),
      icon: 'flag-outline',
      color: typeColor(e.type),
      onPress: () => tab.open({ kind: 'event', e }),
    }));
  }
  return lists[key].map((place) => placeRow(tab, place));
}

const Rows = ({ rows }: { rows: ListRowProps[] }) => (
  <View style={styles.wide}>
    {rows.map((row, i) => (
      <ListRow key={i} {...row} divided={i > 0} />
    ))}
  </View>
);

export const ListSheet = ({
  tab,
  title,
  items,
}: {
  tab: Tab;
  title: string;
  items: readonly MapProvider[];
}) => (
  <>
    <Head title={title} />
    <Rows rows={items.map((place) => placeRow(tab, place))} />
    <Footnote>Показаны подтверждённые участники каталога и карточки баз.</Footnote>
  </>
);

/**
 * While `lists` is null only the heading stands. A chip doesn't keep its choice here: it opens the
 * same kind of sheet with another key, which has to come back as `shown`.
 */
export const InViewSheet = ({
  tab,
  lists,
  shown,
}: {
  tab: Tab;
  lists: InViewLists | null;
  shown: LayerKey;
}) => (
  <>
    <Head title="В области карты" />
    {lists ? (
      <>
        <View style={styles.wide}>
          <ChipRow
            items={filledLists(lists).map((key) => ({ key, label: SEGMENTS[key], count: lists[key].length }))}
            value={shown}
            onChange={(key) => tab.open({ kind: 'onscreen', tab: key })}
          />
        </View>
        <Rows rows={rowsOf(tab, lists, shown)} />
      </>
    ) : null}
  </>
);

/**
 * Lets chips and rows reach 16 further on both sides than the heading and the footnote.
 */
const styles = StyleSheet.create({ wide: { marginHorizontal: -16 } });
