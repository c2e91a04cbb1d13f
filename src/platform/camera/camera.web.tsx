// The package's browser part records no videos: this speaks with the browser itself.
import { useEffect, useImperativeHandle, useRef } from 'react';

import { type CameraPaneProps, type CameraService, type Video } from './camera.types';

const FORMATS = ['video/mp4', 'video/webm'];

/** Chromium knows more about a camera than the types of its standard do. */
const control = (stream: MediaStream | null, wish: { torch?: boolean; zoom?: number }) =>
  stream
    ?.getVideoTracks()[0]
    ?.applyConstraints({ advanced: [wish as MediaTrackConstraintSet] })
    .catch(() => {}); // a camera without a lamp or a lens that zooms

function CameraPane({ ref, side, torch, sound, zoom }: CameraPaneProps) {
  const video = useRef<HTMLVideoElement>(null);
  const live = useRef<MediaStream | null>(null);
  const recorder = useRef<MediaRecorder | null>(null);

  useEffect(() => {
    let shown = true;
    const facingMode = side === 'back' ? 'environment' : 'user';
    const opened = navigator.mediaDevices.getUserMedia({
      video: { facingMode, width: { ideal: 1920 }, height: { ideal: 1080 } },
      audio: sound,
    });
    opened.then(
      (stream) => {
        if (!shown || !video.current) return;
        live.current = stream;
        video.current.srcObject = stream;
      },
      () => {}, // no such camera: the preview waits
    );
    return () => {
      shown = false;
      live.current = null;
      opened.then(
        (stream) => stream.getTracks().forEach((track) => track.stop()),
        () => {},
      );
    };
  }, [side, sound]);
  useEffect(() => void control(live.current, { torch }), [torch]);
  useEffect(() => void control(live.current, { zoom: 1 + zoom * 9 }), [zoom]);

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
        const now = new MediaRecorder(live.current, { mimeType });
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

/** A browser asks when a page wants the device. */
async function ask(wish: MediaStreamConstraints): Promise<boolean> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia(wish);
    stream.getTracks().forEach((track) => track.stop());
    return true;
  } catch {
    return false;
  }
}

export const camera: CameraService = {
  isThere: () => 'mediaDevices' in navigator && 'MediaRecorder' in window,
  Pane: CameraPane,
  askCamera: () => ask({ video: true }),
  askMicrophone: () => ask({ audio: true }),
};
