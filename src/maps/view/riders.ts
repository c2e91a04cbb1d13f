/*
 * Turns a rider's last report into the short texts shown for them. Raw fields pass first through
 * motionOf and riderState, which settle the motion, the speed in km/h and the minutes of silence.
 * The tag and the card then build their wording from that one result, so both agree on when a
 * speed or a silence counts. Missing names fall back to a general word.
 */
import { type LivePosition } from './types';

// What a rider's marker and its card say. Other riders are known by what their phones last sent.

type Motion = 'stopped' | 'moving' | 'online' | 'offline' | 'lostWhileStopped';

/**
 * The connection is tested first, and only an explicit false counts as lost: a missing `online`
 * with `mv` 1 is still "moving". An unknown `mv` gives "online".
 */
function motionOf({ online, mv }: LivePosition): Motion {
  if (online === false) return mv === 0 ? 'lostWhileStopped' : 'offline';
  if (mv === 0) return 'stopped';
  return mv === 1 ? 'moving' : 'online';
}

export function riderState(rider: LivePosition) {
  const motion = motionOf(rider);
  const isOnline = rider.online !== false;
  const { speed, age_sec: age } = rider;
  // Metres per second become km/h: 9.5 gives 34. A silence of 20 seconds would round to 0, so it
  // is raised to 1 minute.
  return {
    motion,
    isOnline,
    looksAtApp: isOnline && rider.app_state === 'active',
    speed: motion === 'moving' && speed != null ? Math.round(speed * 3.6) : null,
    /** Minutes without a connection. */
    silent: !isOnline && age != null ? Math.max(1, Math.round(age / 60)) : null,
  };
}

/**
 * Splitting an empty string yields one empty word; the filter drops it, so the callers' fallbacks
 * work for blank names.
 */
const words = (name: string | null | undefined) => (name ?? '').trim().split(/\s+/).filter(Boolean);

/**
 * Spreading a word takes its first whole character, where an index could cut a surrogate pair in
 * half.
 */
export const initialsOf = (name?: string | null): string =>
  words(name)
    .slice(0, 2)
    .map((word) => [...word][0]!.toUpperCase())
    .join('') || '•';

/** The line under the marker: "Анна · 34 км/ч". */
export function riderTag(rider: LivePosition): string {
  const { motion, speed, silent } = riderState(rider);
  const name = words(rider.rider_name)[0] ?? 'Райдер';
  // Silence goes before the stop, whose minutes are old by then. Offline with an unknown age, the
  // name stands alone.
  if (silent !== null) return `${name} · ${silent} мин`;
  if (motion === 'stopped' && rider.stop_min) return `${name} · ${rider.stop_min} мин`;
  return speed !== null && speed >= 3 ? `${name} · ${speed} км/ч` : name;
}

const WORDS: Record<'unified' | 'former', Record<Motion | 'looking', string>> = {
  unified: {
    stopped: 'Остановка',
    moving: 'В движении',
    online: 'На связи',
    offline: 'Нет связи',
    lostWhileStopped: 'Остановка · нет связи',
    looking: 'приложение открыто',
  },
  former: {
    stopped: 'Стоит',
    moving: 'Едет',
    online: 'В эфире',
    offline: 'Нет связи',
    lostWhileStopped: 'Стоял · связь потеряна',
    looking: 'смотрит в приложение',
  },
};

export type Card = { title: string; sub?: string; coords?: string };

export function riderCard(rider: LivePosition, unified: boolean): Card {
  const { motion, speed, looksAtApp } = riderState(rider);
  const said = WORDS[unified ? 'unified' : 'former'];
  const name = rider.rider_name?.trim() || 'Райдер';
  const age = rider.age_sec;
  const state =
    motion === 'stopped' && rider.stop_min ? `${said.stopped} ${rider.stop_min} мин` : said[motion];
  // `coords` holds the age of the position: 59 gives seconds, 90 rounds to 2 minutes. The filter
  // drops parts that are false, while a speed of 0 stays, being text by then.
  return {
    title: rider.start_number ? `№${rider.start_number}  ${name}` : name,
    sub: [state, speed !== null && `${speed} км/ч`, looksAtApp && said.looking].filter(Boolean).join('  ·  '),
    coords: age == null ? undefined : age < 60 ? `${age} с назад` : `${Math.round(age / 60)} мин назад`,
  };
}
