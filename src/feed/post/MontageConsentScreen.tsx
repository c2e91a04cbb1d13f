/*
 * Shows a rider the edited video that contains their footage and takes a yes or a no to publishing
 * it. The record is loaded by the id in the route; while it holds no verdict, two buttons are
 * offered, and afterwards a note with the outcome stands in their place. An answer is posted
 * first, and the server's reply is then merged into the loaded record, which is what swaps the
 * buttons for the note.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { noConnection } from '@/core/api/error';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { VideoPlayer } from '@/media/VideoPlayer';
import { Button } from '@/ui/controls/Button';
import { Note } from '@/ui/Note';
import { Screen, ScreenScroll } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { decidedText, type MontageRecord, REFUSED_COLOR } from './montage';

/**
 * Asked before a refusal. The const assertion keeps the tone a literal type instead of a plain
 * string.
 */
const DECLINING = {
  title: 'Отказаться от публикации?',
  body: 'Ваши видео не будут использованы — Reels пересоберётся без них.',
  confirmLabel: 'Отказаться',
  tone: 'danger',
} as const;

/** Opened by a push: may the rider's footage be published in the official account? */
export function MontageConsentScreen() {
  // A route parameter may be a string or a list of them. Wrapping and flattening treats both
  // alike: "5" and ["5"] both give "5", and of several the first is taken.
  const [id] = [useLocalSearchParams<{ id: string | string[] }>().id].flat();
  const path = apiPath`/montage/${id!}`;
  const { data: montage, error, setData } = useApi<MontageRecord>(path, { onFocus: false });
  const [busy, run] = useAction();
  // Empty in two cases, before the record has loaded and while no decision exists; the markup
  // tells them apart by checking montage next.
  const verdict = montage && decidedText(montage);

  // Throwing on an empty reply makes the action fail, so the record is untouched and the buttons
  // stay for another try.
  async function send(allow: boolean) {
    const reply = await write.post<MontageRecord | null>(`${path}/consent`, { allow });
    if (!reply) throw noConnection(); // read as an answer, nothing would count as a yes
    // Just the two fields the answer can change are copied; the rest, the video's address among
    // them, stays as loaded, so the player is not disturbed.
    setData((now) => ({ ...now, status: reply.status, myConsent: reply.myConsent }));
  }
  // A refusal has to be confirmed first, while permission is sent at once. Both run through the
  // same action, so neither button is free while an answer is on its way.
  const decide = (allow: boolean) =>
    run(() => send(allow), { confirm: allow ? undefined : DECLINING, drop: path });

  return (
    <Screen title="Reels из ваших видео">
      <ScreenScroll>
        <Txt color={C.mu}>
          Мы автоматически смонтировали Reels (публикацию) из видео постов — в ролике есть и ваши кадры
        </Txt>
        <View style={styles.box}>
          {montage?.videoUrl ? (
            <VideoPlayer
              uri={montage.videoUrl}
              controls
              loop
              clipped
              fit="cover"
              style={StyleSheet.absoluteFill}
            />
          ) : error && !montage ? (
            <Txt role="alert" aria-live="polite" color={REFUSED_COLOR} center style={styles.failure}>
              {(error as Error).message || 'Не удалось загрузить'}
            </Txt>
          ) : (
            <Spinner size="large" />
          )}
        </View>
        {verdict ? (
          <Note icon={verdict.icon} color={verdict.color}>
            {verdict.text}
          </Note>
        ) : montage ? (
          <>
            <Note>
              Если вы разрешите, Reels (публикация) выйдет в официальном аккаунте OSTRA.VELUND с указанием вас
              как автора видео и может использоваться для продвижения платформы. Разрешая, вы подтверждаете,
              что у вас есть права на исходные видео и согласие людей в кадре. Решение можно отозвать через
              поддержку.
            </Note>
            <Button label="Разрешить публикацию" busy={busy} onPress={() => decide(true)} />
            <Button look="plain" label="Отказаться" disabled={busy} onPress={() => decide(false)} />
          </>
        ) : null}
      </ScreenScroll>
    </Screen>
  );
}

/**
 * The frame has its height from the start, so nothing jumps when the video replaces the spinner:
 * 360 wide gives 640 high, and the cap of 440 gives about 782.
 */
const styles = StyleSheet.create({
  box: {
    width: '100%',
    maxWidth: 440,
    aspectRatio: 9 / 16,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: T.radius.lg,
    backgroundColor: C.bg3,
  },
  failure: { padding: 24 },
});
