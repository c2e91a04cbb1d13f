/*
 * Drives a RidePanel with made-up figures, so that its phases and contexts can be looked at
 * without a ride under way. Two chip rows pick the phase and the context, a timer advances
 * `second`, and the reading and health notes are worked out afresh from these on each render. The
 * panel's callbacks either change the phase or put a line of text on the screen, so a press leaves
 * something to see.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { PERSONAL } from '@/ride/context';
import { healthNotes } from '@/ride/health/notes';
import { RidePanel } from '@/ride/panel/RidePanel';
import { NOTHING_YET } from '@/ride/reading';
import { type LiveReading, type RidePhase } from '@/ride/state';
import { useFontOrTimeout } from '@/shell/displayFont';
import { ChipRow } from '@/ui/controls/ChipRow';
import { C, T } from '@/ui/theme';

/**
 * Read once, when the module loads, from the browser's address; this needs a web page around it.
 */
const asked = new URLSearchParams(location.search);
/**
 * `satisfies` rejects a key that is no RidePhase yet keeps the literal keys, so `keyof typeof
 * SHOWN` covers just these phases and not the whole union.
 */
const SHOWN = {
  PREPARING: 'Подготовка',
  AUTOSTART_WAIT: 'Автостарт',
  RECORDING: 'Запись',
  PAUSED: 'Пауза',
  SAVING: 'Сохранение',
  FINISHED: 'Окончена',
} satisfies Partial<Record<RidePhase, string>>;
/**
 * Object.entries types its keys as plain strings, hence the cast; it holds because SHOWN is the
 * literal above.
 */
const PHASES = Object.entries(SHOWN).map(([key, label]) => ({ key: key as keyof typeof SHOWN, label }));

/**
 * Both event contexts start from PERSONAL and override only what ties the ride to an event, so a
 * field added there reaches all three.
 */
const CONTEXTS = {
  personal: { label: 'Личная', context: PERSONAL },
  friends: {
    label: 'С друзьями',
    context: { ...PERSONAL, eventId: 'e1', eventType: 'FRIENDLY', title: 'Групповой выезд' },
  },
  race: {
    label: 'Гонка',
    context: { ...PERSONAL, eventId: 'e2', eventType: 'RACE', title: 'Кубок Карелии, этап 2' },
  },
};
type ContextKey = keyof typeof CONTEXTS;
const KINDS = Object.entries(CONTEXTS).map(([key, { label }]) => ({ key: key as ContextKey, label }));

/**
 * The default, 4364, is 1 h 12 min 44 s. `??` steps in only when the parameter is absent.
 */
const FIRST_SECOND = Number(asked.get('second') ?? 4364);

/**
 * Distance, climb and times all grow from `second`, so they agree with one another: at 4364, distM
 * is 27929.6 and elapsedMs is 4364000, with totalMs 412 s ahead of it. The remainder by 11 keeps
 * curKmh between 31 and 41; here 30548 leaves 1, which gives 32.
 */
function readingAt(second: number, phase: RidePhase): LiveReading {
  const recording = phase !== 'PREPARING' && phase !== 'AUTOSTART_WAIT';
  if (!recording) return NOTHING_YET;
  return {
    ...NOTHING_YET,
    recording,
    paused: phase === 'PAUSED',
    stats: {
      ...NOTHING_YET.stats,
      distM: second * 6.4,
      gainM: second * 0.092,
      lossM: second * 0.071,
      ele: 187,
      startTs: Date.UTC(2026, 5, 13, 7, 20),
      elapsedMs: second * 1000,
      totalMs: (second + 412) * 1000,
      curKmh: 31 + ((second * 7) % 11),
      maxKmh: 74,
    },
  };
}

/** The race is where things go wrong. */
const healthAt = (second: number, phase: RidePhase, isRace: boolean) =>
  healthNotes({
    ...readingAt(second, phase),
    acc: 4,
    sawGoodGps: true,
    unseenS: null,
    watch: null,
    heardWatch: false,
    transmitRevoked: isRace,
    phone: { lowPower: isRace, charge: isRace ? 15 : 80, inUseOnly: isRace, optimised: isRace },
  });

export default function RideSection() {
  const { width, height } = useWindowDimensions();
  const [phase, setPhase] = useState<keyof typeof SHOWN>('RECORDING');
  const [key, setKey] = useState<ContextKey>('personal');
  const [second, setSecond] = useState(FIRST_SECOND);
  const [said, say] = useState('');
  const fonts = useFontOrTimeout();
  // The updater form takes the latest count, so one timer can run for the life of the component;
  // `second + 1` would stay stuck at the value of the first render.
  useEffect(() => {
    const timer = setInterval(() => setSecond((n) => n + 1), 1000);
    return () => clearInterval(timer);
  }, []);
  // Has to come after the hooks, since React needs the same ones called in the same order on each
  // render.
  if (!fonts) return null;
  // Only PAUSED leads back to RECORDING; a press in another phase goes to PAUSED.
  const pause = () => setPhase(phase === 'PAUSED' ? 'RECORDING' : 'PAUSED');
  return (
    <View style={styles.screen}>
      <ChipRow items={PHASES} value={phase} onChange={setPhase} />
      <ChipRow items={KINDS} value={key} onChange={setKey} />
      <Text testID="said" style={styles.said}>
        {said}
      </Text>
      <RidePanel
        phase={phase}
        kind="ride"
        context={CONTEXTS[key].context}
        reading={readingAt(second, phase)}
        live
        unified={asked.has('unified')}
        landscape={width > height}
        vehicle={{ text: 'WR250F', label: 'Техника: Yamaha WR250F. Сменить' }}
        guide={{ phase: 'on', text: 'Осталось 12.4 км · ~38:10', hint: null, away: null, pct: 69 }}
        hasRoute
        readsFile={false}
        health={healthAt(second, phase, key === 'race')}
        inviting={false}
        onChooseRoute={() => say('Выбор маршрута')}
        onShowWarnings={() => say('Предупреждения')}
        onLock={() => say('Замок')}
        onCallHelp={() => say('Вызов помощи')}
        onStart={() => setPhase('RECORDING')}
        onStop={() => setPhase('SAVING')}
        onTogglePause={pause}
        onChooseVehicle={() => say('Выбор техники')}
        onInvite={() => say('Приглашение')}
        onExit={() => say('Экран закрыт, запись идёт')}
        onCover={({ bottom, right }) => say(`Закрыто снизу ${bottom}, справа ${right}`)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // In place of the map: about as busy and as bright.
  screen: { flex: 1, gap: 8, overflow: 'hidden', backgroundColor: '#7d8f6a' },
  said: { ...T.text.bodySm, paddingHorizontal: 16, color: C.onAcc },
});
