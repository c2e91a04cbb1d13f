/*
 * Sends generated files through uploadPostStaged and shows its progress, its outcome and a way to
 * cancel. The press lock's `busy` marks the publish button and enables the cancel button, which
 * reaches the running task through a ref.
 */
import { useRef, useState } from 'react';
import { Text } from 'react-native';

import { usePressLock } from '@/core/load/pressLock';
import { type UploadTask } from '@/core/upload';
import { type UploadProgress, uploadPostStaged } from '@/publish/post/upload';
import { Bar } from '@/ui/Bar';
import { LuxButton, LuxCard } from '@/ui/lux';
import { C, T } from '@/ui/theme';

const FILES = 3;
const HALF_A_MEGABYTE = 524_288;

/** Three files on their way into a post, as a composer sends them: with progress, cancelling and another try. */
export default function Uploads() {
  // The lazy initialiser keeps the same object URLs from one render to the next, so another try
  // sends the same files: 3 × 524288 bytes, 1.5 MiB in all.
  const [assets] = useState(() =>
    Array.from({ length: FILES }, () => ({
      uri: URL.createObjectURL(new Blob([new Uint8Array(HALF_A_MEGABYTE)])),
    })),
  );
  const [progress, setProgress] = useState<UploadProgress | null>(null);
  const [said, setSaid] = useState('Три файла ждут');
  const [busy, run] = usePressLock();
  // A ref will do, since the handle is read only at a press and a new task need not cause a
  // render.
  const task = useRef<UploadTask>(null);

  const publish = async () => {
    setSaid('Загружаем…');
    try {
      await uploadPostStaged({
        assets,
        meta: { caption: 'Утро на карьере' },
        onProgress: setProgress,
        onTask: (handle) => (task.current = handle),
      });
      setSaid('Опубликовано');
    } catch (error) {
      // The error ends here as text, so for `run` a failed upload finishes like a good one.
      setSaid((error as Error).message);
    }
  };
  // Before the first report there is no progress object, and the bar stands at 0.
  const total = progress?.total ?? 0;
  return (
    <LuxCard style={{ margin: T.space.lg, padding: T.space.lg, gap: T.space.lg }}>
      <Text testID="said" style={[T.text.h1, { color: C.text }]}>
        {said}
      </Text>
      <Bar share={total} label="Отправка" />
      <LuxButton label="Опубликовать" busy={busy} onPress={() => void run(publish)} />
      <LuxButton label="Отменить" ghost disabled={!busy} onPress={() => task.current?.abort()} />
    </LuxCard>
  );
}
