import { router } from 'expo-router';
import { useMemo, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { notePress } from '@/core/dock/rideRequest';
import { usePressLock } from '@/core/load/pressLock';
import { wholeNumber } from '@/core/text/numbers';
import { pointsText } from '@/geo/pointsText';
import { pickDocument } from '@/media/pick';
import { type QualificationTrack } from '@/race/course/records';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Panel, Row } from '@/ui/layout';
import { Note } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { ScreenScroll } from '@/ui/screen';
import { runAction, showToast, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { MapWindow } from '../MapWindow';
import { Working } from '../parts';
import { deleting } from '../questions';
import { TrackCard } from '../TrackCard';
import { importedText, type ImportFacts, saveGpxToDevice, storedAt, uploadTrack } from '../trackFiles';
import { NumberField } from './NumberField';
import {
  type ConfigAnswer,
  gpxFileName,
  type ModeProps,
  qualificationMarkers,
  qualificationPath,
} from './setup';

function LapsCard({ eventId, setup, change }: ModeProps) {
  const [text, setText] = useState(String(setup.laps));
  const [saving, run] = useAction();

  async function saveLaps() {
    const laps = wholeNumber(text) ?? 0;
    if (laps < 1) return showToast('Введите число кругов');
    const answer = await write.post<ConfigAnswer | null>(`${qualificationPath(eventId)}/config`, { laps });
    change(() => ({ laps: answer?.config?.laps || laps }));
    showToast('Сохранено');
  }

  return (
    <Panel>
      <Txt kind="h2">Количество кругов</Txt>
      <Row>
        <NumberField label="Количество кругов" placeholder="1" value={text} onChangeText={setText} />
        <Button label="Сохранить" busy={saving} onPress={() => run(saveLaps)} />
      </Row>
    </Panel>
  );
}

const whenStored = ({ recordedAt, createdAt }: QualificationTrack) =>
  recordedAt ? `Записан ${storedAt(recordedAt)}` : createdAt && `Загружен ${storedAt(createdAt)}`;

/** The one track of the qualification, and how many laps of it are ridden. */
export function TrackMode(props: ModeProps) {
  const { eventId, setup, change } = props;
  const { track, checkpoints, laps } = setup;
  const path = `${qualificationPath(eventId)}/track`;
  const points = listOf(track?.points);
  const [isMapOpen, setMapOpen] = useState(false);
  const [, run] = useAction();
  const [importing, whileImporting] = usePressLock();
  const markers = useMemo(
    () =>
      qualificationMarkers(checkpoints, ({ name }, n) => ({ name: name || `КП-${n}`, classColor: C.gold })),
    [checkpoints],
  );

  async function uploadGpx() {
    const file = await pickDocument();
    if (!file) return;
    await whileImporting(async () => {
      const answer = await uploadTrack<ImportFacts & { track?: QualificationTrack }>(`${path}/import`, file);
      change(() => ({ track: answer.track ?? null }));
      showToast(importedText(answer));
    });
  }
  function recordTrack() {
    notePress();
    router.navigate(apiPath`/ride?target=qualification&eventId=${eventId}`);
  }
  const deleteTrack = () =>
    runAction(
      () => write.delete(path).then(() => change(() => ({ track: null }))),
      deleting('Удалить трек квалификации?'),
    );

  const drawn = points.length ? track : null;
  return (
    <>
      <ScreenScroll>
        <Note>Единый трек для всех классов. Используется как маршрут квалификации.</Note>
        <LapsCard key={setup.visit} {...props} />
        <TrackCard
          label="Все классы"
          color={C.gold}
          name={drawn && (drawn.filename || 'Трек записан')}
          facts={drawn ? [pointsText(points.length), whenStored(drawn)] : []}
          onShow={drawn ? () => setMapOpen(true) : undefined}
          onSave={() => saveGpxToDevice(points, gpxFileName(drawn!))}
        >
          {importing ? <Working label="Загрузка GPX..." /> : null}
          <Row wrap>
            <Button
              grow="byWords"
              look="tinted"
              label={track ? 'Перезаписать' : 'Записать трек'}
              disabled={importing}
              onPress={recordTrack}
            />
            <Button
              grow="byWords"
              look="tinted"
              color={C.blu}
              label="Импорт файла"
              disabled={importing}
              onPress={() => run(uploadGpx)}
            />
            {drawn ? (
              <IconButton
                icon="trash-outline"
                label="Удалить"
                size={48}
                color={C.red}
                onPress={deleteTrack}
              />
            ) : null}
          </Row>
        </TrackCard>
      </ScreenScroll>
      <MapWindow
        visible={isMapOpen}
        onClose={() => setMapOpen(false)}
        eventId={eventId}
        title="Трек квалификации"
        map={{ gpxPoints: track?.points, checkpoints: markers }}
        bar={
          <>
            <Pill icon="pulse" label={pointsText(points.length)} />
            <Pill icon="location" label={`${checkpoints.length} КП`} />
            <Pill icon="repeat" label={`${laps} кр.`} />
          </>
        }
      />
    </>
  );
}
