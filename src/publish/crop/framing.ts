import { type CropArea } from '@/media/edit';

// Where the photo lies under the frame. All that a finger causes runs on the display thread.

export const ASPECTS = { '4:5': 4 / 5, '1:1': 1, '9:16': 9 / 16, '1.91:1': 1.91 };
export type Aspect = keyof typeof ASPECTS;

export const MAX_ZOOM = 4;

export type Size = { width: number; height: number };
/** The frame in points, the photo in its own pixels. */
export type Stage = { frame: Size; photo: Size };
/** The zoom, and the offset of the photo's top left corner from the frame's. */
export type Placing = { z: number; tx: number; ty: number };
/** `now` is `base` after all that the fingers have done since they came down. */
export type Framing = { now: Placing; base: Placing; panX: number; panY: number; pinch: number };

export function frameOf(aspect: Aspect, window: Size): Size {
  const ratio = ASPECTS[aspect];
  const height = Math.min((window.width - 32) / ratio, Math.max(240, window.height - 330));
  return { width: Math.round(height * ratio), height: Math.round(height) };
}

function within(value: number, least: number, most: number) {
  'worklet';
  return Math.min(most, Math.max(least, value));
}

/** The scale at which the photo just covers the frame. */
export function coverOf({ frame, photo }: Stage): number {
  'worklet';
  return Math.max(frame.width / photo.width, frame.height / photo.height);
}

export function atRest(now: Placing): Framing {
  'worklet';
  return { now, base: now, panX: 0, panY: 0, pinch: 1 };
}

export function centred(stage: Stage): Framing {
  const { frame, photo } = stage;
  const cover = coverOf(stage);
  return atRest({
    z: 1,
    tx: (frame.width - photo.width * cover) / 2,
    ty: (frame.height - photo.height * cover) / 2,
  });
}

/** One more step of the fingers. A zoom keeps the frame's centre in place, and the photo never uncovers the frame. */
export function moved(framing: Framing, stage: Stage, dx: number, dy: number, factor: number): Framing {
  'worklet';
  const { base } = framing;
  const panX = framing.panX + dx;
  const panY = framing.panY + dy;
  const pinch = framing.pinch * factor;
  const z = within(base.z * pinch, 1, MAX_ZOOM);
  const scale = coverOf(stage) * z;
  const { width, height } = stage.frame;
  const tx = width / 2 - ((width / 2 - base.tx) * z) / base.z + panX;
  const ty = height / 2 - ((height / 2 - base.ty) * z) / base.z + panY;
  const now = {
    z,
    tx: within(tx, width - stage.photo.width * scale, 0),
    ty: within(ty, height - stage.photo.height * scale, 0),
  };
  return { now, base, panX, panY, pinch };
}

/** What the frame shows, in the photo's pixels. */
export function cropAreaOf(stage: Stage, { z, tx, ty }: Placing): CropArea {
  const { frame, photo } = stage;
  const pixels = (points: number) => Math.round(points / (coverOf(stage) * z));
  const originX = within(pixels(-tx), 0, photo.width - 1);
  const originY = within(pixels(-ty), 0, photo.height - 1);
  return {
    originX,
    originY,
    width: within(pixels(frame.width), 1, photo.width - originX),
    height: within(pixels(frame.height), 1, photo.height - originY),
  };
}
