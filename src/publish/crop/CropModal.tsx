import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';

import { usePressLock } from '@/core/load/pressLock';
import { cropPhoto, photoSize } from '@/media/edit';
import { Pressable } from '@/platform/screen/Pressable';
import { Row } from '@/ui/layout';
import { afterSheet, showToast } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DarkWindow } from '../DarkWindow';
import { useWhileShown } from '../useWhileShown';
import { CropFrame, type CropFrameHandle } from './CropFrame';
import { type Aspect, ASPECTS, frameOf, type Size } from './framing';

type CropModalProps = {
  uri: string;
  /** All of them, unless some are named. */
  aspects?: readonly Aspect[];
  onDone: (uri: string) => void;
  onCancel: () => void;
};

export function CropModal({ uri, aspects, onDone, onCancel }: CropModalProps) {
  const offered = (Object.keys(ASPECTS) as Aspect[]).filter(
    (key) => !aspects?.length || aspects.includes(key),
  );
  const [aspect, setAspect] = useState(offered[0]!);
  const [window] = useState(() => Dimensions.get('window'));
  const [photo, setPhoto] = useState<Size | null>(null);
  const [busy, lock] = usePressLock();
  const frame = useRef<CropFrameHandle>(null);
  const isShown = useWhileShown();

  const giveUp = useEffectEvent(() => {
    if (!isShown()) return;
    // A toast of this window would leave with it.
    afterSheet(() => showToast({ text: 'Не удалось открыть фото', tone: 'danger' }));
    onCancel();
  });
  useEffect(() => void photoSize(uri).then(setPhoto, () => giveUp()), [uri]);

  async function crop() {
    try {
      const cropped = await cropPhoto(uri, frame.current!.area());
      if (isShown()) onDone(cropped);
    } catch {
      showToast({ text: 'Не удалось обрезать фото', tone: 'danger' });
    }
  }

  return (
    <DarkWindow
      title="Обрезка"
      hint="Двигайте одним пальцем, масштаб — двумя"
      busy={busy}
      disabled={!photo}
      onDone={() => void lock(crop)}
      onCancel={onCancel}
    >
      <View style={styles.stage}>
        {photo ? (
          <CropFrame key={aspect} ref={frame} uri={uri} stage={{ frame: frameOf(aspect, window), photo }} />
        ) : (
          <Spinner color="#fff" />
        )}
      </View>
      {offered.length > 1 ? (
        <Row role="radiogroup" style={styles.chips}>
          {offered.map((key) => (
            <Pressable
              key={key}
              role="radio"
              aria-checked={key === aspect}
              onPress={() => setAspect(key)}
              style={[styles.chip, key === aspect && styles.chosen]}
            >
              <Txt weight="800" color={key === aspect ? C_DARK.onAcc : '#fff'}>
                {key}
              </Txt>
            </Pressable>
          ))}
        </Row>
      ) : null}
    </DarkWindow>
  );
}

const styles = StyleSheet.create({
  stage: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  chips: { justifyContent: 'center' },
  chip: {
    minWidth: 68,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: 'rgba(255,255,255,0.14)',
  },
  chosen: { backgroundColor: C_DARK.acc },
});
