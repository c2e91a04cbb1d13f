/*
 * Shows the sheet in which the rider picks a route: first a menu, then, for favourites or his own
 * rides, a list fetched on demand. Whether the sheet is open is kept in the ride's state as
 * `choosingRoute`, while the list on show is local to the sheet. A choice ends in one of the
 * functions from ./sources, which are given the ride to work on. A file is picked from the menu
 * directly, without a list.
 */
import { memo, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { usePressLock } from '@/core/load/pressLock';
import { diffColorOf } from '@/maps/difficulty';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { ListRow } from '@/ui/ListRow';
import { afterSheet, showError } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { Question } from '@/ui/sheets/parts';
import { Spinner } from '@/ui/Spinner';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Ride } from '../ride';
import { TEAL } from './GuideRow';
import { fetchEntries, type LoadEntry, type LoadList } from './loadLists';
import { dropRoute, followCommunityTrack, followOwnRide, loadRoute } from './sources';

/**
 * `unified` chooses between two sets of wording and is also passed on to fetchEntries. `readsFile`
 * puts a spinner in the file row but does not disable it.
 */
type ViewsProps = { ride: Ride; hasRoute: boolean; readsFile: boolean; unified: boolean };

/**
 * Changes the flag in the ride; the sheet itself goes when its parent passes the new `visible`.
 */
const close = (ride: Ride) => ride.change({ choosingRoute: false });

/** Chooses the route to follow. Each opening begins with the menu. */
export const LoadSheet = memo(function LoadSheet({ visible, ...views }: ViewsProps & { visible: boolean }) {
  return (
    <AppSheet visible={visible} onClose={() => close(views.ride)} scroll maxHeightPct={0.8}>
      <View style={styles.content}>
        <Views {...views} />
      </View>
    </AppSheet>
  );
});

function Views(props: ViewsProps) {
  // Null stands for the menu. Going back unmounts Entries, so choosing the same list again fetches
  // it anew.
  const [list, setList] = useState<LoadList | null>(null);
  if (!list) return <Menu {...props} onList={setList} />;
  return <Entries ride={props.ride} list={list} unified={props.unified} onBack={() => setList(null)} />;
}

function Menu({
  ride,
  hasRoute,
  readsFile,
  unified,
  onList,
}: ViewsProps & { onList: (list: LoadList) => void }) {
  const title = hasRoute ? 'Сменить маршрут' : 'Выбрать маршрут';
  const hint = unified
    ? 'Тропы райдеров отображаются на карте. Выберите тропу, чтобы начать движение по ней.'
    : 'Тропы райдеров рядом уже на карте — нажмите на любую, чтобы ехать по ней.';
  const drop = () => {
    dropRoute(ride);
    close(ride);
  };
  const pickFile = () => {
    // Asks the store and not a prop: close() has cleared the flag there, while the row may still
    // be on the screen and take a tap.
    if (!ride.state.get().choosingRoute) return; // the second tap of a double one
    close(ride);
    // Left to afterSheet and not called at once, because a dialog opened while the sheet is still
    // leaving could go away with it.
    afterSheet(() => loadRoute(ride));
  };
  return (
    <>
      <View style={styles.head}>
        <Question title={unified ? title : 'Загрузить трек'} body={hint} />
      </View>
      <View style={styles.menu}>
        {hasRoute ? (
          <ListRow
            title="Убрать маршрут с карты"
            sub="Светлый пунктир исчезнет"
            icon="close-circle"
            color={C.red}
            onPress={drop}
          />
        ) : null}
        <ListRow
          title="Избранное"
          sub={unified ? 'Отмеченные тропы' : 'Треки, отмеченные звёздочкой'}
          icon="star"
          color={C.gold}
          divided={hasRoute}
          onPress={() => onList('fav')}
        />
        <ListRow
          title="Мои поездки"
          sub={unified ? 'Повтор ранее записанного трека' : 'Проехать свой маршрут ещё раз'}
          icon="time"
          color={TEAL}
          divided
          onPress={() => onList('rides')}
        />
        <ListRow
          title="Файл GPX"
          sub={unified ? 'Загрузка из файлов, Telegram или почты' : 'Из «Файлов», Telegram или почты'}
          icon="document"
          color={HUE.blue}
          right={readsFile ? <Spinner size={18} color={C.mu} /> : undefined}
          divided
          onPress={pickFile}
        />
      </View>
      <Txt kind="caption" color={C.mu} style={styles.centred}>
        В избранное — звёздочкой в карточке трека или в шторке тропы на карте.
      </Txt>
    </>
  );
}

/**
 * Indexed by LoadList, so a new kind of list needs its title and empty text here to compile.
 */
const LISTS = {
  fav: {
    title: 'Избранное',
    empty: 'Пока пусто. Отметьте трек звёздочкой — в карточке трека или нажав на тропу на карте.',
  },
  rides: { title: 'Мои поездки', empty: 'Записанных поездок пока нет.' },
};

type EntriesProps = { ride: Ride; list: LoadList; unified: boolean; onBack: () => void };

function Entries({ ride, list, unified, onBack }: EntriesProps) {
  // Null while loading, an empty array when there is nothing to show. The first gives the spinner,
  // the second the text from LISTS.
  const [entries, setEntries] = useState<LoadEntry[] | null>(null);
  // One lock for the whole list: while a pick runs, `busy` disables all rows, so a second route
  // cannot be chosen on top of the first.
  const [busy, run] = usePressLock();
  // Back to the menu: "nothing here" would be untrue.
  const fail = useEffectEvent((error: unknown) => {
    showError(error, 'загрузить список');
    onBack();
  });
  // `fail` is an effect event and so no dependency. onBack is a new function at each render of
  // Views; listed here, it would start the fetch again.
  useEffect(() => {
    // Cleared when the list is left or its inputs change. Without it, a late failure of the
    // favourites could send a rider who has since opened his rides back to the menu.
    let wanted = true;
    fetchEntries(list, unified).then(
      (found) => wanted && setEntries(found),
      (error) => wanted && fail(error),
    );
    return () => void (wanted = false);
  }, [list, unified]);

  const pick = ({ id }: LoadEntry) =>
    void run(() => {
      // The promise is returned in both cases, so the lock holds until the route is there. For an
      // own ride the sheet is not closed here and its rows stay disabled meanwhile; for a
      // community track it closes before the loading begins.
      if (list === 'rides') return followOwnRide(ride, id);
      close(ride);
      return followCommunityTrack(ride, id);
    });
  return (
    <>
      <Pressable onPress={onBack} accessibilityRole="button" accessibilityHint="Назад" style={styles.back}>
        <Icon name="chevron-back" size={24} />
        <Txt kind="title">{LISTS[list].title}</Txt>
      </Pressable>
      {entries?.length ? null : (
        <View style={styles.nothing}>
          {entries ? (
            <Txt color={C.mu} style={styles.centred}>
              {LISTS[list].empty}
            </Txt>
          ) : (
            <Spinner color={C.acc} />
          )}
        </View>
      )}
      {entries?.map((entry, i) => (
        <ListRow
          key={entry.id}
          title={entry.title}
          sub={entry.sub}
          left={
            list === 'fav' ? (
              <View style={[styles.dot, { backgroundColor: diffColorOf(entry.difficulty) }]} />
            ) : (
              <Icon name="motorbike" size={22} color={C.mu} />
            )
          }
          right={<Icon name="navigate" size={18} color={TEAL} />}
          divided={i > 0}
          oneLine
          disabled={busy}
          onPress={() => pick(entry)}
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 8 },
  head: { paddingHorizontal: 12 },
  menu: { marginVertical: 10 },
  centred: { paddingHorizontal: 12, textAlign: 'center' },
  back: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 8 },
  nothing: { alignItems: 'center', paddingVertical: 36 },
  dot: { width: 12, height: 12, borderRadius: 6 },
});
