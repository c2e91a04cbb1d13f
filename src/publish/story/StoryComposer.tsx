/*
 * Lets the user choose or film one photo or video, decorate or crop it, add a caption and publish
 * it as a story. The medium lives in its own store, which the picker, the camera, the editor and
 * the crop tool write to, while the caption is plain component state. Together they form the draft
 * that usePublication is given and may hand back through fill. Publishing passes the current
 * selection and caption to sendStory, and the controls that change the medium are locked until it
 * ends.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useStore } from '@/core/state/store';
import { useCamera } from '@/media/useCamera';
import { Field } from '@/ui/form/fields';
import { GrowInput } from '@/ui/form/GrowInput';
import { fk } from '@/ui/form/styles';
import { Row } from '@/ui/layout';
import { Note } from '@/ui/Note';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ComposerPage } from '../ComposerPage';
import { CropModal } from '../crop/CropModal';
import { revived } from '../draftFile';
import { PublishButton } from '../PublishButton';
import { SourceTile } from '../SourceTile';
import { StoryEditor } from '../storyEditor/StoryEditor';
import { type Unpublished } from '../unpublished';
import { type Revived, usePublication } from '../usePublication';
import { useUnsaved } from '../useUnsaved';
import { newStoryMedium, PICTURE_QUALITY, STORY_LIMITS, type StorySelection } from './selection';
import { sendStory } from './sendStory';
import { StoryPreview } from './StoryPreview';

/** What outlives the app. */
type StoryInWork = { selection: StorySelection | null; caption: string };

/**
 * Brings back a draft from an earlier run of the app. If its medium cannot be revived, a caption
 * with text in it is still kept and isWhole is false; without such a caption the draft is null. A
 * draft that had no medium from the start counts as whole.
 */
async function revive({ draft, triedAt }: Unpublished<StoryInWork>): Promise<Revived<StoryInWork>> {
  const selection = draft.selection && (await revived(draft.selection, triedAt));
  return {
    draft: selection || draft.caption.trim() ? { ...draft, selection } : null,
    isWhole: Boolean(selection) === Boolean(draft.selection),
  };
}

export function StoryComposer({ onDone }: { onDone?: () => void }) {
  // useState calls newStoryMedium for the first render and keeps the result, so the store and its
  // methods stay the same. A new one on each render would lose the selection.
  const [medium] = useState(newStoryMedium);
  const { selection, processing } = useStore(medium.state);
  const [caption, setCaption] = useState('');
  const [tool, setTool] = useState<'editor' | 'crop' | null>(null);
  // A caption of spaces is no draft. A caption with text is one even without a medium, though it
  // cannot be published alone.
  const hasDraft = selection !== null || caption.trim() !== '';
  const publication = usePublication<StoryInWork>('story', {
    draft: hasDraft ? { selection, caption } : null,
    revive,
    // A null story empties both the medium and the caption.
    fill(story) {
      medium.fill(story?.selection ?? null);
      setCaption(story?.caption ?? '');
    },
    onDone,
  });
  useUnsaved(hasDraft, publication);
  const camera = useCamera({
    maxVideoSec: STORY_LIMITS.maxSec,
    quality: PICTURE_QUALITY,
    refused: { title: 'Нужен доступ к камере', body: 'Без него не снять кадр прямо в приложении.' },
    onResult: medium.processAsset,
  });
  // A run works with the selection it was started with, so replacing the medium meanwhile would
  // make the screen differ from what is sent.
  const isLocked = processing || publication.busy;
  const close = () => setTool(null);

  // Serves the button and the retry after an error. Only the button is disabled while there is no
  // medium or one is being processed, so the condition is checked here too. A retry takes the
  // selection and caption of the latest render, including corrections made after the failure.
  function publish() {
    if (selection && !processing)
      void publication.start(1, (attempt) => sendStory(selection, caption, attempt));
  }

  return (
    <>
      <ComposerPage error={publication.error} onRetry={publish}>
        {selection ? (
          <StoryPreview
            selection={selection}
            disabled={isLocked}
            onRemove={medium.remove}
            onDecorate={() => setTool('editor')}
            onCrop={() => setTool('crop')}
            onReplace={medium.pickFromLibrary}
          />
        ) : (
          <Row gap={10}>
            <SourceTile
              source="Галерея"
              busy={processing}
              disabled={isLocked}
              onPress={medium.pickFromLibrary}
              style={styles.source}
            />
            <SourceTile source="Камера" disabled={isLocked} onPress={camera.open} style={styles.source} />
          </Row>
        )}
        <Txt kind="note" color={C.mu} style={styles.limits}>
          {processing
            ? 'Обработка…'
            : `Фото или видео до ${STORY_LIMITS.maxSec} с · файл до ${STORY_LIMITS.maxMb} МБ`}
        </Txt>
        <Field label="Подпись">
          <GrowInput
            aria-label="Подпись"
            placeholder="Подпись (необязательно)"
            value={caption}
            onChangeText={setCaption}
            maxLength={500}
            readOnly={publication.busy}
            minHeight={64}
            maxHeight={160}
            style={fk.inp}
          />
        </Field>
        <Field label="Кто увидит">
          <Note icon="people">Ваши друзья и подписчики · история исчезнет через 24 часа</Note>
        </Field>
      </ComposerPage>
      <PublishButton
        disabled={!selection || processing}
        state={publication}
        onPress={publish}
        onCancel={publication.cancelUpload}
      />
      {camera.modal}
      {selection && tool === 'editor' ? (
        <StoryEditor
          uri={selection.thumbUri ?? selection.uri}
          isVideo={selection.isVideo}
          videoUri={selection.isVideo ? selection.uri : null}
          onCancel={close}
          onDone={(result) => {
            // Cancelling goes straight to close and skips this call, so the selection stays as it
            // was before the editor opened.
            medium.setDecorated(result);
            close();
          }}
        />
      ) : null}
      {selection && tool === 'crop' ? (
        <CropModal
          uri={selection.uri}
          aspects={['9:16']}
          onCancel={close}
          onDone={(uri) => {
            medium.setCropped(uri);
            close();
          }}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  source: { flex: 1, aspectRatio: 1, maxHeight: 220 },
  limits: { marginTop: 8, marginBottom: 16 },
});
