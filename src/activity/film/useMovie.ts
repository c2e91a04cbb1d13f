import { useCallback, useRef } from 'react';

import { write } from '@/core/api/write';
import { poll } from '@/core/load/polling';
import { useScreenFocus } from '@/core/load/screenFocus';
import { useApi } from '@/core/load/useApi';
import { downloadFile, shareFile } from '@/media/files';
import { openActions, openConfirm, showToast, useAction } from '@/ui/sheets';

import { openFilm } from './handedFilm';
import { dayOf, type FilmOwner, isInWork, ownerPath, readPath, type RideMovie } from './records';

const MOVIE_POLL_MS = 12_000;

async function shareFilm(videoUrl: string): Promise<void> {
  try {
    await shareFile(await downloadFile(videoUrl, 'fly-movie.mp4'), {
      type: 'video/mp4',
      title: 'Поделиться фильмом',
    });
  } catch {
    showToast({ text: 'Фильм. Не удалось скачать ролик', tone: 'danger' });
  }
}

/** A film as the server renders it, and what the rider can ask of it. */
export function useMovie(owner: FilmOwner) {
  const { data, reload, setData } = useApi<RideMovie>(readPath(owner, 'movie'), { onFocus: false });
  const movie = data ?? null;
  const inWork = isInWork(movie);
  const [busy, run] = useAction();

  /** Only the first round of a film in work is left out: its state has just come. Who returns wants to know at once. */
  const rounds = useRef(0);
  useScreenFocus(
    useCallback(() => {
      if (!inWork) return void (rounds.current = 0);
      return poll(
        () => rounds.current++ > 0 && reload(),
        () => MOVIE_POLL_MS,
      );
    }, [inWork, reload]),
  );

  function requestMovie(force?: true) {
    const path = `${ownerPath(owner)}/movie`;
    const request = async () => {
      const answer = await write.post<RideMovie | null>(path, { force, day: dayOf(owner) });
      setData({ ...movie, ...answer });
      if (isInWork(answer))
        showToast('Соберём 3D-полёт и пришлём уведомление. Ролик также появится в ваших историях.');
    };
    return run(request, { phrase: 'поставить фильм в очередь', drop: path });
  }

  function onMovie() {
    if (inWork) return showToast('Фильм в работе. Уже создаём — пришлём уведомление, когда будет готов.');
    if (movie?.status === 'DONE') return openFilm(movie.videoUrl ?? '');
    openActions({
      title: 'Фильм о поездке',
      subtitle:
        'Соберём ролик 3D-полёта (~1 минута). Пришлём уведомление, ролик опубликуется в ваших историях.',
      items: [{ label: 'Создать фильм', icon: 'film-outline', onPress: () => requestMovie() }],
    });
  }

  const onMovieRedo = () =>
    void openConfirm({
      title: 'Создать фильм заново?',
      body: 'Соберём новый ролик вместо текущего.',
      confirmLabel: 'Создать заново',
      onConfirm: () => requestMovie(true),
    });

  async function shareMovie() {
    const videoUrl = movie?.videoUrl;
    if (videoUrl) await run(() => shareFilm(videoUrl));
  }

  return { movie, busy, onMovie, onMovieRedo, shareMovie };
}
