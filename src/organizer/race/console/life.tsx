import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Button } from '@/ui/controls/Button';
import { C, HUE } from '@/ui/theme';

import { AnnouncementComposer } from '../announcement/AnnouncementComposer';
import { ActionBtn, Block, Inset, type RaceProps } from './Block';
import { type Lifecycle, stepsOf } from './lifecycle';
import { scannersOf } from './racing';
import { checkpointsOf } from './setup';

// The first block of the console, and the last.

type LifeProps = RaceProps & { life: Lifecycle };

export function Setup({ id, race, life }: LifeProps) {
  const [announcing, setAnnouncing] = useState<boolean>();
  const isDraft = race.event.status === 'DRAFT';
  return (
    <Block title="НАСТРОЙКА СОБЫТИЯ" step={1} status={isDraft ? 'attention' : 'ok'}>
      {isDraft ? (
        <Inset>
          <Button
            icon="rocket"
            label="Опубликовать событие"
            disabled={life.busy}
            onPress={life.publishDraft}
          />
        </Inset>
      ) : null}
      <ActionBtn
        icon="create"
        label="Редактировать событие"
        sub="Название, дата, описание, классы, цены"
        to={apiPath`/organizer/edit-race?id=${id}`}
      />
      <ActionBtn
        icon="megaphone"
        label="Анонс в ленту"
        sub={announcing ? 'Свернуть' : 'Фото появится в ленте на главной'}
        onPress={() => setAnnouncing(!announcing)}
      />
      {/* Folded, it keeps the photo and the caption. */}
      {announcing === undefined ? null : (
        <View style={!announcing && styles.folded}>
          <Inset>
            <AnnouncementComposer eventId={id} accent={C.acc} />
          </Inset>
        </View>
      )}
    </Block>
  );
}

export function Status({ id, race, life }: LifeProps) {
  const { event, qualification } = race;
  const can = stepsOf(event.status);
  const points = checkpointsOf(race, 1).length + checkpointsOf(race, 2).length + qualification.points.length;
  const disabled = life.busy;
  return (
    <Block title="УПРАВЛЕНИЕ СТАТУСОМ" icon="warning" color={C.acc}>
      {qualification.points.some((point) => point.marshal_user_id) ? (
        <ActionBtn
          icon="person-remove"
          label="Снять маршалов с квалификации"
          sub="После квалификации: у маршалов останутся только КП гонки — не перепутают сканер"
          color={HUE.blue}
          onPress={life.unassignMarshals}
        />
      ) : null}
      {points > 0 ? (
        <ActionBtn
          icon="scan"
          label="Сканеры КП"
          sub="Старт, финиш и КП гонки и квалификации — отмечать участников самому"
          color={C.pur}
          to={scannersOf(id)}
        />
      ) : null}
      {can.pause || can.resume ? (
        <ActionBtn
          icon={can.resume ? 'play' : 'pause'}
          label={can.resume ? 'Возобновить регистрацию' : 'Приостановить регистрацию'}
          color={can.resume ? HUE.green : C.gold}
          disabled={disabled}
          onPress={() => life.pauseRegistration(event)}
        />
      ) : null}
      {can.finish ? (
        <ActionBtn
          icon="flag"
          label="Завершить событие"
          sub="Отметить гонку завершённой (в т.ч. досрочно)"
          color={HUE.green}
          disabled={disabled}
          onPress={life.finishEvent}
        />
      ) : null}
      <ActionBtn
        color={C.acc}
        disabled={disabled}
        {...(can.cancel
          ? {
              icon: 'close-circle',
              label: 'Отменить событие',
              sub: 'Событие будет отменено, участники получат уведомление',
              onPress: life.cancelEvent,
            }
          : {
              icon: 'trash',
              label: 'Удалить событие',
              sub: 'Безвозвратное удаление всех данных',
              onPress: life.deleteEvent,
            })}
      />
    </Block>
  );
}

const styles = StyleSheet.create({ folded: { display: 'none' } });
