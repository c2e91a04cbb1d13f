import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import { type Id, listOf } from '@/core/api/record';
import { PublishTrackSheet } from '@/trails/publish/PublishTrackSheet';
import { shareText } from '@/ui/shareText';
import { runAction } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';

import { type OutingRecord, type OutingRef } from '../../records';
import { UNBINDING, unbindRide } from '../../rides';
import { type Analysis } from '../analysis';
import { askToDelete } from '../deleting';
import { exportGpx, shareCard, summaryText } from '../sharing';
import { eventRideRow, sourcesText } from '../words';
import { RenameSheet } from './RenameSheet';
import { SheetRow } from './SheetRow';
import { SplitSheet } from './SplitSheet';
import { type Sheets } from './useSheets';

const LEAST_TO_PUBLISH = { points: 20, metres: 2000 };

type OutingSheetsProps = {
  outing: OutingRef;
  record: OutingRecord;
  analysis: Analysis;
  sheets: Sheets;
  onChange: (changes: OutingRecord) => void;
  onSplit: () => void;
  /** The ride is deleted, or no longer the event's. */
  onGone: () => void;
};

export function OutingSheets(props: OutingSheetsProps) {
  const { outing, record, sheets, onChange, onSplit } = props;
  const sheet = (name: NonNullable<Sheets['current']>) => ({
    visible: sheets.current === name,
    onClose: () => sheets.close(name),
  });
  const isHere = useIsMounted();
  return (
    <>
      <AppSheet title="Поделиться" {...sheet('share')}>
        <ShareRows {...props} />
      </AppSheet>
      <AppSheet
        scroll
        title={sheets.chosenRide === null ? 'Какая поездка?' : 'Поездка'}
        {...sheet('actions')}
      >
        {sheets.chosenRide === null ? (
          sheets.eventRides.map((ride, i, all) => (
            <SheetRow
              key={ride.id}
              icon="speedometer-outline"
              {...eventRideRow(ride)}
              last={i === all.length - 1}
              onPress={() => sheets.chooseRide(ride.id)}
            />
          ))
        ) : (
          <ActionRows {...props} rideId={sheets.chosenRide} isHere={isHere} />
        )}
      </AppSheet>
      {outing.isEvent ? null : (
        <>
          <RenameSheet
            {...sheet('rename')}
            rideId={outing.rideId}
            note={record.note ?? ''}
            onRenamed={(note) => onChange({ note })}
          />
          <SplitSheet
            {...sheet('split')}
            rideId={outing.rideId}
            sources={listOf(record.sources)}
            onSplit={onSplit}
          />
          <PublishTrackSheet
            {...sheet('publish')}
            rideId={outing.rideId}
            defaultTitle={record.note}
            vehicleType={record.vehicleType}
            onPublished={(id) => id !== null && onChange({ communityTrackId: id })}
          />
        </>
      )}
    </>
  );
}

function useIsMounted(): () => boolean {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => void (isMounted.current = false);
  }, []);
  return () => isMounted.current;
}

function ShareRows({ outing, record, analysis: { stats, hasTrack }, sheets }: OutingSheetsProps) {
  const { fromSheet, makeCard, shareMovie } = sheets;
  return (
    <>
      <SheetRow
        icon="image-outline"
        label="Карточка для историй"
        sub="Трек, цифры и профиль высот картинкой"
        disabled={!hasTrack}
        onPress={fromSheet(() => makeCard(() => shareCard(record, stats)))}
      />
      {shareMovie ? (
        <SheetRow
          icon="film-outline"
          label="Фильм о поездке"
          sub="Готовый ролик 3D-полёта"
          onPress={fromSheet(shareMovie)}
        />
      ) : null}
      <SheetRow
        last
        icon="chatbubble-ellipses-outline"
        label="Текстом"
        sub="Короткая сводка со ссылкой"
        onPress={fromSheet(() => shareText(summaryText(record, stats, outing.isEvent)))}
      />
    </>
  );
}

type ActionRowsProps = OutingSheetsProps & { rideId: Id; isHere: () => boolean };

/** At an event, sharing and the file are of the whole result; unbinding and deleting, of the chosen ride. */
function ActionRows({
  outing,
  record,
  analysis,
  sheets: { fromSheet, open },
  onGone,
  rideId,
  isHere,
}: ActionRowsProps) {
  const sources = listOf(record.sources).length;
  const canPublish =
    !outing.isEvent &&
    !record.communityTrackId &&
    analysis.points.length >= LEAST_TO_PUBLISH.points &&
    (record.distanceM ?? 0) >= LEAST_TO_PUBLISH.metres;
  const onExport = () =>
    runAction(() => exportGpx(record, outing.eventId ?? rideId), { phrase: 'экспортировать файл' });
  const onUnbind = async () => (await runAction(() => unbindRide(rideId), UNBINDING)) && onGone();
  return (
    <>
      <SheetRow
        icon="share-outline"
        label="Поделиться"
        sub="Карточка, фильм или текст"
        onPress={fromSheet(() => open('share'))}
      />
      {analysis.hasTrack ? (
        <SheetRow
          icon="download-outline"
          label="Файл GPX"
          sub="Открыть трек в другом сервисе"
          onPress={fromSheet(onExport)}
        />
      ) : null}
      {canPublish ? (
        <SheetRow
          icon="map-outline"
          label="На народную карту"
          sub="Предложить маршрут сообществу"
          onPress={fromSheet(() => open('publish'))}
        />
      ) : null}
      <View style={{ height: 8 }} />
      {outing.isEvent ? (
        <SheetRow
          icon="unlink-outline"
          label="Отвязать от события"
          sub="Вернётся в журнал как личная поездка"
          onPress={fromSheet(onUnbind)}
        />
      ) : (
        <SheetRow
          icon="create-outline"
          label="Переименовать"
          sub={record.note || 'Без названия'}
          onPress={fromSheet(() => open('rename'))}
        />
      )}
      {sources >= 2 ? (
        <SheetRow
          icon="git-branch-outline"
          label="Разделить запись"
          sub={`Собрана из ${sourcesText(sources)}: телефон, часы или файл`}
          onPress={fromSheet(() => open('split'))}
        />
      ) : null}
      <SheetRow
        last
        danger
        icon="trash-outline"
        label="Удалить поездку"
        sub="Трек удалится без возможности восстановить"
        onPress={fromSheet(() => askToDelete(rideId, onGone, isHere))}
      />
    </>
  );
}
