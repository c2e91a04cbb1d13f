import { watchingEvent } from './context';
import { type LiveReading, type RecordingKind, type RideContext, type RidePhase } from './state';

export type PhaseFacts = {
  reading: Pick<LiveReading, 'recording' | 'paused'>;
  summary: object | null;
  saving: boolean;
  /** A recording has run on this screen. */
  hasRecorded: boolean;
  /** A recording is about to start by itself. */
  awaitsStart: boolean;
};

/** Where the screen stands. The first line that fits decides. */
export function phaseOf(facts: PhaseFacts, unified: boolean): RidePhase {
  const { recording, paused } = facts.reading;
  if (facts.summary) return 'SUMMARY';
  if (facts.saving) return 'SAVING';
  if (unified && facts.hasRecorded && !recording) return 'FINISHED';
  if (!recording) return facts.awaitsStart ? 'AUTOSTART_WAIT' : 'PREPARING';
  return paused ? 'PAUSED' : 'RECORDING';
}

/** Seconds without a word from the phone after which those who watch the map no longer see the rider. */
const UNSEEN_S = 90;

type Told = {
  phase: RidePhase;
  kind: RecordingKind;
  context: RideContext;
  reading: LiveReading;
  /** There is more than one thing to record for. */
  hasChoice: boolean;
  unified: boolean;
};

const isSeen = ({ kind, context }: Told) => watchingEvent(kind, context) !== null;
export const isStale = ({ sendAgeSec }: LiveReading) => sendAgeSec !== null && sendAgeSec > UNSEEN_S;

/** The line under the ride's title. */
export function statusOf(told: Told): string {
  const { phase, reading, hasChoice, unified } = told;
  if (phase === 'PREPARING' && hasChoice) return 'выбрать, для чего запись';
  if (phase === 'PREPARING' || phase === 'AUTOSTART_WAIT') return 'готово к записи';
  if (reading.paused) return reading.stats.pauseSource === 'auto' ? 'авто-пауза' : 'на паузе';
  if (!reading.recording) return 'запись окончена';
  if (!isSeen(told)) return unified ? 'запись идёт' : 'идёт запись';
  if (reading.transmitRevoked) return 'трансляция выключена';
  if (reading.transmitOff) return unified ? 'позиция скрыта' : 'вас не показываем';
  if (!isStale(reading)) return unified ? 'позиция видна участникам' : 'вас видят на карте';
  const minutes = Math.max(1, Math.round(reading.sendAgeSec! / 60));
  return unified ? `позиция не передаётся ${minutes} мин` : `не видят ${minutes} мин`;
}

export type StatusTone = 'ready' | 'paused' | 'trouble' | 'hidden' | 'fine';

export function statusTone(told: Told): StatusTone {
  const { phase, reading } = told;
  if (phase === 'PREPARING' || phase === 'AUTOSTART_WAIT') return 'ready';
  if (reading.paused) return 'paused';
  const trouble =
    reading.transmitRevoked ||
    reading.offline ||
    reading.weakGps ||
    reading.foregroundOnly ||
    (isSeen(told) && isStale(reading));
  if (reading.recording && trouble) return 'trouble';
  return reading.transmitOff ? 'hidden' : 'fine';
}
