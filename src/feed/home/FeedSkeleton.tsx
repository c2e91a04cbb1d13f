import { type DimensionValue, StyleSheet, View } from 'react-native';

import { useIsUpdating } from '@/platform/device/updating';
import { Column, Row } from '@/ui/layout';
import { Shimmer } from '@/ui/lux/Shimmer';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { useBoxWidth } from '../mediaBox';

const Block = ({
  width,
  height,
  radius = height / 2,
}: {
  width?: DimensionValue;
  height: number;
  radius?: number;
}) => <Shimmer height={height} radius={radius} style={{ width }} />;

const times = (count: number) => Array.from({ length: count }, (_, i) => i);

const AuthorRow = () => (
  <Row gap={10} style={styles.inset}>
    <Block width={34} height={34} radius={11} />
    <Column grow gap={6}>
      <Block width="38%" height={10} />
      <Block width="24%" height={8} />
    </Column>
  </Row>
);

const PostSkeleton = () => (
  <Column gap={10}>
    <AuthorRow />
    <Block height={Math.round(0.9 * useBoxWidth())} radius={0} />
    <Row gap={14} style={styles.inset}>
      {times(3).map((i) => (
        <Block key={i} width={22} height={22} />
      ))}
    </Row>
    <Column style={styles.inset}>
      <Block width="72%" height={10} />
      <Block width="46%" height={10} />
    </Column>
  </Column>
);

/** Below the last post, while the next page is on its way. */
export const NextPostSkeleton = () => (
  <Column gap={10} accessible role="progressbar" aria-label="Загружаем…">
    <AuthorRow />
    <Block height={180} radius={0} />
  </Column>
);

const UpdatesHint = () =>
  useIsUpdating() ? (
    <Txt kind="caption" color={C.mu2} center>
      Небольшое обновление — подождите пару секунд
    </Txt>
  ) : null;

/** Shaped like the feed that will take its place. */
export const FeedSkeleton = () => (
  <View accessible role="progressbar" aria-label="Лента загружается" style={styles.skeleton}>
    <UpdatesHint />
    <Row gap={14} style={styles.inset}>
      {times(5).map((i) => (
        <Column key={i} style={styles.story}>
          <Block width={64} height={64} radius={20} />
          <Block width={44} height={8} />
        </Column>
      ))}
    </Row>
    <View style={styles.inset}>
      <Block height={118} radius={20} />
    </View>
    <PostSkeleton />
    <PostSkeleton />
  </View>
);

const styles = StyleSheet.create({
  skeleton: { flex: 1, gap: 18, paddingTop: 6, overflow: 'hidden', pointerEvents: 'none' },
  inset: { paddingHorizontal: 16 },
  story: { width: 68, alignItems: 'center' },
});
