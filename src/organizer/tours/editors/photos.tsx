import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { pickPhoto } from '@/media/pick';
import { uploadTourPhoto } from '@/organizer/create/links/requests';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { useDraft } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { runAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { ink, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, BAD } from '../frame/look';

/** A photo is uploaded as soon as it is picked; only its address waits for the save. */
export function usePhotoUploads(eventId: string) {
  const [running, setRunning] = useState<string[]>([]);
  useDraft(running.length > 0, 'Фото ещё загружается.');
  const pick = (slot: string, onUrl: (url: string) => void) =>
    runAction(
      async () => {
        const image = await pickPhoto({ quality: 0.85 });
        if (!image) return;
        setRunning((now) => [...now, slot]);
        try {
          onUrl((await uploadTourPhoto(eventId, image)).url);
        } finally {
          setRunning((now) => now.filter((one) => one !== slot));
        }
      },
      { phrase: 'загрузить фото' },
    );
  return { running, pick };
}
export type PhotoUploads = ReturnType<typeof usePhotoUploads>;

type PhotoProps = {
  uploads: PhotoUploads;
  slot: string;
  url?: string | null;
  onUrl: (url: string) => void;
  label: string;
  height?: number;
};

export function Photo({ uploads, slot, url, onUrl, label, height = 160 }: PhotoProps) {
  const busy = uploads.running.includes(slot);
  const pick = () => void uploads.pick(slot, onUrl);
  if (!url) {
    return (
      <Pressable
        role="button"
        aria-label={label}
        aria-busy={busy}
        disabled={uploads.running.length > 0}
        onPress={pick}
        style={[styles.tile, { height: Math.min(height, 110) }]}
      >
        {busy ? <Spinner color={ACC} /> : <Icon name="image-outline" size={24} color={ACC} />}
        <Txt kind="bodySm" weight="700" color={ACC}>
          {label}
        </Txt>
      </Pressable>
    );
  }
  return (
    <>
      <SmartImage uri={url} style={{ height, borderRadius: T.radius.md }} />
      <Row gap={18} style={styles.links}>
        <Button
          small
          look="link"
          label="Заменить"
          spoken={`Заменить фото: ${label}`}
          color={ACC}
          busy={busy}
          onPress={pick}
        />
        <Button
          small
          look="link"
          label="Убрать"
          spoken={`Убрать фото: ${label}`}
          color={BAD}
          onPress={() => onUrl('')}
        />
      </Row>
    </>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    marginBottom: 11,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: ink(0.25),
  },
  links: { marginTop: 2, marginBottom: 6 },
});
