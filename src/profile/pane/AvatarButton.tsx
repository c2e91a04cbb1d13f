/*
 * Shows the rider's photo, or initials when there is none, as a button that replaces it. A press
 * picks a photo, uploads it and then calls onChanged, so that the parent can refresh the record
 * that this button draws from. The badge in the corner turns from a camera into a spinner during
 * the upload.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { initials } from '@/core/text/names';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { AVA_RADIUS, Avatar } from '@/ui/media/Avatar';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

import { field } from '../card/fieldStyles';
import { type ProfileRecord } from '../records';
import { pickAvatar, uploadAvatar } from './avatar';

const SIZE = 68;

export function AvatarButton({
  record,
  onChanged,
}: {
  record: ProfileRecord;
  onChanged: () => Promise<void>;
}) {
  const [uploading, setUploading] = useState(false);
  const [, run] = useAction();

  async function change() {
    const photo = await pickAvatar();
    // Cancelling leaves here, before the spinner has been switched on.
    if (!photo) return;
    setUploading(true);
    // The spinner stays until onChanged has settled too, so it covers the refresh and not just the
    // upload. It is also removed after a failure, which still passes on to run.
    await uploadAvatar(photo)
      .then(onChanged)
      .finally(() => setUploading(false));
  }
  return (
    <Pressable
      role="button"
      aria-label="Изменить фото"
      aria-busy={uploading}
      onPress={() => run(change)}
      style={({ pressed }) => pressed && field.pressed}
    >
      {record.avatarUrl ? (
        <Avatar uri={record.avatarUrl} size={SIZE} />
      ) : (
        <View style={styles.letters}>
          <Text allowFontScaling={false} style={styles.initials}>
            {initials(record.name)}
          </Text>
        </View>
      )}
      <View style={styles.badge}>{uploading ? <Spinner /> : <Icon name="camera" size={14} />}</View>
    </Pressable>
  );
}

const centred = { alignItems: 'center', justifyContent: 'center' } as const;

/**
 * The initials take the same size and radius function as the photo, so the button keeps its
 * measure when a first photo arrives.
 */
const styles = StyleSheet.create({
  letters: { ...centred, width: SIZE, height: SIZE, borderRadius: AVA_RADIUS(SIZE), backgroundColor: C.acc },
  initials: { fontSize: 24, fontWeight: '900', color: C.onAcc },
  badge: {
    ...centred,
    position: 'absolute',
    right: -5,
    bottom: -5,
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 2,
    borderColor: C.bg2,
    backgroundColor: C.bg4,
  },
});
