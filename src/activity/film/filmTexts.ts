/*
 * Turns the state of a film and the number of its media into the Russian texts of the card; each
 * function depends on its arguments alone.
 */
import { RIDE_MEDIA_MAX, type RideMovie } from './records';

/**
 * No film and any status not named here both read as the offer to create one.
 */
export function movieLabel(movie: RideMovie | null): string {
  if (movie?.status === 'DONE') return 'Смотреть фильм';
  if (movie?.status === 'RENDERING') return `Уже создаём фильм · ${movie.progress ?? 0}%`;
  return movie?.status === 'QUEUED' ? 'Уже создаём фильм · в очереди' : 'Создать фильм о поездке';
}

/** How long a film in work will take. */
export function waitText(movie: RideMovie | null): string | null {
  // A missing or zero estimate drops the minutes from the text: place 3 with 10 gives "Позиция в
  // очереди: 3 · старт ~через 10 мин", without it only the place.
  const eta = movie?.etaMin;
  if (movie?.status === 'QUEUED') {
    return `Позиция в очереди: ${movie.queuePosition ?? 1}${eta ? ` · старт ~через ${eta} мин` : ''}`;
  }
  if (movie?.status !== 'RENDERING') return null;
  return eta ? `Осталось ~${eta} мин — пришлём уведомление` : 'Рендерим — пришлём уведомление';
}

export const mediaHint = (count: number): string =>
  count
    ? `${count} из ${RIDE_MEDIA_MAX} · коснитесь вставки — фрагмент видео и подпись`
    : `Ваши кадры встанут в те точки маршрута, где сняты — до ${RIDE_MEDIA_MAX} штук`;
