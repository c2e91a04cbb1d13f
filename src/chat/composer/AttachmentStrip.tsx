/*
 * Draws the composer's attachments as a row of small tiles that scrolls sideways, each with its
 * own remove button. Images and videos show their picture, a video with a small badge on top,
 * while voice and other files get an icon. The strip holds no state: a press hands the asset to
 * `onRemove`, and the tile goes when the parent passes a shorter list.
 */
import { Image } from 'expo-image';
import { ScrollView, StyleSheet, View } from 'react-native';

import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { C, T } from '@/ui/theme';

import { type ChatAttachmentDraft } from '../records';

/**
 * `onRemove` gets the very object from `assets`, so the parent may find it by identity.
 */
type AttachmentStripProps = { assets: ChatAttachmentDraft[]; onRemove: (asset: ChatAttachmentDraft) => void };

/** The files that wait in the composer. */
export const AttachmentStrip = ({ assets, onRemove }: AttachmentStripProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    contentContainerStyle={styles.strip}
  >
    {assets.map((asset) => (
      <View key={asset.lid} style={styles.place}>
        <View style={styles.square}>
          {asset.kind === 'image' || asset.kind === 'video' ? (
            <Image source={{ uri: asset.uri }} accessibilityLabel="" style={StyleSheet.absoluteFill} />
          ) : (
            <Icon name={asset.kind === 'voice' ? 'mic' : 'document-text'} size={24} color={C.mu} />
          )}
          {asset.kind === 'video' ? (
            <View style={styles.badge}>
              <Icon name="videocam" size={11} color={T.color.onPhoto} />
            </View>
          ) : null}
        </View>
        <IconButton
          icon="close"
          label={`Убрать вложение ${asset.name}`}
          size={24}
          onPress={() => onRemove(asset)}
          style={styles.remove}
        />
      </View>
    ))}
  </ScrollView>
);

/**
 * The padding makes each place 64 by 64 around a square of 56, so the remove button of 24 sticks
 * out by 8 at the corner. It sits beside the square, not in it, because `overflow: 'hidden'` would
 * clip it.
 */
const styles = StyleSheet.create({
  strip: { gap: 4, paddingHorizontal: 14, paddingBottom: 2 },
  place: { paddingTop: 8, paddingRight: 8 },
  square: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: C.bg4,
  },
  badge: {
    position: 'absolute',
    left: 3,
    bottom: 3,
    padding: 3,
    borderRadius: 6,
    backgroundColor: T.color.scrim,
  },
  remove: { position: 'absolute', top: 0, right: 0, borderRadius: 12, borderColor: C.brd2 },
});
