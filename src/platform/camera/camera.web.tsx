// The package's browser part records no videos: this speaks with the browser itself.
import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';

import { type CameraPaneProps, type CameraService, SMALL_VIDEO_BITRATE, type Video } from './camera.types';
import { watchCodes } from './codes.web';

// Plain "video/mp4" would be VP9, which not every phone plays.
const FORMATS = ['video/mp4;codecs=avc1,opus', 'video/mp4', 'video/webm'];

/** Chromium knows more about a camera than the types of its standard do. */
const control = (stream: MediaStream | null, wish: { torch?: boolean; zoom?: number }) =>
  stream
    ?.getVideoTracks()[0]
    ?.applyConstraints({ advanced: [wish as MediaTrackConstraintSet] })
    .catch(() => {}); // a camera without a lamp or a lens that zooms

function CameraPane({
  ref,
  side,
  torch,
  sound,
  zoom,
  smallVideo,
  onCodes,
  onReady,
  onError,
}: CameraPaneProps) {
  const video = useRef<HTMLVideoElement>(null);
  const live = useRef<MediaStream | null>(null);
  const recorder = useRef<MediaRecorder | null>(null);

  const ready = useEffectEvent(() => onReady?.());
  const failed = useEffectEvent(() => onError?.());
  useEffect(() => {
    let shown = true;
    const facingMode = side === 'back' ? 'environment' : 'user';
    const [width, height] = smallVideo ? [960, 540] : [1920, 1080];
    const opened = navigator.mediaDevices.getUserMedia({
      video: { facingMode, width: { ideal: width }, height: { ideal: height } },
      audio: sound,
    });
    opened.then(
      (stream) => {
        if (!shown || !video.current) return;
        live.current = stream;
        video.current.srcObject = stream;
        ready();
      },
      () => shown && failed(),
    );
    return () => {
      shown = false;
      live.current = null;
      opened.then(
        (stream) => stream.getTracks().forEach((track) => track.stop()),
        () => {},
      );
    };
  }, [side, sound, smallVideo]);
  useEffect(() => void control(live.current, { torch }), [torch]);
  useEffect(() => void control(live.current, { zoom: 1 + zoom * 9 }), [zoom]);

  const seen = useEffectEvent((texts: string[]) => onCodes?.(texts));
  const scans = Boolean(onCodes);
  useEffect(() => (scans ? watchCodes(video.current!, (texts) => seen(texts)) : undefined), [scans]);

  useImperativeHandle(ref, () => ({
    async takePhoto() {
      if (!video.current || video.current.readyState < HTMLMediaElement.HAVE_CURRENT_DATA) return null;
      const { videoWidth: width, videoHeight: height } = video.current;
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      canvas.getContext('2d')!.drawImage(video.current, 0, 0);
      const photo = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.9));
      return photo && URL.createObjectURL(photo);
    },
    record: () =>
      new Promise<Video | null>((resolve, reject) => {
        if (!live.current) return resolve(null);
        const parts: Blob[] = [];
        const since = performance.now();
        const mimeType = FORMATS.find((format) => MediaRecorder.isTypeSupported(format));
        const now = new MediaRecorder(live.current, {
          mimeType,
          videoBitsPerSecond: smallVideo ? SMALL_VIDEO_BITRATE : undefined,
        });
        now.ondataavailable = ({ data }) => parts.push(data);
        now.onerror = reject;
        now.onstop = () =>
          resolve({
            path: URL.createObjectURL(new Blob(parts, { type: mimeType })),
            seconds: (performance.now() - since) / 1000,
          });
        now.start();
        recorder.current = now;
      }),
    stop() {
      if (recorder.current?.state === 'recording') recorder.current.stop();
    },
  }));

  return (
    <video
      ref={video}
      autoPlay
      muted
      playsInline
      style={{
        position: 'absolute',
        width: '100%',
        height: '100%',
        objectFit: 'cover',
        transform: side === 'front' ? 'scaleX(-1)' : undefined,
      }}
    />
  );
}

/** Opens a device for a moment: a browser asks the rider then, and only then tells what the device can do. */
async function tryOut(wish: MediaStreamConstraints): Promise<{ hasTorch: boolean } | null> {
  try {
    const tracks = (await navigator.mediaDevices.getUserMedia(wish)).getTracks();
    const hasTorch = tracks.some((track) => (track.getCapabilities?.() as { torch?: boolean })?.torch);
    tracks.forEach((track) => track.stop());
    return { hasTorch };
  } catch {
    return null;
  }
}

export const camera: CameraService = {
  isThere: () => 'mediaDevices' in navigator && 'MediaRecorder' in window,
  Pane: CameraPane,
  backCamera: () => tryOut({ video: { facingMode: 'environment' } }),
  hasCameraAccess: () =>
    navigator.permissions.query({ name: 'camera' }).then(
      ({ state }) => state === 'granted',
      () => false, // not every browser knows this name
    ),
  askCamera: async () => (await tryOut({ video: true })) !== null,
  askMicrophone: async () => (await tryOut({ audio: true })) !== null,
};
