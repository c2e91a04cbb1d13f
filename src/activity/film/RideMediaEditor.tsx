/*
 * Edits one photo or video of a film: its caption and, where the video allows it, the piece that
 * is shown. The chosen piece lives in the shared value `clip`, which TrimBar writes during a drag
 * and which the preview timer and save() read, so dragging does not render this screen again.
 * Nothing is sent until the save button is pressed; save() then sends only what differs from
 * `media` and calls onSaved last.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type VideoHandle, VideoPlayer } from '@/media/VideoPlayer';
import { AppTextInput } from '@/ui/AppTextInput';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { useKeyboardInset } from '@/ui/keyboard';
import { Column, Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { useAction } from '@/ui/sheets';
import { C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { canTrim, clipOf, isOutside, newCut } from './clip';
import { type FilmOwner, isVideo, type RideMediaItem } from './records';
import { setRideMediaCaption, trimRideMedia } from './rideMedia';
import { TrimBar } from './TrimBar';

/**
 * Counted as string length counts, so an emoji can take two or more. The limit is applied to typed
 * text only: a longer stored caption stays whole until it is edited.
 */
const CAPTION_MAX = 64;
const PREVIEW_CHECK_MS = 300;

/**
 * onClose leaves without sending anything; onSaved comes only after every needed request has
 * succeeded.
 */
type EditorProps = { media: RideMediaItem; owner: FilmOwner; onClose: () => void; onSaved: () => void };

/** The caption of a film's photo or video, and the piece of the video that is shown. Dark in both appearances. */
export function RideMediaEditor({ media, owner, onClose, onSaved }: EditorProps) {
  const insets = useSafeAreaInsets();
  // While the keyboard is up, the bottom inset gives way to a flat 12 and the picture may shrink
  // below its usual 220.
  const isTyping = useKeyboardInset() > 0;
  // Read from `media` on the first render only, like the caption below. Another item therefore
  // needs a new instance, which the caller gets by using the item's id as the key.
  const clip = useSharedValue(clipOf(media));
  const player = useRef<VideoHandle>(null);
  const [caption, setCaption] = useState(media.caption ?? '');
  const [saving, run] = useAction();
  const video = isVideo(media);
  // Also false for a video with no srcUrl or with a source of 2 seconds or less; such a video gets
  // a note in place of the bar.
  const trims = canTrim(media);

  // The player loops the whole source, so the loop over the clip is made here by asking for the
  // position every 300 ms. With a clip of 10–15, a position of 15.06 or 9.6 jumps back to 10,
  // while 9.7 is left alone because a seek may land early. The same check brings a preview that
  // starts at 0 to the clip.
  useEffect(() => {
    if (!trims) return;
    const timer = setInterval(() => {
      // NaN is neither before nor after the clip, so nothing is sought until the player has a
      // position.
      const position = player.current?.state().position ?? NaN;
      if (isOutside(clip.get(), position)) player.current?.seek(clip.get().start);
    }, PREVIEW_CHECK_MS);
    return () => clearInterval(timer);
  }, [trims, clip]);

  // The steps run in order and a failed one throws, so the rest is skipped and the editor is not
  // told that it was saved.
  async function save() {
    const item = { ...owner, mediaId: media.id };
    // Null for a photo and for a clip that has hardly moved, which spares the server a needless
    // cut.
    const cut = newCut(media, clip.get());
    if (cut) await trimRideMedia({ ...item, ...cut });
    // Compared after trimming: a space added at the end sends nothing, while clearing a stored
    // caption sends an empty one.
    if (caption.trim() !== (media.caption ?? ''))
      await setRideMediaCaption({ ...item, caption: caption.trim() });
    onSaved();
  }

  return (
    <Column
      gap={14}
      style={[
        styles.screen,
        { paddingTop: insets.top + 8, paddingBottom: isTyping ? 12 : insets.bottom + 16 },
      ]}
    >
      <Row>
        <IconButton bare icon="close" label="Закрыть" size={44} color={C_DARK.text} onPress={onClose} />
        <Txt role="heading" kind="h1" color={C_DARK.text} grow>
          {video ? 'Вставка в фильм' : 'Подпись к фото'}
        </Txt>
        <Button
          small
          label="Готово"
          busy={saving}
          onPress={() => run(save, { phrase: 'сохранить вставку' })}
        />
      </Row>
      {/* The picture gives way to the keyboard: the caption must stay in sight. */}
      <View style={[styles.stage, isTyping && styles.yielding]}>
        {video ? (
          <VideoPlayer
            ref={player}
            uri={media.srcUrl || media.url}
            muted
            loop
            fit="contain"
            style={styles.fill}
          />
        ) : (
          <SmartImage uri={media.url} fit="contain" style={styles.fill} />
        )}
      </View>
      {trims ? <TrimBar media={media} clip={clip} /> : null}
      {video && !trims ? (
        <Txt kind="note" color={C_DARK.mu2}>
          Для этого клипа выбор фрагмента недоступен — загрузите видео заново.
        </Txt>
      ) : null}
      <Column>
        <Txt kind="label" color={C_DARK.mu}>
          ПОДПИСЬ В ФИЛЬМЕ
        </Txt>
        <AppTextInput
          multiline
          aria-label="Подпись в фильме"
          value={caption}
          maxLength={CAPTION_MAX}
          onChangeText={(text) => setCaption(text.slice(0, CAPTION_MAX))}
          placeholder={
            video ? 'Например: Тот самый брод — со второй попытки' : 'Например: Вершина взята, 2190 м'
          }
          placeholderTextColor={C_DARK.mu2}
          style={styles.input}
        />
        <Txt kind="note" color={C_DARK.mu2}>
          {caption.length}/{CAPTION_MAX} · появится на карточке в фильме и живом полёте
        </Txt>
      </Column>
    </Column>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: 16 },
  stage: { flex: 1, minHeight: 220, backgroundColor: '#000' },
  yielding: { minHeight: 0 },
  fill: { flex: 1 },
  input: {
    ...T.text.body,
    height: 64,
    padding: 11,
    textAlignVertical: 'top',
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C_DARK.brd,
    backgroundColor: C_DARK.bg2,
    color: C_DARK.text,
  },
});
