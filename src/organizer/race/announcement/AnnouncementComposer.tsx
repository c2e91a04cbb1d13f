import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { pickPhoto } from '@/media/pick';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { fk, GrowInput, useDraft } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { NotLoaded } from '@/ui/NotLoaded';
import { openInfo, runAction, useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type AnnouncementReply, uploadAnnouncement } from './announcement';

const REFUSED = { title: 'Нужен доступ к фото', body: 'Без него не приложить снимок к объявлению.' };
const UNREADABLE = {
  title: 'Не удалось получить файл',
  body: 'Файл не читается из галереи — возможно, он ещё не скачан из iCloud. Откройте его в «Фото», дождитесь загрузки и попробуйте снова.',
};

/** Publishes, replaces and deletes the photo with which an event is announced in the home feed. */
export function AnnouncementComposer({ eventId, accent = C.acc }: { eventId: string; accent?: string }) {
  const query = useApi<AnnouncementReply>(apiPath`/events/${eventId}/announcement`, { onFocus: false });
  const [fileUri, setFileUri] = useState<string | null>(null);
  const [caption, setCaption] = useState('');
  const [busy, run] = useAction();
  useDraft(fileUri !== null, 'Анонс не опубликован.');
  const announcement = query.data?.announcement;

  const pick = () =>
    pickPhoto({ refused: REFUSED, crop: [4, 3], quality: 0.8 }).then(
      (photo) => photo && setFileUri(photo.uri),
      () => openInfo(UNREADABLE),
    );
  const drop = () => {
    setFileUri(null);
    setCaption('');
  };

  if (!query.data && !query.error) return <Spinner color={accent} />;
  if (fileUri) {
    const publish = async () => {
      await uploadAnnouncement({ eventId, fileUri, caption: caption.trim() });
      await query.reload();
      drop();
    };
    return (
      <Column gap={10}>
        <SmartImage uri={fileUri} label="Фото анонса" style={styles.photo} />
        <GrowInput
          aria-label="Подпись к анонсу"
          placeholder="Подпись к анонсу (необязательно)"
          minHeight={64}
          maxLength={600}
          editable={!busy}
          style={[fk.inp, styles.flush]}
          value={caption}
          onChangeText={setCaption}
        />
        <Row>
          <Button
            grow
            icon="megaphone"
            label="Опубликовать"
            color={accent}
            busy={busy}
            onPress={() => run(publish)}
          />
          <Button look="plain" label="Отмена" disabled={busy} onPress={drop} />
        </Row>
      </Column>
    );
  }
  if (query.error) return <NotLoaded reload={query.reload}>Анонс не загрузился</NotLoaded>;
  if (announcement) {
    const remove = async () => {
      await write.delete(apiPath`/announcements/${announcement.id}`);
      query.setData({ announcement: null });
    };
    const confirm = {
      title: 'Удалить анонс?',
      body: 'Он исчезнет из ленты на главной',
      confirmLabel: 'Удалить',
      tone: 'danger',
    } as const;
    return (
      <Column gap={10}>
        <Row gap={12}>
          <SmartImage uri={announcement.imageUrl} style={styles.thumb} />
          <Column grow gap={3}>
            <Row gap={6}>
              <Icon name="megaphone" size={14} color={accent} />
              <Txt weight="700" color={readable(accent)}>
                Анонс опубликован
              </Txt>
            </Row>
            {announcement.caption ? (
              <Txt kind="bodySm" color={C.mu} lines={2}>
                {announcement.caption}
              </Txt>
            ) : null}
          </Column>
        </Row>
        <Row>
          <Button grow small look="plain" icon="image-outline" label="Заменить" onPress={pick} />
          <Button
            grow
            small
            look="tinted"
            icon="trash-outline"
            label="Удалить"
            color={C.red}
            onPress={() => runAction(remove, { confirm })}
          />
        </Row>
      </Column>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label="Опубликовать анонс"
      onPress={pick}
      style={[styles.offer, { borderColor: accent + '88' }]}
    >
      <Icon name="megaphone-outline" size={24} color={accent} />
      <Txt weight="700" color={readable(accent)}>
        Опубликовать анонс
      </Txt>
      <Txt kind="note" color={C.mu}>
        Фото появится в ленте на главной
      </Txt>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  photo: { width: '100%', aspectRatio: 4 / 3, borderRadius: T.radius.md },
  thumb: { width: 64, height: 64, borderRadius: T.radius.md },
  flush: { marginBottom: 0 },
  offer: {
    alignItems: 'center',
    gap: 4,
    padding: 16,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderStyle: 'dashed',
  },
});
