import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';

import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { type Post } from '@/feed/records';
import { Button } from '@/ui/controls/Button';
import { Column, SectionTitle } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Pill } from '@/ui/Pill';
import { ScreenList } from '@/ui/screen';

import {
  type PassportOuting,
  type PassportPosts,
  type PassportStats,
  type PassportTeam,
  type PassportVehicle,
} from '../records';
import { RegionsMap } from '../regions/RegionsMap';
import { AwardsRow, ProShowcase, SeasonStrip, SportChips } from './blocks';
import { healthOf } from './figures';
import { PassportCard } from './PassportCard';
import { EmptyBox, OutingRow, PostRow, POSTS_IN_ROW, type Tab, TabBar, TABS, VehicleRow } from './tabs';

type RiderPassportProps = {
  data: PassportStats;
  posts?: PassportPosts;
  isOwner: boolean;
  actions?: ReactNode;
  note?: string | null;
  /** Under all of it. */
  footer?: ReactNode;
  onAddPost: () => void;
  onPostPress: (post: Post) => void;
  /** How an outing opens; nothing for one that does not. */
  opener: (outing: PassportOuting) => (() => void) | undefined;
  onTeamPress: (team: PassportTeam) => void;
  onMotoPress?: (vehicle: PassportVehicle) => void;
  onEditPro?: () => void;
};

/** A line of the chosen tab. Posts and outings have no end, so the page is a list of such. */
type Line = { key: string; view: ReactNode };
const keyOf = ({ key }: Line) => key;
const renderLine = ({ item }: { item: Line }) => <>{item.view}</>;

function linesOf(tab: Tab, { data, posts, onPostPress, opener, onMotoPress }: RiderPassportProps): Line[] {
  if (tab === 'outings') {
    return listOf(data.outings).map((outing) => ({
      key: `${outing.src} ${outing.id}`,
      view: <OutingRow outing={outing} onPress={opener(outing)} />,
    }));
  }
  if (tab === 'garage') {
    return listOf(data.motorcycles).map((vehicle) => ({
      key: `vehicle ${vehicle.id}`,
      view: <VehicleRow vehicle={vehicle} onPress={onMotoPress && (() => onMotoPress(vehicle))} />,
    }));
  }
  const all = listOf(posts?.posts);
  return Array.from({ length: Math.ceil(all.length / POSTS_IN_ROW) }, (_, row) => ({
    key: `posts ${row}`,
    view: <PostRow posts={all.slice(row * POSTS_IN_ROW, (row + 1) * POSTS_IN_ROW)} onPress={onPostPress} />,
  }));
}

/** The page of a passport. It asks nothing of the server: every action leaves through a handler. */
export function RiderPassport(props: RiderPassportProps) {
  const { data, posts, isOwner, actions, note, footer, onAddPost, onTeamPress, onEditPro } = props;
  const [tab, setTab] = useState<Tab>('posts');
  const lines = linesOf(tab, props);
  const listed = listOf(posts?.posts).length;
  const { empty } = TABS[tab];

  const tabHead = !lines.length ? (
    <EmptyBox
      icon={empty.icon}
      text={isOwner ? empty.own : empty.other}
      onPress={isOwner && tab === 'posts' ? onAddPost : undefined}
    />
  ) : tab === 'garage' ? (
    <SectionTitle right={<Pill small outlined {...healthOf(data.motoHealth)} />}>
      Наработка и обслуживание
    </SectionTitle>
  ) : tab === 'posts' && isOwner ? (
    <SectionTitle right={<Button small look="link" icon="add" label="Новый" onPress={onAddPost} />}>
      {dotted('Посты', posts?.total)}
    </SectionTitle>
  ) : null;

  return (
    <FadeInUp style={styles.page}>
      <ScreenList
        data={lines}
        keyExtractor={keyOf}
        renderItem={renderLine}
        gap={3}
        estimatedItemSize={40}
        ListHeaderComponent={
          <Column gap={12} style={styles.head}>
            <PassportCard
              data={data}
              actions={actions}
              note={note}
              onTeamPress={onTeamPress}
              postsCount={posts?.total ?? data.summary?.posts ?? listed}
              onCounter={setTab}
            />
            <SeasonStrip data={data} isOwner={isOwner} />
            <RegionsMap visited={data.summary?.cities} />
            <SportChips data={data} />
            <ProShowcase list={listOf(data.proAchievements)} onEdit={isOwner ? onEditPro : undefined} />
            <AwardsRow achievements={data.achievements} />
            <TabBar
              tab={tab}
              counts={{
                posts: posts?.total ?? listed,
                outings: listOf(data.outings).length,
                garage: listOf(data.motorcycles).length,
              }}
              onSelect={setTab}
            />
            {tabHead}
          </Column>
        }
        ListFooterComponent={<Column>{footer}</Column>}
      />
    </FadeInUp>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, head: { paddingBottom: 10 } });
