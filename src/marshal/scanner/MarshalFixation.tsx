/*
 * Draws the working screen of one place on the course, from the heading and the server's clock
 * down to the controls and the journal. A single scanner object holds the state: the screen reads
 * it through the store and hands the same object to the panels, the sheet and the functions behind
 * the buttons. What they change in that state comes back as a new render, so no results are passed
 * up through props. Effects tie the scanner's work to the screen being mounted and focused.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useMemo } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { renewed, useRenewal } from '@/core/load/renewed';
import { useApi } from '@/core/load/useApi';
import { useStore } from '@/core/state/store';
import { dotted } from '@/core/text/names';
import { type EventRecord } from '@/events/records/event';
import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C, HUE, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { noteScanner } from '../atWork';
import { raceDayName } from '../cpTitle';
import { scannerPath } from '../openScanner';
import { type Checkpoint, type Post } from '../records';
import { keepUp } from './keepUp';
import { openMassStart } from './massStart';
import { forceCp, refuseCp } from './passes';
import { createScanner, kindOf, leave } from './state';
import { headingOf } from './texts';
import { BannerCard } from './views/BannerCard';
import { KIND_COLOR } from './views/BigButton';
import { Journal } from './views/Journal';
import { LinePanel } from './views/LinePanel';
import { MassStartSheet } from './views/MassStartSheet';
import { MissedCpDialog } from './views/MissedCpDialog';
import { NumberPad } from './views/NumberPad';
import { ServerClock } from './views/ServerClock';

type HeadingProps = Pick<Post, 'eventId' | 'mode'> & { checkpoint: Checkpoint | null };

function Heading({ eventId, mode, checkpoint }: HeadingProps) {
  const path = apiPath`/events/${eventId}`;
  const { data } = useApi<EventRecord & { event?: EventRecord }>(path, { onFocus: false });
  const { title, sub } = headingOf(checkpoint);
  // The answer may wrap the event in `event` or be the event itself. Without a checkpoint there is
  // no day, and the label then keeps to one line.
  const day = checkpoint && raceDayName(data?.event ?? data, checkpoint.day).toUpperCase();
  return (
    <Column grow gap={0}>
      <Txt kind="label" color={C.mu2} lines={day ? 2 : 1}>
        {mode === 'race' ? dotted('ГОНКА', day) : 'КВАЛИФИКАЦИЯ'}
      </Txt>
      <Txt
        role="heading"
        kind="title"
        weight="900"
        color={readable(KIND_COLOR[kindOf(checkpoint)])}
        lines={1}
      >
        {title}
      </Txt>
      {sub ? (
        <Txt kind="caption" color={C.mu} lines={1}>
          {sub}
        </Txt>
      ) : null}
    </Column>
  );
}

/** What a marshal works with at one place of the course. */
export function MarshalFixation({ eventId, checkpointId, mode }: Post) {
  // Kept across renders, because the state lives in the scanner: a new one at each render would
  // lose it. Another event, checkpoint or mode gets a scanner of its own.
  const scanner = useMemo(
    () => createScanner({ eventId, checkpointId, mode }),
    [eventId, checkpointId, mode],
  );
  const { loading, checkpoint, log, banner, prompt } = useStore(scanner.state);
  const kind = kindOf(checkpoint);

  useEffect(
    () => noteScanner(eventId, scannerPath(eventId, checkpointId, mode !== 'race')),
    [eventId, checkpointId, mode],
  );
  // The inner function is the cleanup, so the scanner is left on unmount or when another replaces
  // it, not when the screen merely loses focus.
  useEffect(() => () => leave(scanner), [scanner]);
  const focused = useIsFocused();
  // Whatever `keepUp` returns is the cleanup, run on loss of focus too. On unmount `leave` comes
  // first, since effects clean up in the order they are declared.
  useEffect(() => (focused ? keepUp(scanner) : undefined), [focused, scanner]);
  useRenewal(() => scanner.change({ log: renewed(log) }));

  const massStart = (
    <Button
      small
      look="tinted"
      color={HUE.green}
      icon="settings-outline"
      label="Старт"
      onPress={() => void openMassStart(scanner)}
    />
  );
  // Loading replaces only the controls and the journal; a banner or a question can show meanwhile.
  // Closing the question just clears it, neither forcing nor refusing the pass.
  return (
    <Screen
      title={<Heading eventId={eventId} mode={mode} checkpoint={checkpoint} />}
      right={
        <>
          <ServerClock />
          {kind === 'start' ? massStart : null}
        </>
      }
    >
      {loading ? (
        <Spinner size="large" style={styles.fill} />
      ) : (
        <>
          <ScrollView style={styles.controls} contentContainerStyle={styles.content}>
            <LinePanel scanner={scanner} />
            <NumberPad scanner={scanner} />
          </ScrollView>
          <Journal scanner={scanner} log={log} kind={kind} />
        </>
      )}
      {banner ? <BannerCard banner={banner} onGone={() => scanner.change({ banner: null })} /> : null}
      <MassStartSheet scanner={scanner} />
      {prompt ? (
        <MissedCpDialog
          prompt={prompt}
          onForce={() => void forceCp(scanner)}
          onRefuse={() => refuseCp(scanner)}
          onClose={() => scanner.change({ prompt: null })}
        />
      ) : null}
    </Screen>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // It takes its room before the journal does. It scrolls only where even that is too little: a key that slides under
  // the finger is not pressed.
  controls: { flexGrow: 0, flexShrink: 1 },
  content: { gap: 8, paddingHorizontal: 16 },
});
