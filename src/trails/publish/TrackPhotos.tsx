import { ScrollView, StyleSheet, View } from 'react-native';

import { pickMedia } from '@/media/pick';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { SmartImage } from '@/ui/media/SmartImage';
import { useAction } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { MOST_PHOTOS } from './publishTrack';

const REFUSED = { title: 'Нужен доступ к фото', body: 'Без него не добавить фото к треку.' };

export function TrackPhotos({
  photos,
  onChange,
}: {
  photos: string[];
  onChange: (photos: string[]) => void;
}) {
  const [, run] = useAction();

  async function pickPhotos() {
    const picked = await pickMedia({ refused: REFUSED, quality: 0.7, limit: MOST_PHOTOS });
    if (picked.length) onChange([...photos, ...picked.map(({ uri }) => uri)].slice(0, MOST_PHOTOS));
  }

  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.strip}
    >
      {photos.map((uri, i) => (
        <View key={`${i} ${uri}`}>
          <SmartImage uri={uri} style={styles.tile} />
          <IconButton
            bare
            size={26}
            icon="close"
            color="#ffffff"
            label="Убрать фото"
            onPress={() => onChange(photos.filter((_, other) => other !== i))}
            style={styles.remove}
          />
        </View>
      ))}
      {photos.length < MOST_PHOTOS ? (
        <Pressable role="button" onPress={() => run(pickPhotos)} style={[styles.tile, styles.add]}>
          <Icon name="camera-outline" size={22} color={C.mu} />
          <Txt kind="caption" color={C.mu}>
            Добавить
          </Txt>
        </Pressable>
      ) : null}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { gap: 8, paddingBottom: 8 },
  tile: { width: 84, height: 84, borderRadius: T.radius.md, backgroundColor: C.bg3 },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: C.brd2,
  },
  remove: { position: 'absolute', top: 4, right: 4, borderRadius: 13, backgroundColor: 'rgba(0,0,0,0.65)' },
});
