import { useState } from 'react';
import { Image, ScrollView, Text, View } from 'react-native';

import { systemCamera } from '@/platform/media/mediaPicker';
import { type CameraCapture, CameraModal, hasVisionCamera } from '@/ui/camera';
import { LuxButton, LuxEmpty } from '@/ui/lux';
import { C, T } from '@/ui/theme';

export default function Camera() {
  const [open, setOpen] = useState(false);
  const [taken, setTaken] = useState<CameraCapture[]>([]);
  const add = (capture: CameraCapture | null) => capture && setTaken((now) => [capture, ...now]);
  const openSystem = async () => add(await systemCamera(10));
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.md }}>
      {taken.length === 0 ? (
        <LuxEmpty
          icon="camera-outline"
          title="Снимков пока нет"
          sub="Видео остановится само через 10 секунд"
        />
      ) : null}
      <LuxButton
        icon="camera"
        label="Камера"
        onPress={() => (hasVisionCamera() ? setOpen(true) : void openSystem())}
      />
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
      {open ? (
        <CameraModal
          maxVideoSec={10}
          onResult={(capture) => {
            setOpen(false);
            add(capture);
          }}
          onFallback={() => {
            setOpen(false);
            void openSystem();
          }}
          onClose={() => setOpen(false)}
        />
      ) : null}
    </ScrollView>
  );
}
