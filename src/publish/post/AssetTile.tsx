/*
 * Draws one file of the post as a square tile: its picture, the buttons that act on it and a mark
 * once it has an `uploadId`. The tile holds no state; the asset and the flags come from the
 * parent, and each press goes back through a callback. A video gets a play plate, a cover button
 * and, where trimming is available, a scissors button, while a photo gets a crop button instead.
 */
import { StyleSheet, View } from 'react-native';

import { mmss } from '@/core/time/mmss';
import { canTrimVideo } from '@/media/edit';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type PostDraftAsset } from './draft';

/**
 * Exported so that the tiles for adding files in `FileStrip` match this size. The offsets of
 * `sent` below are worked out from it and must change with it.
 */
export const TILE = { width: 96, height: 96 };

type AssetTileProps = {
  asset: PostDraftAsset;
  /**
   * The position in the strip, counted from 1 and read out in the label; it shifts when an earlier
   * file is removed, unlike `asset.key`.
   */
  number: number;
  publishing: boolean;
  /** The key of whichever video is in the trimmer. */
  trimming: number | null;
  onTrim: () => void;
  /** A photo's crop, a video's cover. */
  onEdit: () => void;
  onRemove: () => void;
};

export function AssetTile({ asset, number, publishing, trimming, onTrim, onEdit, onRemove }: AssetTileProps) {
  const { isVideo, durationSec } = asset;
  const tool = { bare: true, size: 30, color: '#fff', disabled: publishing };
  // One video in the trimmer locks the trim and cover buttons of every video. A finished trim
  // overwrites `thumbUri` and `thumbTime`, so a cover chosen meanwhile would be lost. With
  // `trimming` 3, tile 3 shows busy and tile 5 is merely disabled. Cropping and removing depend on
  // `publishing` alone: a trim result for a removed key matches no asset and changes nothing.
  const videoTool = { ...tool, disabled: publishing || trimming !== null };
  return (
    <View role="group" aria-label={`${isVideo ? 'Видео' : 'Фото'} ${number}`} style={styles.tile}>
      <SmartImage uri={asset.thumbUri || asset.uri} style={StyleSheet.absoluteFill} />
      {isVideo ? (
        <Row gap={2} style={[styles.plate, styles.length]}>
          <Icon name="play" size={10} color="#fff" />
          {durationSec == null ? null : (
            <Txt kind="micro" color="#fff" allowFontScaling={false}>
              {mmss(durationSec)}
            </Txt>
          )}
        </Row>
      ) : null}
      {isVideo && canTrimVideo() ? (
        <IconButton
          {...videoTool}
          icon="cut"
          label="Обрезать видео"
          busy={trimming === asset.key}
          onPress={onTrim}
          style={[styles.plate, styles.trim]}
        />
      ) : null}
      {isVideo ? (
        <IconButton
          {...videoTool}
          icon="image"
          label="Выбрать обложку"
          onPress={onEdit}
          style={[styles.plate, styles.edit]}
        />
      ) : (
        <IconButton
          {...tool}
          icon="crop"
          label="Обрезать фото"
          onPress={onEdit}
          style={[styles.plate, styles.edit]}
        />
      )}
      <IconButton
        {...tool}
        icon="close"
        label="Закрыть"
        onPress={onRemove}
        style={[styles.plate, styles.remove]}
      />
      {asset.uploadId ? (
        <View style={styles.sent}>
          <Icon name="checkmark" size={18} color="#000" label="Загружено" />
        </View>
      ) : null}
    </View>
  );
}

/**
 * The `sent` mark is centred by numbers: an 18 point icon with 4 of padding on both sides makes
 * 26, and (96 - 26) / 2 = 35. It takes no touches itself.
 */
const styles = StyleSheet.create({
  tile: { ...TILE, overflow: 'hidden', borderRadius: T.radius.md, backgroundColor: C.bg3 },
  plate: { position: 'absolute', borderRadius: 15, backgroundColor: 'rgba(0,0,0,0.62)' },
  length: { left: 4, bottom: 9, paddingHorizontal: 6, height: 20 },
  trim: { left: 4, top: 4 },
  remove: { right: 4, top: 4 },
  edit: { right: 4, bottom: 4 },
  sent: {
    position: 'absolute',
    left: 35,
    top: 35,
    padding: 4,
    borderRadius: 13,
    backgroundColor: C_DARK.grn,
    pointerEvents: 'none',
  },
});
