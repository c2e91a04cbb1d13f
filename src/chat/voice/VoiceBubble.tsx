import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { mmss } from '@/core/time/mmss';
import { keepAwake } from '@/platform/screen/keepAwake';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { addressOf } from '../attachments/drafts';
import { ON_OWN, OWN_BUBBLE } from '../bubbleLook';
import { type ChatAttachment } from '../records';
import { chatRecording } from '../round/chatRecording';
import { barsFor, within } from './bars';
import { createListening } from './listening';
import { Wave } from './Wave';

type VoiceBubbleProps = {
  m: ChatAttachment;
  mine?: boolean | null;
  /** Only while it is uploaded. */
  progress?: number | null;
};

export function VoiceBubble({ m, mine, progress }: VoiceBubbleProps) {
  const uri = addressOf(m);
  const durationS = m.durationS ?? 0;
  const wave = 'wave' in m ? m.wave : null;
  const bars = useMemo(() => barsFor(wave, durationS), [wave, durationS]);
  const listening = useMemo(() => createListening(uri, durationS), [uri, durationS]);
  useEffect(() => listening.stop, [listening]);
  const isRecording = useStore(chatRecording);
  useEffect(() => {
    if (isRecording) listening.pause(); // or the microphone would hear it as well
  }, [isRecording, listening]);

  const playback = useStore(listening.playback);
  const { playing = false, position = 0 } = playback ?? {};
  // When the screen goes dark, Android ends the sound.
  useEffect(() => (playing ? keepAwake(`voice ${uri}`) : undefined), [playing, uri]);
  const length = playback?.duration || durationS;
  const isBusy = typeof progress === 'number' || !uri;
  const isLoading = playback?.loaded === false;
  const mark = mine ? OWN_BUBBLE : '#fff';

  function label() {
    if (isBusy) return 'Голосовое отправляется';
    if (isLoading) return 'Загрузка голосового сообщения';
    return playing ? 'Пауза' : `Голосовое сообщение, ${mmss(durationS)}. Слушать`;
  }

  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={label()}
        disabled={isBusy}
        hitSlop={4}
        onPress={listening.toggle}
        style={[styles.button, { backgroundColor: mine ? ON_OWN : C.acc }]}
      >
        {isBusy || isLoading ? (
          <Spinner color={mark} />
        ) : (
          <Icon name={playing ? 'pause' : 'play'} size={20} color={mark} style={!playing && styles.play} />
        )}
      </Pressable>
      <View style={styles.column}>
        <Wave
          bars={bars}
          played={length ? Math.round(bars.length * within(position / length, 0, 1)) : 0}
          mine={Boolean(mine)}
          disabled={isBusy}
          onSeek={listening.playFrom}
        />
        <Txt kind="caption" color={mine ? ON_OWN : C.mu} style={[T.text.num, styles.time]}>
          {isBusy ? 'Отправка…' : mmss(playing || position > 0 ? position : length)}
        </Txt>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 46 },
  button: { width: 42, height: 42, borderRadius: 21, alignItems: 'center', justifyContent: 'center' },
  // A triangle's middle lies left of its box's.
  play: { marginLeft: 3 },
  column: { flexShrink: 1, gap: 4 },
  // The bubble draws its own time and ticks at the end of this line.
  time: { marginRight: 64, pointerEvents: 'none' },
});
