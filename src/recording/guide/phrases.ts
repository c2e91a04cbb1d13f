import { plural } from '@/core/text/numbers';

import { type GuideUpdate } from './follow';

/** What the rider hears. null without an event. */
export function phraseOf({ event, dist, laps }: GuideUpdate): string | null {
  switch (event) {
    case 'joined':
      return 'Вы на маршруте';
    case 'off':
      return `Вы съехали с маршрута. До линии ${distanceWords(dist)}`;
    case 'back':
      return 'Вы снова на маршруте';
    case 'lap':
      return laps > 1 ? `Круг ${laps} пройден` : 'Круг пройден';
    case 'finish':
      return 'Маршрут пройден';
    default:
      return null;
  }
}

/** The same for the eye. Only what still matters when the phone comes out of the pocket. */
export function noticeOf(update: GuideUpdate): { title: string; body: string } | null {
  switch (update.event) {
    case 'off':
      return {
        title: 'Вы съехали с маршрута',
        body: `До линии ${distanceWords(update.dist)}. Вернитесь по стрелке на экране записи.`,
      };
    case 'lap':
    case 'finish':
      return { title: phraseOf(update)!, body: 'Запись продолжается.' };
    default:
      return null;
  }
}

/** Whole words, because a voice reads "м" as a letter. */
function distanceWords(metres: number): string {
  if (metres < 1000) {
    const tens = Math.max(10, Math.round(metres / 10) * 10);
    return `${tens} ${plural(tens, 'метр', 'метра', 'метров')}`;
  }
  const km = Math.round(metres / 100) / 10;
  const unit = Number.isInteger(km) ? plural(km, 'километр', 'километра', 'километров') : 'километра';
  return `${String(km).replace('.', ',')} ${unit}`;
}
