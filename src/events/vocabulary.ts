/*
 * Holds the labels, icons and colours for event types, roles, levels and statuses, and the Russian
 * word forms for counts. The tables are keyed by the codes found in the records, and a type is
 * looked up through `eventMeta`, which falls back to a neutral entry. The other tables are plain
 * records without such a fallback, so their readers must allow for an unknown code.
 */
import { own } from '@/core/ownKey';
import { plural } from '@/core/text/numbers';
import { type IconName } from '@/ui/Icon';
import { C, HUE, tone } from '@/ui/theme';

// The words and colours of events. Every colour is six hex digits: views append two of alpha.

/** `hi` is for text and icons on the type's own tint. */
export type TypeMeta = { label: string; color: string; hi: string; icon: IconName };

/**
 * `satisfies` checks each entry against `TypeMeta` yet keeps the exact keys in the type.
 */
export const EVENT_TYPE_META = {
  RACE: { label: 'Гонка', color: C.acc, hi: tone('#ff8a50', '#b8400f'), icon: 'trophy' },
  FRIENDLY: { label: 'Выезд', color: HUE.green, hi: tone('#6ee7a0', '#13703a'), icon: 'people' },
  TOUR: { label: 'Эндуро тур', color: C.pur, hi: tone('#c4b5fd', '#6141d6'), icon: 'earth' },
  TRAINING: { label: 'Тренировка', color: HUE.blue, hi: tone('#7cb2ff', '#1d5bc2'), icon: 'barbell' },
  FESTIVAL: { label: 'Фестиваль', color: C.gold, hi: tone('#ffd766', '#8a5d00'), icon: 'musical-notes' },
  RIDE: {
    label: 'Поездка',
    color: tone('#14b8a6', '#147b70'),
    hi: tone('#5eead4', '#0f6b62'),
    icon: 'bicycle',
  },
} satisfies Record<string, TypeMeta>;

/**
 * Stands in for a type that has no entry, so that a card still gets a label, a colour and an icon.
 */
export const EVENT_TYPE_FALLBACK: TypeMeta = {
  label: 'Событие',
  color: C.mu2,
  hi: tone('#c3c9d1', '#2e343c'),
  icon: 'calendar',
};

/**
 * `own` is told to return a `TypeMeta` because the type is any string here, not one of the known
 * keys.
 */
export const eventMeta = (type: string | null | undefined): TypeMeta =>
  own<TypeMeta>(EVENT_TYPE_META, type) ?? EVENT_TYPE_FALLBACK;
export const typeColor = (type: string | null | undefined): string => eventMeta(type).color;

/** By the roles of the lists, which are in small letters. */
export const ROLE_META: Record<string, { label: string; color: string }> = {
  organizer: { label: 'Организатор', color: C.acc },
  moderator: { label: 'Модератор', color: HUE.green },
  marshal: { label: 'Маршал', color: C.pur },
  guide: { label: 'Гид', color: tone('#c4b5fd', '#7254e3') },
  participant: { label: 'Участник', color: HUE.blue },
};

/**
 * Has the same four codes as `SKILL_LEVELS` but its own wording, so a new level has to be added to
 * both.
 */
export const SKILL_LABELS: Record<string, string> = {
  ALL: 'Любой уровень',
  BEGINNER: 'Новичкам',
  INTERMEDIATE: 'Средний',
  ADVANCED: 'Продвинутый',
};

/**
 * The code goes in as both `key` and `value`, so the two cannot differ.
 */
const level = (code: string, label: string, icon: IconName, color: string) => ({
  key: code,
  value: code,
  label,
  icon,
  color,
});

/** What the form of a training offers. */
export const SKILL_LEVELS = [
  level('BEGINNER', 'Начинающие', 'leaf', HUE.green),
  level('INTERMEDIATE', 'Средний уровень', 'trending-up', C.gold),
  level('ADVANCED', 'Продвинутые', 'flash', C.acc),
  level('ALL', 'Все уровни', 'people', HUE.blue),
];

/** As the organiser's screens name them. */
export const EVENT_STATUS_LABEL: Record<string, string> = {
  DRAFT: 'Черновик',
  PUBLISHED: 'Опубликовано',
  ACTIVE: 'Идёт',
  REG_CLOSED: 'Регистрация закрыта',
  FINISHED: 'Завершено',
  CANCELLED: 'Отменено',
};
/**
 * Has the same keys as `EVENT_STATUS_LABEL`. Both are typed by plain strings, so the compiler will
 * not notice a status that is in one only.
 */
export const EVENT_STATUS_COLOR: Record<string, string> = {
  DRAFT: C.mu2,
  PUBLISHED: tone('#22c55e', C.grn),
  ACTIVE: C.acc,
  REG_CLOSED: C.gold,
  FINISHED: C.mu,
  CANCELLED: C.acc,
};

/**
 * The forms go in the order for 1, 2 and 5: "1 день", "2 дня", "5 дней".
 */
export const dayWord = (n: number): string => plural(n, 'день', 'дня', 'дней');
export const peopleWord = (n: number): string => plural(n, 'участник', 'участника', 'участников');
export const spotWord = (n: number): string => plural(n, 'место', 'места', 'мест');
