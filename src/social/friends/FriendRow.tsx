/*
 * Draws one friend as a row that answers to several gestures: a tap opens the passport, a hold
 * opens the menu, and a swipe uncovers removing and blocking. Two buttons beside it invite to a
 * ride and open a chat. The refs `row` and `hasSlid` keep the gestures from being taken for one
 * another without causing a render. `onChanged` is not called here but handed on to the menu and
 * the confirmations.
 */
import { memo, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { openDm } from '@/chat/openDm';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { Gauge } from '@/people/Gauge';
import { riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { type FriendSummary } from '@/people/records';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { type SwipeAction, type SwipeHandle, SwipeRow } from '@/ui/controls/SwipeRow';
import { press } from '@/ui/cues';
import { Column, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { NAMELESS } from './candidates';
import { confirmBlock, confirmRemove, inviteToRide, openFriendMenu } from './friendMenu';
import { RingedAvatar } from './RingedAvatar';

/**
 * Milliseconds that a finger has to stay down before the press counts as a hold.
 */
const HOLD_MS = 320;
const BLOCK_GREY = '#6b7280';

/**
 * Picks one kind of line: being on the track hides everything else, and without `stats` the city
 * and team are shown instead.
 */
function Status({ f: { live, stats, ridesTogether, city, team } }: { f: FriendSummary }) {
  if (live) return <Pill small icon="ellipse" color={C.acc} label="на треке" style={styles.alone} />;
  if (!stats)
    return city || team ? (
      <Txt kind="note" lines={1}>
        {dotted(city, team)}
      </Txt>
    ) : null;
  const { tours, rides } = stats;
  // `ridesTogether` lies outside `stats` but is shown only along with them. When all three counts
  // are zero the line is left out, with no return to the city and team. Otherwise each count above
  // zero gets a pill: 2 tours read "2 тура", 5 rides "5 выездов".
  if (!tours && !rides && !ridesTogether) return null;
  return (
    <Row wrap gap={4} style={styles.alone}>
      {tours ? (
        <Pill
          small
          icon="globe-outline"
          color={C.pur}
          label={`${tours} ${plural(tours, 'тур', 'тура', 'туров')}`}
        />
      ) : null}
      {rides ? (
        <Pill
          small
          icon="trail-sign-outline"
          color={C.acc}
          label={`${rides} ${plural(rides, 'выезд', 'выезда', 'выездов')}`}
        />
      ) : null}
      {ridesTogether ? <Pill small icon="people-outline" label={`${ridesTogether} вместе`} /> : null}
    </Row>
  );
}

type FriendRowProps = { f: FriendSummary; onChanged: () => unknown };

/**
 * `memo` skips the render while both props are the same references. The parent should therefore
 * pass a stable `onChanged`, and a new friend object when something about the friend has changed.
 */
export const FriendRow = memo(function FriendRow({ f, onChanged }: FriendRowProps) {
  // Lets a tap ask whether the row is slid open; if so, the tap closes it and the passport stays
  // shut.
  const row = useRef<SwipeHandle>(null);
  // Cleared when a touch begins, set when a swipe starts, and read when the hold time is up. A ref
  // suits this because nothing on screen depends on it.
  const hasSlid = useRef(false); // a slow slide is no long press
  const [inviting, run] = useAction();
  // For the spoken labels of the two buttons only; the visible title falls back to `NAMELESS`.
  const name = f.name || 'райдер';
  const actions: SwipeAction[] = [
    { label: 'Убрать', icon: 'person-remove', color: C.red, onPress: () => confirmRemove(f, onChanged) },
    { label: 'Блок', icon: 'ban', color: BLOCK_GREY, onPress: () => confirmBlock(f, onChanged) },
  ];
  return (
    <SwipeRow ref={row} right={actions} onSwipeStart={() => void (hasSlid.current = true)}>
      <Row style={styles.row}>
        <Pressable
          role="button"
          aria-label={`${riderName(f)}, открыть паспорт`}
          accessibilityHint="Удерживайте — все действия"
          delayLongPress={HOLD_MS}
          onPressIn={() => void (hasSlid.current = false)}
          onPress={() => (row.current?.isOpen() ? row.current.close() : openPassport(f.id))}
          onLongPress={() => {
            // One touch can both slide the row and last long enough for a hold; the slide wins,
            // and no menu opens.
            if (hasSlid.current) return;
            // The row may still be open from an earlier swipe, and its actions would otherwise
            // stay uncovered behind the menu.
            row.current?.close();
            press();
            openFriendMenu(f, { onChanged });
          }}
          style={({ pressed }) => [styles.main, pressed && styles.pressed]}
        >
          <RingedAvatar friend={f} size={44} />
          <Column grow gap={2}>
            <Row wrap gap={6}>
              <Txt kind="h2" lines={2}>
                {f.name || NAMELESS}
              </Txt>
              {f.stats?.ready == null ? null : <Gauge n={f.stats.ready} w={17} />}
            </Row>
            {f.bike ? (
              <Txt kind="note" lines={1}>
                {f.bike}
              </Txt>
            ) : null}
            <Status f={f} />
          </Column>
        </Pressable>
        <IconButton
          icon="flag-outline"
          label={`Позвать на выезд: ${name}`}
          color={C.acc}
          busy={inviting}
          onPress={() => void run(() => inviteToRide(f))}
        />
        <IconButton icon="chatbubble-outline" label={`Написать: ${name}`} onPress={() => void openDm(f.id)} />
      </Row>
    </SwipeRow>
  );
});

/**
 * `main` takes the width that the two buttons leave. `alone` keeps a pill at its own width, since
 * a column stretches its children by default.
 */
const styles = StyleSheet.create({
  row: { paddingRight: 12, backgroundColor: C.bg2 },
  main: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 10, paddingVertical: 8 },
  pressed: { opacity: 0.7 },
  alone: { alignSelf: 'flex-start', marginTop: 2 },
});
