import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { notePress } from '@/core/dock/rideRequest';
import { usePressLock } from '@/core/load/pressLock';
import { classColor, classLabel } from '@/events/classes';
import { type EventClass } from '@/events/records/race';
import { pointsText } from '@/geo/pointsText';
import { pickDocument } from '@/media/pick';
import { type DayRoutes, type RaceRoute } from '@/race/course/records';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Row } from '@/ui/layout';
import { openActions, openInfo, runAction, showToast, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { routeOfClass } from '../course';
import { Working } from '../parts';
import { deleting } from '../questions';
import { routesPath } from '../reading';
import { TrackCard } from '../TrackCard';
import {
  importedText,
  type ImportFacts,
  inlinePoints,
  saveGpxToDevice,
  storedAt,
  uploadTrack,
} from '../trackFiles';
import { hasTrack, lendersOf, lossWith, trackName } from './classTracks';

type ClassCardProps = {
  eventId: string;
  day: number;
  raceClass: EventClass;
  classes: EventClass[];
  routes: DayRoutes;
  onShow: (route: RaceRoute) => void;
  reload: () => Promise<void>;
};

/** The reference track of one class, and the ways to get one. */
export function ClassCard({ eventId, day, raceClass, classes, routes, onShow, reload }: ClassCardProps) {
  const route = routeOfClass(routes.routes, raceClass.id);
  const points = inlinePoints(route);
  const name = trackName(raceClass, day);
  const [, run] = useAction();
  const [importing, whileImporting] = usePressLock();

  async function importFile() {
    const file = await pickDocument();
    if (!file) return;
    await whileImporting(async () => {
      const { track, warnings } = await uploadTrack<{ track?: ImportFacts; warnings?: string[] }>(
        apiPath`/events/${eventId}/tracks/import`,
        file,
        { kind: 'REFERENCE', classId: raceClass.id, day, name },
      );
      await reload();
      showToast(importedText(track ?? {}));
      if (listOf(warnings).length) openInfo({ title: 'Проверьте эталон', body: warnings!.join('\n\n') });
    });
  }

  function record() {
    notePress();
    router.navigate(
      apiPath`/ride?target=route&eventId=${eventId}&classId=${raceClass.id}&day=${day}&name=${name}`,
    );
  }

  function takeOver() {
    const lenders = lendersOf(raceClass, classes, routes);
    if (!lenders.length) {
      const text = 'Нет подходящих треков. Сначала запишите или импортируйте трек хотя бы для одного класса.';
      return showToast({ text, tone: 'danger' });
    }
    openActions({
      title: 'Взять трек другого класса',
      subtitle: 'Классы поедут по одной трассе, зачёты останутся раздельными.',
      items: lenders.map(({ raceClass: lender, route: lent }) => {
        const label = classLabel(lender.name);
        const track = {
          gpxUrl: lent.gpxUrl || undefined,
          gpxData: lent.gpxData ?? undefined,
          name: lent.name,
        };
        return {
          icon: 'git-branch-outline',
          label,
          onPress: () =>
            runAction(
              () => write.post(routesPath(eventId), { classId: raceClass.id, ...track, day }).then(reload),
              {
                phrase: 'назначить трассу',
                done: `Класс поедет по трассе «${label}».`,
              },
            ),
        };
      }),
    });
  }

  const remove = (route: RaceRoute) =>
    run(
      () => write.delete(apiPath`/routes/${route.id}`).then(reload),
      deleting('Удалить трек?', lossWith(route, raceClass, routes)),
    );

  return (
    <TrackCard
      label={classLabel(raceClass.name)}
      color={classColor(raceClass.name)}
      name={route?.name}
      facts={[
        route?.gpxData?.points && `${pointsText(points.length)} GPS`,
        route?.gpxUrl && 'GPX файл загружен',
        storedAt(route?.createdAt),
      ]}
      onShow={hasTrack(route) ? () => onShow(route!) : undefined}
      onSave={
        points.length ? () => saveGpxToDevice(points, `track_${raceClass.name}_day${day}.gpx`) : undefined
      }
    >
      {importing ? (
        <Working label="Сохраняем трек..." />
      ) : (
        <>
          <Row>
            <Button grow look="tinted" label={route ? 'Записать новый' : 'Записать трек'} onPress={record} />
            <Button grow look="tinted" color={C.blu} label="Импорт файла" onPress={() => run(importFile)} />
            {route ? (
              <IconButton
                icon="trash-outline"
                label="Удалить"
                size={48}
                color={C.red}
                onPress={() => remove(route)}
              />
            ) : null}
          </Row>
          {hasTrack(route) ? null : (
            <Button look="plain" icon="git-branch-outline" label="Как у класса" onPress={takeOver} />
          )}
        </>
      )}
    </TrackCard>
  );
}
