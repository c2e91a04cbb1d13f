/*
 * Shows the post's files as a scrolling row and opens the window that edits one of them. The list
 * itself lives in the store inside `files`, and every change goes through its methods, so this
 * component keeps only which asset is being edited. The gallery and camera tiles both lead to
 * `addAssets`, and disappear once `MAX_FILES` is reached.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { useStore } from '@/core/state/store';
import { canTrimVideo } from '@/media/edit';
import { useCamera } from '@/media/useCamera';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CropModal } from '../crop/CropModal';
import { SourceTile } from '../SourceTile';
import { AssetTile, TILE } from './AssetTile';
import { CoverPicker } from './CoverPicker';
import { MAX_FILES, POST_LIMITS, type PostDraftAsset } from './draft';
import { PICTURE_QUALITY, type PostFiles } from './postFiles';

/** The files of the post in their order, and the ways to add more. */
export function FileStrip({ files, publishing }: { files: PostFiles; publishing: boolean }) {
  const { assets, adding, trimming } = useStore(files.state);
  // A snapshot from the moment of the press. Its `isVideo` decides between the cover picker and
  // the crop window; saving uses only its `key` to find the asset, so newer values of the fields
  // not being saved survive.
  const [edited, setEdited] = useState<PostDraftAsset | null>(null);
  const camera = useCamera({
    maxVideoSec: POST_LIMITS.maxSec,
    quality: PICTURE_QUALITY,
    refused: { title: 'Нужен доступ к камере', body: 'Без него не снять фото прямо в приложении.' },
    // A shot passes through the same limits as a picked file: `addAssets` raises `adding` itself
    // and reports a refusal through `admit`.
    onResult: (file) => void files.addAssets([file]),
  });
  // Both source tiles are locked while files are being added, though only the gallery tile shows
  // it as busy.
  const source = { disabled: adding || publishing, style: TILE };
  const close = () => setEdited(null);

  // Tiles are keyed by `asset.key` but numbered by position: when the second of keys 1, 2, 3 is
  // removed, keys 1 and 3 remain and read as numbers 1 and 2.
  return (
    <>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.strip}
        contentContainerStyle={styles.row}
      >
        {assets.map((asset, i) => (
          <AssetTile
            key={asset.key}
            asset={asset}
            number={i + 1}
            publishing={publishing}
            trimming={trimming}
            onTrim={() => void files.openTrim(asset)}
            onEdit={() => setEdited(asset)}
            onRemove={() => files.remove(asset)}
          />
        ))}
        {assets.length < MAX_FILES ? (
          <>
            <SourceTile {...source} source="Галерея" busy={adding} onPress={files.pickLibrary} />
            <SourceTile {...source} source="Камера" onPress={camera.open} />
          </>
        ) : null}
      </ScrollView>
      <Txt kind="note" color={C.mu} style={styles.count}>
        {`${assets.length} из ${MAX_FILES} · фото и видео до ${POST_LIMITS.longest}`}
        {canTrimVideo() ? ' · ножницы обрежут ролик, картинка — выберет обложку' : null}
      </Txt>
      {camera.modal}
      {edited?.isVideo ? (
        <CoverPicker
          uri={edited.uri}
          durationSec={edited.durationSec}
          initialTime={edited.thumbTime}
          onCancel={close}
          onDone={(cover) => {
            files.setCover(edited, cover);
            close();
          }}
        />
      ) : edited ? (
        <CropModal
          uri={edited.uri}
          onCancel={close}
          onDone={(uri) => {
            // Resets `prepped` and `uploadId` along with the uri, since the cropped picture is a
            // new file. `admit` gives photos no `thumbUri`, so the tile falls back to `uri` and
            // shows the crop at once.
            files.setCropped(edited, uri);
            close();
          }}
        />
      ) : null}
    </>
  );
}

/**
 * The strip reaches 16 points past its parent on both sides and the row pads by the same 16, so
 * tiles scroll out to the edge while the first one still lines up with the note below. Change the
 * two together.
 */
const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginHorizontal: -16 },
  row: { gap: 8, paddingHorizontal: 16 },
  count: { marginTop: 8, marginBottom: 16 },
});
