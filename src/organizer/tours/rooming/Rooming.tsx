import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { type Id, listOf } from '@/core/api/record';
import { useFrontReading, useReadAgain } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';
import { dotted } from '@/core/text/names';
import { DashedRow, HALF } from '@/organizer/create/fields';
import { Column, Row } from '@/ui/layout';
import { NotLoaded } from '@/ui/NotLoaded';
import { openConfirm, showToast } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';

import { ACC, tick } from '../frame/look';
import { Sheet } from '../frame/Sheet';
import { guestName, RoomCard, Unplaced, WhereToPlace, WhomToPlace } from './guests';
import {
  addRooms,
  assign,
  autoFill,
  begin,
  changeStay,
  newId,
  nextRoomName,
  nightsOf,
  occupancy,
  putRoom,
  putStay,
  removeRoom,
  removeStay,
  type RoomDraft,
  type RoomingPerson,
  type RoomingPlan,
  type Stay,
  type StayDraft,
  stayLine,
  unassign,
} from './plan';
import { roomingDesk } from './roomingDesk';
import { BulkFields, RoomFields, StayFields } from './sheets';
import { NoPlan, StayChips, StaySummary } from './stays';

type Opened =
  | { sheet: 'bulk' }
  | { sheet: 'room'; room: RoomDraft }
  | { sheet: 'stay'; stay: StayDraft }
  | { sheet: 'whom'; roomId: string }
  | { sheet: 'where'; person: RoomingPerson };

type RoomingProps = {
  eventId: string;
  /** The tour's first day, or an empty text. */ date: string;
  readOnly?: boolean;
};

/** Where each participant sleeps. It loads and saves by itself. */
export function Rooming({ eventId, date, readOnly }: RoomingProps) {
  const desk = useMemo(() => roomingDesk(eventId), [eventId]);
  const { answer, plan, saving, error } = useStore(desk.state);
  const [chosen, setChosen] = useState(0);
  const [opened, open] = useState<Opened | null>(null);
  useEffect(() => void desk.load(), [desk]);
  useReadAgain(desk.reading, desk.load);
  useFrontReading(desk.load);

  if (error) return <NotLoaded reload={desk.load}>{error}</NotLoaded>;
  if (!answer) return <Spinner color={ACC} style={styles.alone} />;

  const canEdit = Boolean(answer.canEdit) && !readOnly;
  const people = listOf(answer.people);
  const nights = nightsOf(answer.days);
  const stay = plan.stays[Math.min(chosen, plan.stays.length - 1)];

  const save = (edit: (plan: RoomingPlan) => RoomingPlan) => {
    open(null);
    return desk.change(edit);
  };
  const saveStay = (edit: (stay: Stay) => Stay) =>
    save((now) => (stay ? changeStay(now, stay.id, edit) : now));
  const place = (userId: Id, roomId: string) => {
    tick();
    void saveStay((now) => assign(now, userId, roomId));
  };
  const placeTheRest = async () => {
    let placed = 0;
    const saved = await saveStay((now) => {
      const filled = autoFill(now, people);
      // Run again after a lost answer, it may find everybody in his bed.
      placed = Math.max(placed, occupancy(filled, people).placed - occupancy(now, people).placed);
      return filled;
    });
    if (saved) showToast(placed > 0 ? `Расселено: ${placed}` : 'Свободных мест нет');
  };
  const publish = async (published: boolean) => {
    const saved = await save((now) => ({ ...now, published }));
    if (saved && published && desk.state.get().plan.published)
      showToast(
        dotted(
          'Участники увидят номер в карточке тура',
          saved.notified > 0 && `уведомлено: ${saved.notified}`,
        ),
      );
  };
  const confirmStay = async (draft: StayDraft, like: Stay, filled: StayDraft) => {
    const id = draft.id ?? newId();
    await save((now) => putStay(now, { ...draft, id }, like, filled));
    if (!draft.id) setChosen(plan.stays.length);
  };
  const deleteStay = async (id: string) => {
    const body = 'Номера и расселение этой ночёвки пропадут.';
    if (!(await openConfirm({ title: 'Удалить ночёвку?', body, confirmLabel: 'Удалить', tone: 'danger' })))
      return;
    setChosen(0);
    void save((now) => removeStay(now, id));
  };
  const editStay = (one: StayDraft = { title: '', nights: [] }) => open({ sheet: 'stay', stay: one });

  function sheetOf(now: Opened): [title: string, content: ReactNode] | null {
    if (now.sheet === 'bulk') {
      const add = (count: number, beds: number) => {
        const ids = Array.from({ length: count }, newId);
        return stay ? saveStay((one) => addRooms(one, ids, beds)) : save((now) => begin(now, ids, beds));
      };
      return ['Добавить номера', <BulkFields key="bulk" count={stay ? 3 : 6} onDone={add} />];
    }
    if (!stay) return null;
    switch (now.sheet) {
      case 'room':
        return [
          now.room.id ? 'Номер' : 'Новый номер',
          <RoomFields
            key={now.room.id}
            room={now.room}
            onDone={({ id = newId(), ...room }) => saveStay((one) => putRoom(one, { ...room, id }, now.room))}
            onDelete={(id) => saveStay((one) => removeRoom(one, id))}
          />,
        ];
      case 'stay': {
        const { id } = now.stay;
        const onDelete = id && plan.stays.length > 1 ? () => deleteStay(id) : undefined;
        return [
          id ? 'Ночёвка' : 'Новая ночёвка',
          <StayFields
            key={id}
            stay={now.stay}
            firstDay={date}
            nights={nights}
            onDelete={onDelete}
            onDone={(draft) => confirmStay(draft, stay, now.stay)}
          />,
        ];
      }
      case 'whom':
        return [
          'Кого поселить',
          <WhomToPlace
            key="whom"
            people={occupancy(stay, people).unplaced}
            onPick={(userId) => place(userId, now.roomId)}
          />,
        ];
      case 'where':
        return [
          `Куда поселить: ${guestName(now.person)}`,
          <WhereToPlace
            key="where"
            person={now.person}
            rooms={stay.rooms}
            people={people}
            onPick={(roomId) => place(now.person.userId, roomId)}
          />,
        ];
    }
  }
  const [title, content] = (opened && sheetOf(opened)) ?? [];
  const figures = stay && occupancy(stay, people);

  return (
    <Column gap={10}>
      {stay && figures ? (
        <>
          {canEdit || plan.stays.length > 1 ? (
            <StayChips
              stays={plan.stays}
              current={stay}
              onChoose={setChosen}
              onEdit={canEdit ? editStay : undefined}
            />
          ) : null}
          <StaySummary
            figures={figures}
            saving={saving}
            title={stay.title}
            line={stayLine(stay, date, nights.length)}
            published={plan.published}
            edits={
              canEdit
                ? { onEdit: () => editStay(stay), onAutoFill: placeTheRest, onPublish: publish }
                : undefined
            }
          />
          {figures.unplaced.length > 0 ? (
            <Unplaced
              people={figures.unplaced}
              onPress={canEdit ? (person) => open({ sheet: 'where', person }) : undefined}
            />
          ) : null}
          {stay.rooms.map((room) => {
            const edits = {
              onEdit: () => open({ sheet: 'room', room }),
              onEvict: (userId: Id) => saveStay((now) => unassign(now, userId)),
              onFill:
                figures.unplaced.length > 0 ? () => open({ sheet: 'whom', roomId: room.id }) : undefined,
            };
            return <RoomCard key={room.id} room={room} people={people} edits={canEdit ? edits : undefined} />;
          })}
          {canEdit ? (
            <Row>
              <View style={HALF}>
                <DashedRow
                  icon="add"
                  label="Номер"
                  accent={ACC}
                  onPress={() => open({ sheet: 'room', room: { name: nextRoomName(stay), beds: 2 } })}
                />
              </View>
              <View style={HALF}>
                <DashedRow
                  icon="copy-outline"
                  label="Несколько"
                  accent={ACC}
                  onPress={() => open({ sheet: 'bulk' })}
                />
              </View>
            </Row>
          ) : null}
        </>
      ) : (
        <NoPlan onBegin={canEdit ? () => open({ sheet: 'bulk' }) : undefined} />
      )}
      <Sheet visible={Boolean(content)} title={title} onClose={() => open(null)}>
        {content}
      </Sheet>
    </Column>
  );
}

const styles = StyleSheet.create({ alone: { marginVertical: 32 } });
