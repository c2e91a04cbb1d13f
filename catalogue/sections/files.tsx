/*
 * Plays a clip, zooms a poster and runs media and file helpers from a row of buttons. The buttons
 * come from a table of async jobs, and what most of those jobs produce lands in one piece of
 * state, `made`, which the panel below draws as text and an optional picture. Errors end up in the
 * same panel through a single catch, so the jobs need no handling of their own. That panel is also
 * the view that the snapshot job captures.
 */
import { useRef, useState } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';

import { cropPhoto, photoSize, videoFrame } from '@/media/edit';
import { downloadFile, readText, shareFile, textFile } from '@/media/files';
import { prepPhoto } from '@/media/mediaPrep';
import { pickDocument, pickMedia } from '@/media/pick';
import { type VideoHandle, VideoPlayer } from '@/media/VideoPlayer';
import { ZoomPic } from '@/media/ZoomPic';
import { captureView } from '@/platform/media/captureView';
import { CDN } from '@/settings';
import { Button } from '@/ui/controls/Button';
import { Panel, Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { errorText } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Show } from '../Show';

const CLIP = `${CDN}seed/clip.mp4`;
const POSTER = `${CDN}seed/clip.jpg`;

/**
 * Playing and pausing go down as a prop, while the jump to the end goes through the ref, as it is
 * a one-off command and not a state. Player events overwrite one another in `said`, so the text is
 * whatever came last. Times are rounded to whole seconds: position 2.4 of 5.1 reads as 2 of 5.
 */
function Player() {
  const video = useRef<VideoHandle>(null);
  const [paused, setPaused] = useState(true);
  const [said, say] = useState('Загружается');
  return (
    <Show name="VideoPlayer">
      <VideoPlayer
        ref={video}
        uri={CLIP}
        muted
        paused={paused}
        fit="cover"
        style={{ height: 150 }}
        timeEverySec={0.2}
        onReady={() => say('Готово')}
        onTime={(position, duration) => say(`${position.toFixed(0)} из ${duration.toFixed(0)} с`)}
        onEnd={() => say('Конец')}
        onError={() => say('Ошибка')}
      />
      <Row>
        <Button small label={paused ? 'Играть' : 'Пауза'} onPress={() => setPaused(!paused)} />
        <Button small look="plain" label="К концу" onPress={() => video.current?.seek(5)} />
        <Txt color={C.mu}>{said}</Txt>
      </Row>
    </Show>
  );
}

export default function Files() {
  // Takes off the left and right padding of the scroll view, so the zoomable picture is exactly as
  // wide as the space it sits in.
  const width = useWindowDimensions().width - 2 * T.space.lg;
  // State serves as the ref here: React calls `setCard` with the view on mount, and the render
  // that follows gives the jobs a closure that holds it.
  const [card, setCard] = useState<View | null>(null);
  const [zoomed, setZoomed] = useState(false);
  const [made, setMade] = useState<{ text: string; uri?: string }>({ text: 'Ничего не выбрано' });

  // Measures the file before touching the panel, so the picture and its size change together. If
  // measuring fails, `made` is not set here and the button's catch writes the error text. The
  // inner width and height are the photo's and hide the outer `width`.
  const show = async (uri: string) => {
    const { width, height } = await photoSize(uri);
    setMade({ uri, text: `${width} × ${height}` });
  };
  // The keys are at once button labels and React keys, so they must differ, and their order here
  // is the order on screen. What a job resolves to is ignored by the button; it matters only when
  // the job rejects.
  const works: Record<string, () => Promise<unknown>> = {
    async Галерея() {
      // An empty result leaves `file` undefined, both branches below are skipped and the panel
      // keeps what it had.
      const [file] = await pickMedia({ videos: true, refused: { title: 'Нужен доступ к медиатеке' } });
      if (file?.type === 'video')
        setMade({ uri: await videoFrame(file.uri, 500), text: `${file.duration} мс` });
      else if (file) await show(await prepPhoto(file.uri));
    },
    async Документ() {
      const file = await pickDocument();
      // The whole `made` object is replaced and no `uri` is given, so a picture left by an earlier
      // job disappears. The text is cut to 40 characters to keep the panel small.
      if (file) setMade({ text: `${file.fileName}: ${(await readText(file.uri)).slice(0, 40)}` });
    },
    Кадр: async () => show(await videoFrame(CLIP, 3000)),
    // The rectangle spans 0 to 400 across and 200 to 600 down, so the poster has to be at least
    // 400 by 600 for it to lie inside.
    Квадрат: async () => show(await cropPhoto(POSTER, { originX: 0, originY: 200, width: 400, height: 400 })),
    // The panel is mounted along with the buttons, so `card` is set by the time one can be
    // pressed. The capture holds the previous result, and the panel then shows a picture of
    // itself.
    Снимок: async () => show(await captureView(card!, { width: 1080 })),
    // Sharing waits for the download and takes what it resolved to, so a failed download never
    // opens the share step.
    Скачать: async () => shareFile(await downloadFile(CLIP, 'Брод: день 1.mp4')),
    'Нет файла': () => downloadFile(`${CDN}seed/gone.mp4`, 'gone.mp4'),
    Экспорт: async () => shareFile(await textFile('Трек.gpx', '<gpx />')),
  };

  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.lg }}>
      <Player />
      <Show name={zoomed ? 'ZoomPic, увеличено' : 'ZoomPic'}>
        <View testID="zoom">
          <ZoomPic uri={POSTER} width={width} height={170} onZoom={setZoomed} />
        </View>
      </Show>
      <Show name="pick, mediaPrep, edit, files, captureView">
        <Row wrap>
          {Object.entries(works).map(([label, work]) => (
            <Button
              key={label}
              small
              look="plain"
              label={label}
              onPress={() =>
                work().catch((error) => setMade({ text: errorText(error, 'получить файл') ?? '' }))
              }
            />
          ))}
        </Row>
        <View ref={setCard} collapsable={false}>
          <Panel>
            <Txt testID="made">{made.text}</Txt>
            {made.uri ? <SmartImage uri={made.uri} fit="contain" style={{ height: 110 }} /> : null}
          </Panel>
        </View>
      </Show>
    </ScrollView>
  );
}
