/*
 * Shows the film of an outing as a card: the strip of its media, a button that follows the film's
 * status, a second button to make it anew once it is done, and a modal editor for one item.
 * useMovie supplies the film and its actions, useFilmMedia the media, and both are given the same
 * owner. The card itself holds only the item being edited, which a tap on the strip sets and
 * closing or saving clears. The parent hears of the film through onStatus and can share it through
 * the ref.
 */
import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Grad } from '@/ui/backdrop/Grad';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { SlideUpModal } from '@/ui/sheets/SlideUpModal';
import { Spinner } from '@/ui/Spinner';
import { C, C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CardShell } from '../CardShell';
import { mediaHint, movieLabel, waitText } from './filmTexts';
import { MediaStrip } from './MediaStrip';
import { type FilmOwner, isInWork, type RideMediaItem, type RideMovie } from './records';
import { RideMediaEditor } from './RideMediaEditor';
import { useFilmMedia } from './useFilmMedia';
import { useMovie } from './useMovie';

export type RideMovieHandle = { shareMovie(): Promise<void> };

type RideMovieCardProps = FilmOwner & {
  ref?: Ref<RideMovieHandle>;
  /**
   * Decides which ids name the owner: an event goes by eventId and day, a ride by rideId alone,
   * whatever else is passed.
   */
  isEvent: boolean;
  /** Each state of the film; null until the server has told. */
  onStatus?: (movie: RideMovie | null) => void;
};

/** The film of an outing: what goes into it, its rendering, and the way to the player. */
export function RideMovieCard({ ref, isEvent, rideId, eventId, day, onStatus }: RideMovieCardProps) {
  const owner = isEvent ? { eventId, day } : { rideId };
  const { movie, busy, onMovie, onMovieRedo, shareMovie } = useMovie(owner);
  const media = useFilmMedia(owner);
  // Null keeps the modal closed. The editor is keyed by the item's id, so each item starts with
  // its own caption and clip, not with those of the one before.
  const [edited, setEdited] = useState<RideMediaItem | null>(null);
  // Without a dependency list the handle is renewed on every render, so the parent calls the
  // current shareMovie and not one from an earlier render.
  useImperativeHandle(ref, () => ({ shareMovie }));
  // Reads the latest onStatus without making it a dependency: a parent that passes a new function
  // on each render does not cause a new report.
  const report = useEffectEvent((now: RideMovie | null) => onStatus?.(now));
  // Runs after mounting and whenever `movie` changes. An effect may return only a cleanup
  // function, so `void` drops whatever the callback gives back.
  useEffect(() => void report(movie), [movie]);

  const isDone = movie?.status === 'DONE';
  const wait = waitText(movie);
  // A failed load leaves nothing to count, and mediaHint(0) would read as if the film had no media
  // yet. While files are being handled, the progress text takes the place of either hint.
  const hint = media.notLoaded ? 'Не удалось загрузить фото и видео фильма' : mediaHint(media.items.length);
  const closeEditor = () => setEdited(null);
  return (
    <CardShell inner={styles.card}>
      <Row>
        <Icon name="film-outline" size={16} color={C.accTxt} />
        <Txt role="heading" kind="label" color={C.mu} grow>
          ФИЛЬМ О ПОЕЗДКЕ
        </Txt>
        {isDone ? <Pill small label="ГОТОВ" color={C.grn} /> : null}
      </Row>
      <Txt kind="bodySm" color={C.mu}>
        Кинематографичный 3D-облёт вашего маршрута: ваши фото и видео, музыка и спортивные итоги дня. Готовый
        ролик — в истории и любые соцсети.
      </Txt>
      <MediaStrip
        items={media.items}
        busy={media.busy}
        onOpen={setEdited}
        onRemove={media.remove}
        onAdd={media.add}
      />
      <Txt kind="note" color={media.busy ? C.accTxt : C.mu2} style={styles.hint}>
        {media.busy ? media.progress : hint}
      </Txt>
      <Row>
        <MovieButton movie={movie} busy={busy} onPress={onMovie} />
        {isDone ? (
          <IconButton
            icon="refresh"
            label="Создать фильм заново"
            size={50}
            disabled={busy}
            onPress={onMovieRedo}
          />
        ) : null}
      </Row>
      {wait ? (
        <Txt kind="note" center>
          {wait}
        </Txt>
      ) : null}
      <SlideUpModal visible={edited !== null} onClose={closeEditor} backgroundColor={C_DARK.bg}>
        {edited ? (
          <RideMediaEditor
            key={edited.id}
            media={edited}
            owner={owner}
            onClose={closeEditor}
            onSaved={() => {
              // The editor closes at once and does not wait for the list to be read again.
              closeEditor();
              // The strip draws from media.items, so a new caption or clip length shows up there
              // only after this reading.
              void media.reload();
            }}
          />
        ) : null}
      </SlideUpModal>
    </CardShell>
  );
}

/**
 * The colour channels alone; the opacity is given to Grad separately, so both gradients can share
 * this.
 */
const WHITE = '255,255,255';

/**
 * The button is also the progress bar. While the film renders, a fill covers 4 to 100 per cent of
 * the width: no progress yet gives 4%, 57 gives 57%, and 130 would be held at 100%. The fill comes
 * first among the children, so the gloss, the icon and the label are drawn over it.
 */
function MovieButton({
  movie,
  busy,
  onPress,
}: {
  movie: RideMovie | null;
  /**
   * Only this disables the button. A film that is queued or rendering shows the spinner too, but
   * can still be pressed.
   */
  busy: boolean;
  onPress: () => void;
}) {
  const isDone = movie?.status === 'DONE';
  // A finished film turns the background to the accent colour, and the icon and label have to
  // change with it to stay readable.
  const color = isDone ? C.onAcc : C.text;
  return (
    <Pressable
      role="button"
      aria-label={movieLabel(movie)}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [styles.button, isDone && styles.done, pressed && styles.pressed]}
    >
      {movie?.status === 'RENDERING' ? (
        <View style={[styles.rendered, { width: `${Math.min(100, Math.max(4, movie.progress ?? 0))}%` }]} />
      ) : null}
      <Grad rgb={WHITE} alpha={0.07} style={styles.sheen} />
      <Grad rgb={WHITE} alpha={0.22} dir="h" symmetric style={styles.highlight} />
      {busy || isInWork(movie) ? (
        <Spinner color={color} />
      ) : (
        <Icon name={isDone ? 'play' : 'videocam'} size={18} color={color} />
      )}
      <Txt kind="h2" color={color} lines={1} maxFontSizeMultiplier={1.3}>
        {movieLabel(movie)}
      </Txt>
    </Pressable>
  );
}

/**
 * In `rendered`, '80' is appended as a hexadecimal alpha of about one half, which works only while
 * C.acc is a six-digit hex colour. The button's hidden overflow keeps that fill inside the rounded
 * corners.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  hint: { minHeight: 16 },
  button: {
    flex: 1,
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: T.radius.lg,
    overflow: 'hidden',
    backgroundColor: C.bg4,
  },
  done: { backgroundColor: C.acc },
  pressed: { opacity: 0.8 },
  rendered: { position: 'absolute', top: 0, bottom: 0, left: 0, backgroundColor: C.acc + '80' },
  sheen: { position: 'absolute', top: 0, left: 0, right: 0, height: 24 },
  highlight: { position: 'absolute', top: 0, left: 16, right: 16, height: 1 },
});
