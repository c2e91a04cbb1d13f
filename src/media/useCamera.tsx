import { useState } from 'react';

import { CameraModal, hasVisionCamera } from '@/ui/camera';
import { afterSheet, showError } from '@/ui/sheets';

import { type MediaFile, type Refused, shoot } from './pick';

type CameraOptions = {
  maxVideoSec: number;
  /** Of a photo from the phone's own camera app. */
  quality?: number;
  refused: Refused;
  onResult: (file: MediaFile) => void;
};

/** One photo or video: by the camera inside the app, else by the phone's own. Draw `modal` anywhere on the screen. */
export function useCamera({ maxVideoSec, quality, refused, onResult }: CameraOptions) {
  const [shown, setShown] = useState(false);

  async function openSystem() {
    try {
      const file = await shoot({ videos: true, maxVideoSec, quality, refused });
      if (file) onResult(file);
    } catch (error) {
      showError(error, 'получить снимок');
    }
  }

  // What follows may tell something, and the camera's window takes its dialogs with it.
  const closeThen = (work: () => unknown) => {
    setShown(false);
    afterSheet(work);
  };

  return {
    open: () => (hasVisionCamera() ? setShown(true) : void openSystem()),
    modal: shown ? (
      <CameraModal
        maxVideoSec={maxVideoSec}
        onResult={(file) => closeThen(() => onResult(file))}
        onFallback={() => closeThen(openSystem)}
        onClose={() => setShown(false)}
      />
    ) : null,
  };
}
