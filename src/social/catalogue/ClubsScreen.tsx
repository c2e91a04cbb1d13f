import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { listOf, sameId } from '@/core/api/record';
import { ChipRow } from '@/ui/controls/ChipRow';
import { SearchField } from '@/ui/controls/SearchField';
import { Column, Panel, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxEmpty, ShimmerList } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Screen, ScreenList } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { TEMPLATES } from '../templates';
import { chipsFor, type Filter, filtered, type Line, linesOf } from './catalogue';
import { ClubRow } from './ClubRow';
import { FriendsClubsStrip } from './FriendsClubsStrip';
import { useCatalogue } from './useCatalogue';

type Catalogue = ReturnType<typeof useCatalogue>;

const CreateBlock = () => (
  <Panel flush style={styles.create}>
    <Txt role="heading" kind="h2" color={C.accTxt} style={styles.createTitle}>
      Создать своё сообщество
    </Txt>
    {TEMPLATES.map(({ key, icon, title, sub }) => (
      <ListRow
        key={key}
        icon={icon}
        title={title}
        sub={sub}
        color={C.acc}
        spoken={`Создать: ${title}`}
        onPress={() => router.navigate(`/team/create?template=${key}`)}
      />
    ))}
  </Panel>
);

const RegionHint = () => (
  <Panel flush>
    <ListRow
      icon="location-outline"
      title="Укажите регион в профиле — покажем клубы рядом"
      spoken="Указать регион в профиле"
      onPress={() => router.navigate('/profile')}
    />
  </Panel>
);

/** What the list holds while nothing is typed. */
function browsing({ listed, group, ofFriends }: Catalogue, chosen: Filter, choose: (filter: Filter) => void) {
  const chips = chipsFor(listed ?? [], group);
  // A filter whose chip has gone could not be seen, nor perhaps undone.
  const filter = chips.some(({ key }) => key === chosen) ? chosen : 'all';
  const lines = linesOf(filtered(listed ?? [], filter, group), group);
  const head = (
    <Column>
      {listed ? null : <ShimmerList count={4} height={70} />}
      {chips.length > 1 ? (
        <View style={styles.chips}>
          <ChipRow items={chips} value={filter} onChange={choose} />
        </View>
      ) : null}
      {filter === 'all' || filter === 'region' ? (
        <FriendsClubsStrip teams={filtered(ofFriends, filter, group)} />
      ) : null}
    </Column>
  );
  const foot = (
    <>
      {listed && !group ? <RegionHint /> : null}
      {listed && lines.length === 0 ? (
        <LuxEmpty
          icon="flag-outline"
          title="Здесь пока пусто"
          sub="Соберите своё сообщество — первым в регионе"
        />
      ) : null}
      <CreateBlock />
    </>
  );
  return { head, lines, foot };
}

function searching({ search: { results } }: Catalogue) {
  const lines: Line[] = results ? [`Результаты · ${results.length}`, ...results] : ['Ищем…'];
  const foot = !results ? (
    <ShimmerList count={3} height={70} />
  ) : results.length ? null : (
    <>
      <LuxEmpty
        icon="search-outline"
        title="Ничего не нашли"
        sub="Попробуйте другое название, город или регион — или соберите своё"
      />
      <CreateBlock />
    </>
  );
  return { head: null, lines, foot };
}

const keyOf = (line: Line) => (typeof line === 'string' ? `heading ${line}` : String(line.id));

export function ClubsScreen() {
  const catalogue = useCatalogue();
  const { search, invites, onStatus } = catalogue;
  const [filter, setFilter] = useState<Filter>('all');
  const { head, lines, foot } = search.text.trim()
    ? searching(catalogue)
    : browsing(catalogue, filter, setFilter);

  const renderLine = ({ item }: { item: Line }) =>
    typeof item === 'string' ? (
      <SectionTitle>{item}</SectionTitle>
    ) : (
      <ClubRow
        team={item}
        invitationId={listOf(invites).find(({ teamId }) => sameId(teamId, item.id))?.id}
        onStatus={onStatus}
      />
    );
  return (
    <Screen title="Клубы и команды" fallback="/teams">
      <SearchField
        placeholder="Название, город или регион"
        aria-label="Поиск клуба или команды"
        clearLabel="Очистить поиск"
        value={search.text}
        onChangeText={search.type}
        style={styles.search}
      />
      <FadeInUp style={styles.list}>
        <ScreenList
          data={lines}
          extraData={invites}
          keyExtractor={keyOf}
          renderItem={renderLine}
          gap={8}
          ListHeaderComponent={head}
          ListFooterComponent={<Column style={styles.foot}>{foot}</Column>}
          onRefresh={catalogue.reload}
        />
      </FadeInUp>
    </Screen>
  );
}

const styles = StyleSheet.create({
  search: { marginHorizontal: 16, marginBottom: 6 },
  list: { flex: 1 },
  chips: { marginHorizontal: -16 },
  foot: { paddingTop: 8 },
  create: {
    marginTop: 8,
    paddingBottom: 4,
    borderStyle: 'dashed',
    borderColor: C.acc + '88',
    backgroundColor: C.acc + '0a',
  },
  createTitle: { paddingHorizontal: 14, paddingTop: 14, paddingBottom: 4 },
});
