/*
 * Turns facts about the phone, the GPS, the network and the watch into the words the rider reads.
 * healthNotes is the entry: it takes the list from warningsOf during a recording and leaves it
 * empty otherwise, while advice and the watch line are built either way. Nothing is remembered
 * between calls, so whatever depends on the past, such as `sawGoodGps` or `heardWatch`, must come
 * in with the facts.
 */
import { type Sent } from '@/core/api/record';
import { webLink } from '@/core/links/links';
import { dotted } from '@/core/text/names';
import { type IconName } from '@/ui/Icon';

// What spoils a recording, or may, and how the rider is told.

/** Metres. */
export const GOOD_GPS_M = 25;

/** Where the rider can mend it. */
export type Remedy = 'appSettings' | 'batterySettings';

export type RideWarning = {
  /**
   * Serves as the React key in the sheet, so it must be unique within a list.
   */
  key: string;
  /** For the chip. */
  short: string;
  /**
   * Picks the colour but not the rank, which is the place in the list.
   */
  tone: 'red' | 'amber' | 'grey';
  icon: IconName;
  title: string;
  text: string;
  action?: { label: string; remedy: Remedy };
  /** A page of help. */
  link?: string;
};

export type HealthNotes = {
  /** While recording; the gravest first. */
  warnings: RideWarning[];
  /**
   * Shown in the sheet when there are no warnings, and read out as the label of the chip.
   */
  allWell: string;
  /** What the chip says without a warning. */
  gps: string;
  /** Before the start: what to set right first. */
  advice: { text: string; remedy: Remedy } | null;
  /**
   * Null without a watch status. `transmits` chooses icon and colour on the ready chip.
   */
  watch: { title: string; transmits: boolean } | null;
};

export type PhoneState = {
  lowPower: boolean;
  /** Per cent. */
  charge: number | null;
  /** The location is allowed, but not "always". */
  inUseOnly: boolean;
  /**
   * True leads the advice to the battery settings.
   */
  optimised: boolean;
};

/** The answer of `GET /devices/live`. */
export type WatchLiveStatus = Sent<{
  /**
   * useHealth turns a reply without a device into null, so the notes are not built for a watch
   * that does not exist.
   */
  hasDevice: boolean;
  transmitting: boolean;
  /** Seconds since the watch last sent. */
  ageS: number;
  hr: number;
}>;

/**
 * Needs both the flag and a fresh age: 179 s passes, 180 s does not. A missing age counts as
 * endless, and no watch as not transmitting.
 */
export const transmits = (watch: WatchLiveStatus | null): boolean =>
  Boolean(watch?.transmitting) && (watch?.ageS ?? Infinity) < 180;

export type HealthFacts = {
  recording: boolean;
  acc: number | null;
  /** The GPS has been good once during a recording. */
  sawGoodGps: boolean;
  /**
   * Matters only after `sawGoodGps`; until then the search for satellites is reported instead.
   */
  weakGps: boolean;
  offline: boolean;
  foregroundOnly: boolean;
  /**
   * Also silences the warning about not being seen, since this already explains it.
   */
  transmitRevoked: boolean;
  /** For how many seconds those who should see the rider have not; null while they do. */
  unseenS: number | null;
  phone: PhoneState;
  watch: WatchLiveStatus | null;
  /** The watch has transmitted on this screen. One that lies at home is no reason to warn. */
  heardWatch: boolean;
};

/**
 * At least 1, so that 20 s does not read as 0 minutes.
 */
const minutes = (seconds: number) => Math.max(1, Math.round(seconds / 60));

/**
 * Empty when there is nothing to say, which warningsOf tests for. The limit is inclusive, and an
 * unknown charge adds nothing, though power saving is still named.
 */
const batteryText = ({ lowPower, charge }: PhoneState, lowFrom: number): string =>
  dotted(lowPower && 'энергосбережение вкл.', charge !== null && charge <= lowFrom && `заряд ${charge}%`);

/**
 * Before the start a silent watch gets an instruction; during a recording it gets its silence in
 * minutes, up to an hour. 180 s reads as 3 minutes, while 3600 s or an unknown age just says that
 * it does not transmit. A pulse of 0 is left out.
 */
function watchTitle(watch: WatchLiveStatus, recording: boolean): string {
  const { hr, ageS } = watch;
  if (transmits(watch)) return hr ? `Часы передают · пульс ${hr}` : 'Часы передают';
  if (!recording) return 'Часы: запустите тренировку с OV Live';
  return ageS != null && ageS < 3600 ? `Часы молчат ${minutes(ageS)} мин` : 'Часы не передают';
}

/**
 * `as const` keeps the remedy a literal; as a plain string it would not fit Remedy.
 */
const SETTINGS = { label: 'Настройки', remedy: 'appSettings' } as const;

/**
 * The order of the entries is the ranking: nothing sorts them later, and StatusChip names the
 * first. A new warning therefore has to be put where its gravity belongs.
 */
function warningsOf(facts: HealthFacts): RideWarning[] {
  const { phone, watch, unseenS, sawGoodGps } = facts;
  // The limit is stricter than the 25 used before a start: 22% brings advice beforehand but no
  // warning on the way.
  const battery = batteryText(phone, 20);
  // An entry whose condition fails is false and is filtered out at the end. The battery title can
  // read its first letter because the entry is built only for a text that is not empty.
  const all: (RideWarning | false)[] = [
    facts.transmitRevoked && {
      key: 'revoked',
      short: 'Не транслируем',
      tone: 'red',
      icon: 'eye-off-outline',
      title: 'Трансляция выключена',
      text: 'Согласие на геопозицию отозвано. Трек пишется и сохранится.',
    },
    facts.foregroundOnly && {
      key: 'fg',
      short: 'Нет «Всегда»',
      tone: 'red',
      icon: 'alert-circle',
      title: 'Погаснет экран — остановится запись',
      text: 'Геолокация разрешена только «При использовании». Для записи в кармане нужно «Всегда».',
      action: SETTINGS,
    },
    unseenS !== null &&
      !facts.transmitRevoked && {
        key: 'stale',
        short: 'Вас не видят',
        tone: 'amber',
        icon: 'eye-off-outline',
        title: `Вас не видят на карте ${minutes(unseenS)} мин`,
        text: 'Позиции не доходят до группы. Трек пишется и не потеряется.',
      },
    battery !== '' && {
      key: 'crit',
      short: 'Батарея',
      tone: 'amber',
      icon: 'battery-dead-outline',
      title: battery[0]!.toUpperCase() + battery.slice(1),
      text: 'Запись может прерваться. Подзарядите телефон или выключите энергосбережение.',
      action: SETTINGS,
    },
    phone.optimised && {
      key: 'battery',
      short: 'Фон Android',
      tone: 'amber',
      icon: 'battery-half-outline',
      title: 'Телефон может усыпить запись',
      text: 'В кармане и на стоянке Android приостанавливает приложение. Разрешите OSTRA.VELUND работать в фоне без ограничений.',
      action: { label: 'Разрешить', remedy: 'batterySettings' },
      link: webLink('/help/tracks/background/#android'),
    },
    facts.offline && {
      key: 'offline',
      short: 'Нет сети',
      tone: 'grey',
      icon: 'cloud-offline-outline',
      title: 'Нет сети',
      text: 'Трек пишется на телефон и отправится сам, когда появится связь.',
    },
    !sawGoodGps && {
      key: 'sat',
      short: 'Ищем GPS',
      tone: 'amber',
      icon: 'locate-outline',
      title: 'Ищем спутники…',
      text: 'Трек начнётся с первым сигналом GPS.',
    },
    sawGoodGps &&
      facts.weakGps && {
        key: 'weak',
        short: 'Слабый GPS',
        tone: 'amber',
        icon: 'locate-outline',
        title: 'Слабый GPS',
        text: 'Точность записи снижена. Под деревьями и в оврагах так бывает — трек выправится сам.',
      },
    watch !== null &&
      facts.heardWatch &&
      !transmits(watch) && {
        key: 'watch',
        short: 'Часы молчат',
        tone: 'grey',
        icon: 'watch-outline',
        title: watchTitle(watch, true),
        text: 'Пульс с часов не приходит. Проверьте, что на часах открыт OV Live.',
      },
  ];
  return all.filter((warning) => warning !== false);
}

export function healthNotes(facts: HealthFacts): HealthNotes {
  const { recording, acc, phone, watch } = facts;
  const gps = acc === null ? null : `GPS ±${acc} м`;
  // With ±4 m and a pulse of 120, `allWell` becomes "GPS ±4 м · пульс 120". Without a position or
  // a transmitting watch both parts drop out and the plain fallback is used.
  const pulse = transmits(watch) && (watch?.hr ? `пульс ${watch.hr}` : 'часы на связи');
  const advice = dotted(
    batteryText(phone, 25),
    phone.inUseOnly && 'геолокация не «Всегда»',
    phone.optimised && 'оптимизация батареи вкл.',
  );
  // The advice may join several reasons but has one button. Battery settings win when optimisation
  // is on; once that is off, any remaining reason leads to the app settings.
  return {
    warnings: recording ? warningsOf(facts) : [],
    allWell: dotted(gps, pulse) || 'Запись идёт',
    gps: gps ?? 'GPS…',
    advice: advice ? { text: advice, remedy: phone.optimised ? 'batterySettings' : 'appSettings' } : null,
    watch: watch && { title: watchTitle(watch, recording), transmits: transmits(watch) },
  };
}
