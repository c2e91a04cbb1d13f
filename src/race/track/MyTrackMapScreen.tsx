/*
 * Shows the rider's own track compared with the course and lists the shortcuts found in it. The
 * route's parameters feed one query, whose data gives the header its start number and coverage.
 * ComparedTrack takes the same query and calls its child with the map and a zoom function. That
 * function goes down to the rows, so pressing a shortcut moves the map to it.
 */
import { useLocalSearchParams } from 'expo-router';
import { ScrollView, StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Screen } from '@/ui/screen';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ComparedTrack, useConformanceMap } from '../course/ComparedTrack';
import { candidatesOf, fmtLen, isCompared, LINE_COLOR } from '../course/conformance';
import { type ConformanceCandidate, type ConformanceMap } from '../course/records';

type Verdict = { words: string; icon: IconName; color: string };

/**
 * Stands in for every status without an entry in DECIDED, so an unfamiliar status reads as still
 * being checked and the row never lacks words or an icon.
 */
const PENDING: Verdict = {
  words: 'на проверке у организатора',
  icon: 'time-outline',
  color: readable(C.gold),
};
const DECIDED: Record<string, Verdict> = {
  ACCEPTED: { words: 'штраф применён', icon: 'alert-circle-outline', color: readable(C.gold) },
  REJECTED: { words: 'не засчитана', icon: 'close-circle-outline', color: C.mu2 },
};

/**
 * Used only when the list is empty. A track not yet compared must not read as one without
 * shortcuts, so that case comes first. After a comparison, a coverage of 97 adds the remark about
 * gaps below the threshold, while 100 or a missing coverage leaves it out.
 */
function noShortcutsText(map: ConformanceMap): string {
  if (!isCompared(map)) return 'Организатор ещё не сверял трек с эталоном';
  return `Срезок не найдено${(map.coveragePct ?? 100) < 100 ? ' — пропуски короче порога организатора' : ''}`;
}

function ShortcutRow({ shortcut, onPress }: { shortcut: ConformanceCandidate; onPress: () => void }) {
  const length = fmtLen(shortcut.skippedM);
  const { words, icon, color } = own(DECIDED, shortcut.status) ?? PENDING;
  return (
    <Pressable
      role="button"
      aria-label={`Срезка ${length}, показать на карте`}
      onPress={onPress}
      style={styles.row}
    >
      <Icon name="search" size={16} color={LINE_COLOR.miss} />
      <Txt weight="800" style={styles.fixed}>
        {length}
      </Txt>
      <Txt kind="caption" color={C.mu2} style={styles.fixed}>
        не был
      </Txt>
      <Row grow gap={4} style={styles.verdict}>
        <Icon name={icon} size={14} color={color} />
        <Txt kind="caption" color={color}>
          {words}
        </Txt>
      </Row>
    </Pressable>
  );
}

function Shortcuts({
  map,
  onPress,
}: {
  map: ConformanceMap;
  onPress: (shortcut: ConformanceCandidate) => void;
}) {
  // Other kinds of candidate are left out here, so an empty list means no shortcuts, not an empty
  // comparison.
  const shortcuts = candidatesOf(map, 'SHORTCUT');
  return (
    <ScrollView style={styles.list} contentContainerStyle={styles.rows}>
      {shortcuts.map((shortcut) => (
        <ShortcutRow key={shortcut.id} shortcut={shortcut} onPress={() => onPress(shortcut)} />
      ))}
      <Txt kind="note" center style={styles.note}>
        {shortcuts.length ? 'Размер штрафов — в карточке «Моя гонка»' : noShortcutsText(map)}
      </Txt>
    </ScrollView>
  );
}

/** The rider's own day against the course, as the organiser's comparison has left it. */
export function MyTrackMapScreen() {
  const {
    id,
    regId = '',
    day = '1',
    twoDay,
  } = useLocalSearchParams<{ id: string; regId?: string; day?: string; twoDay?: string }>();
  // The default above replaces only an absent day. An empty one in the address gets through it,
  // and `|| 1` turns it into the first day.
  const query = useConformanceMap(id, regId, day || 1);
  // Until the data is there both values are undefined: the title goes without a number and the
  // subtitle keeps its neutral wording.
  const { rider, coveragePct } = query.data ?? {};
  return (
    <Screen
      title={dotted('Мой трек', rider?.startNumber != null && `№${rider.startNumber}`)}
      subtitle={dotted(
        twoDay === '1' && `День ${day}`,
        coveragePct == null ? 'мой трек и маршрут' : `трек соответствует маршруту на ${coveragePct}%`,
      )}
      fallback={apiPath`/event/${id}`}
    >
      <ComparedTrack query={query} eventId={id} trackLabel="Мой трек">
        {(map, zoomTo) => <Shortcuts map={map} onPress={zoomTo} />}
      </ComparedTrack>
    </Screen>
  );
}

/**
 * At a height of 190 the list shows three rows whole (3 × 46 plus two gaps of 6 is 150) and cuts
 * the fourth, which would end at 202; the rest is scrolled.
 */
const styles = StyleSheet.create({
  list: { maxHeight: 190 },
  rows: { gap: 6, paddingHorizontal: 16 },
  row: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: T.radius.md,
    backgroundColor: C.bg2,
  },
  fixed: { flexShrink: 0 },
  verdict: { justifyContent: 'flex-end' },
  note: { paddingVertical: 4 },
});
