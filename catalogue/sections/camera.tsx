/*
 * Opens the camera from a button and lists what it returns, a picture with its size or a video
 * with its length and size. The hook supplies both the `open` call and the `modal`, which has to
 * be rendered here for the camera to appear.
 */
import { useState } from 'react';
import { Image, ScrollView, Text, View } from 'react-native';

import { useCamera } from '@/media/useCamera';
import { type CameraCapture } from '@/ui/camera';
import { LuxButton, LuxEmpty } from '@/ui/lux';
import { C, T } from '@/ui/theme';

export default function Camera() {
  const [taken, setTaken] = useState<CameraCapture[]>([]);
  // The limit of 10 seconds is repeated in words in the empty view's hint, so change the two
  // together.
  const camera = useCamera({
    maxVideoSec: 10,
    refused: { title: 'Нужен доступ к камере' },
    // Newest first. The updater form adds to the current list, even if this callback was made in
    // an earlier render.
    onResult: (capture) => setTaken((now) => [capture, ...now]),
  });
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.md }}>
      {taken.length === 0 ? (
        <LuxEmpty
          icon="camera-outline"
          title="Снимков пока нет"
          sub="Видео остановится само через 10 секунд"
        />
      ) : null}
      <LuxButton icon="camera" label="Камера" onPress={camera.open} />
      {taken.map((capture) => (
        <View key={capture.uri} style={{ gap: T.space.xs }}>
          {capture.type === 'image' ? (
            <Image source={{ uri: capture.uri }} style={{ height: 200, borderRadius: T.radius.lg }} />
          ) : null}
          <Text style={[T.text.caption, { color: C.mu }]}>
            {capture.type === 'image' ? 'Фото' : `Видео, ${capture.duration} мс`}, {capture.fileSize} байт
          </Text>
        </View>
      ))}
      {camera.modal}
    </ScrollView>
  );
}
