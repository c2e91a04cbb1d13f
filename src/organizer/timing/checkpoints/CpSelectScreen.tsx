import { useLocalSearchParams } from 'expo-router';
import { useEffect } from 'react';

import { useLoad } from '@/core/load/load';
import { usePressLock } from '@/core/load/pressLock';
import { own } from '@/core/ownKey';
import { type EventRecord } from '@/events/records/event';
import { cpTitle } from '@/marshal/cpTitle';
import { openScanner } from '@/marshal/openScanner';
import { prepareScanners } from '@/marshal/prepareScanners';
import { isOffPhase, phaseNote, racePhase } from '@/marshal/racePhase';
import { type DayRoutes, type QualificationCheckpoint } from '@/race/course/records';
import { type IconName } from '@/ui/Icon';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxEmpty } from '@/ui/lux';
import { Screen, ScreenScroll } from '@/ui/screen';
import { C, HUE, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Hint, NotLoaded } from '../parts';
import { readEvent, readQualificationPoints, readRoutes } from '../reading';
import { qualificationRows, raceRows, type ScannerRow } from './chooser';

type Look = { icon: IconName; color: string };
const CHECKPOINT: Look = { icon: 'location', color: C.pur };
const ENDS: Record<string, Look> = {
  START: { icon: 'flag', color: HUE.green },
  FINISH: { icon: 'checkmark-done', color: C.acc },
};

type PointRowProps = { row: ScannerRow; isQual: boolean; dimmed: boolean; onPress: () => void };

function PointRow({ row: { point, forWhom, marshals }, isQual, dimmed, onPress }: PointRowProps) {
  const look = own(ENDS, point.type) ?? CHECKPOINT;
  return (
    <Panel flush style={{ borderColor: look.color + '44', opacity: dimmed ? 0.5 : 1 }}>
      <ListRow {...look} oneLine title={cpTitle(point, isQual)} sub={forWhom} onPress={onPress}>
        <Txt kind="caption" color={marshals.length ? C.mu : readable(C.gold)}>
          {marshals.length
            ? `Маршал: ${marshals.join(', ')}`
            : 'Маршал не назначен — отмечать можете только вы'}
        </Txt>
      </ListRow>
    </Panel>
  );
}

const placesOf = (rows: ScannerRow[], isQual: boolean) =>
  rows.map(({ point }) => ({ id: point.id, isQual, point }));

/** Every point of the race and of its qualification, for an organiser who takes a marshal's place. */
export function CpSelectScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const { data, error, loading, reload } = useLoad<[EventRecord, DayRoutes, QualificationCheckpoint[]]>(
    id,
    (show) => Promise.all([readEvent(id), readRoutes(id), readQualificationPoints(id)]).then(show),
  );
  const [, locked] = usePressLock();
  useEffect(() => {
    if (!data) return;
    const [, routes, points] = data;
    void prepareScanners(id, [
      ...placesOf(raceRows(routes), false),
      ...placesOf(qualificationRows(points), true),
    ]);
  }, [id, data]);
  const [event, routes = {}, qualificationPoints = []] = data ?? [];
  const phase = racePhase(event);
  const sections = [
    { isQual: false, title: 'ГОНКА', color: C.accTxt, rows: raceRows(routes) },
    { isQual: true, title: 'КВАЛИФИКАЦИЯ', color: HUE.blue, rows: qualificationRows(qualificationPoints) },
  ].filter(({ rows }) => rows.length);
  if (phase === 'qual') sections.reverse();

  return (
    <Screen title="Сканеры КП" subtitle={event?.title}>
      {data ? (
        <ScreenScroll gap={18}>
          <Hint>
            Откройте сканер, чтобы отмечать участников самому. Отметки квалификации и гонки ведутся раздельно.
          </Hint>
          {sections.map(({ isQual, title, color, rows }) => {
            const isOff = isOffPhase(phase, isQual);
            return (
              <Column key={title}>
                <Txt role="heading" kind="caption" weight="800" color={color}>
                  {title + (sections.length < 2 ? '' : phaseNote(phase, isQual))}
                </Txt>
                {rows.map((row) => (
                  <PointRow
                    key={row.point.id}
                    row={row}
                    isQual={isQual}
                    dimmed={isOff}
                    onPress={() => locked(() => openScanner(id, row.point.id, isQual, phase, 'replace'))}
                  />
                ))}
              </Column>
            );
          })}
          {sections.length ? null : (
            <LuxEmpty icon="location-outline" title="Контрольные точки не установлены" />
          )}
        </ScreenScroll>
      ) : (
        <NotLoaded error={error} loading={loading} reload={reload} />
      )}
    </Screen>
  );
}
