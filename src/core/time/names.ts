// Months from January, weekdays from Monday unless the name says "SUN0": those are indexed by `getDay()`.

const upper = (names: readonly string[]) => names.map((name) => name.toUpperCase());

/**
 * Nominative, for a month that stands alone.
 */
export const MONTHS_NOM: readonly string[] =
  'Январь Февраль Март Апрель Май Июнь Июль Август Сентябрь Октябрь Ноябрь Декабрь'.split(' ');
/**
 * Genitive, as after the number of a day: "5 июня".
 */
export const MONTHS_GEN: readonly string[] =
  'января февраля марта апреля мая июня июля августа сентября октября ноября декабря'.split(' ');
/**
 * Prepositional, as after "в": "в январе".
 */
export const MONTHS_PREP: readonly string[] =
  'январе феврале марте апреле мае июне июле августе сентябре октябре ноябре декабре'.split(' ');
export const MONTHS_NOM_LOWER = MONTHS_NOM.map((name) => name.toLowerCase());
export const MONTHS_SHORT = MONTHS_NOM_LOWER.map((name) => name.slice(0, 3));
/**
 * Differs from MONTHS_SHORT only in May: "мая" here, "май" there.
 */
export const MONTHS_SHORT_GEN = MONTHS_GEN.map((name) => name.slice(0, 3));
export const MONTHS_SHORT_UP = upper(MONTHS_SHORT);
export const MONTHS_SHORT_GEN_UP = upper(MONTHS_SHORT_GEN);

export const WD_SHORT: readonly string[] = ['пн', 'вт', 'ср', 'чт', 'пт', 'сб', 'вс'];
export const WD_UP = upper(WD_SHORT);
/**
 * Sunday moves from the end to the front, so index 0 is "вс" and index 1 is "пн", as `getDay()`
 * counts.
 */
export const WD_SHORT_SUN0 = [...WD_SHORT.slice(6), ...WD_SHORT.slice(0, 6)];
export const WD_UP_SUN0 = upper(WD_SHORT_SUN0);
/**
 * Written out with Sunday first, so it must not be indexed by a weekday that counts from Monday.
 */
export const WD_FULL_SUN0: readonly string[] =
  'Воскресенье Понедельник Вторник Среда Четверг Пятница Суббота'.split(' ');
