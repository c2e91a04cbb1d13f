import { StyleSheet, View } from 'react-native';

import { dotted } from '@/core/text/names';
import { type Post } from '@/feed/records';
import { Pressable } from '@/platform/screen/Pressable';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { SmartImage } from '@/ui/media/SmartImage';
import { CountBadge } from '@/ui/Pill';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type PassportOuting, type PassportVehicle } from '../records';
import { healthOf, kindOf, outingLine, vehicleLine } from './figures';

export const TABS = {
  posts: {
    label: 'Публикации',
    icon: 'grid',
    empty: {
      icon: 'images-outline',
      own: 'Опубликуйте первый пост — паспорт станет живым',
      other: 'Постов пока нет',
    },
  },
  outings: {
    label: 'Выезды',
    icon: 'navigate',
    empty: {
      icon: 'navigate-outline',
      own: 'Запишите первый выезд — он появится здесь',
      other: 'Выездов пока нет',
    },
  },
  garage: {
    label: 'Мотопарк',
    icon: 'bicycle',
    empty: {
      icon: 'bicycle-outline',
      own: 'Добавьте технику в гараж — она появится в паспорте',
      other: 'Мотопарк пуст',
    },
  },
} as const;
export type Tab = keyof typeof TABS;

export const POSTS_IN_ROW = 3;

type TabBarProps = { tab: Tab; counts: Record<Tab, number>; onSelect: (tab: Tab) => void };

export const TabBar = ({ tab, counts, onSelect }: TabBarProps) => (
  <Row role="tablist" gap={6}>
    {(Object.keys(TABS) as Tab[]).map((key) => {
      const color = key === tab ? C.accTxt : C.mu2;
      return (
        <Pressable
          key={key}
          role="tab"
          aria-selected={key === tab}
          onPress={() => onSelect(key)}
          style={[styles.tab, key === tab && styles.selected]}
        >
          <Row gap={5}>
            <Icon name={TABS[key].icon} size={15} color={color} />
            {counts[key] > 0 ? (
              <Txt kind="caption" weight="900" color={color}>
                {counts[key]}
              </Txt>
            ) : null}
          </Row>
          <Txt
            kind="caption"
            weight="700"
            color={key === tab ? C.text : C.mu2}
            lines={1}
            maxFontSizeMultiplier={1.3}
          >
            {TABS[key].label}
          </Txt>
        </Pressable>
      );
    })}
  </Row>
);

export const EmptyBox = ({ icon, text, onPress }: { icon: IconName; text: string; onPress?: () => void }) => (
  <MaybeButton onPress={onPress} style={styles.empty}>
    <Icon name={icon} size={26} color={C.mu2} />
    <Txt kind="bodySm" color={C.mu2} center>
      {text}
    </Txt>
  </MaybeButton>
);

/** One row of the grid. A last row that is not full keeps the size of its tiles. */
export const PostRow = ({ posts, onPress }: { posts: Post[]; onPress: (post: Post) => void }) => (
  <Row gap={3}>
    {Array.from({ length: POSTS_IN_ROW }, (_, i) => (
      <View key={posts[i]?.id ?? `none${i}`} style={styles.square}>
        {posts[i] ? <PostTile post={posts[i]} onPress={onPress} /> : null}
      </View>
    ))}
  </Row>
);

function PostTile({ post, onPress }: { post: Post; onPress: (post: Post) => void }) {
  const [first, second] = post.media ?? [];
  return (
    <Pressable
      role="button"
      aria-label={dotted('Пост', post.caption)}
      onPress={() => onPress(post)}
      style={styles.tile}
    >
      {first ? (
        <SmartImage uri={first.thumbUrl || first.url} thumbhash={first.thumbhash} style={styles.fill} />
      ) : null}
      <Row gap={4} style={styles.marks}>
        {first?.kind === 'VIDEO' ? <Icon name="play" size={15} color={T.color.onPhoto} /> : null}
        {second ? <Icon name="copy" size={15} color={T.color.onPhoto} /> : null}
      </Row>
      {post.likes ? (
        <Row gap={3} style={styles.likes}>
          <Icon name="heart" size={11} color={T.color.onPhoto} />
          <Txt kind="micro" color={T.color.onPhoto}>
            {post.likes}
          </Txt>
        </Row>
      ) : null}
    </Pressable>
  );
}

export function OutingRow({ outing, onPress }: { outing: PassportOuting; onPress?: () => void }) {
  const { icon, color } = kindOf(outing);
  return (
    <Panel flush style={styles.row}>
      <ListRow
        oneLine
        icon={icon}
        color={color}
        onPress={onPress}
        title={outing.title ?? ''}
        right={
          outing.km ? (
            <Txt kind="bodySm" weight="800" color={readable(C.gold)}>
              {outing.km} км
            </Txt>
          ) : null
        }
      >
        <Txt kind="note">{outingLine(outing)}</Txt>
      </ListRow>
    </Panel>
  );
}

export const VehicleRow = ({ vehicle, onPress }: { vehicle: PassportVehicle; onPress?: () => void }) => (
  <Panel flush style={styles.row}>
    <ListRow
      left={<IconTile icon="bicycle" color={healthOf(vehicle.health).color} />}
      title={dotted(vehicle.name, vehicle.year)}
      sub={vehicleLine(vehicle)}
      right={
        <Row gap={6}>
          <CountBadge count={vehicle.overdue} color={C.gold} />
          {onPress ? <Icon name="chevron-forward" size={16} color={C.mu2} /> : null}
        </Row>
      }
      onPress={onPress}
    />
  </Panel>
);

const styles = StyleSheet.create({
  tab: {
    flex: 1,
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  selected: { borderColor: C.acc + '99', backgroundColor: C.acc + '22' },
  empty: {
    alignItems: 'center',
    gap: 8,
    padding: 26,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: C.brd2,
  },
  square: { flex: 1, aspectRatio: 1 },
  tile: { flex: 1, borderRadius: 6, overflow: 'hidden', backgroundColor: C.bg3 },
  fill: { flex: 1 },
  marks: { position: 'absolute', top: 6, right: 6 },
  likes: {
    position: 'absolute',
    left: 5,
    bottom: 5,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 9,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  row: { marginBottom: 4 },
});
