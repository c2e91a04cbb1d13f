import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { type IconName } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CardGlow } from './CardGlow';
import { useCardSize } from './cardSize';

type CardProps = { title?: string; right?: ReactNode; glow?: string; children: ReactNode };

/** A section of the profile or the settings. Its content brings its own padding. */
export function Card({ title, right, glow, children }: CardProps) {
  const [size, onLayout] = useCardSize();
  return (
    <Panel flush onLayout={onLayout}>
      <CardGlow {...size} color={glow} />
      {title ? (
        <View style={styles.head}>
          <Txt role="heading" aria-level={2} kind="label" color={C.mu} grow>
            {title}
          </Txt>
          {right}
        </View>
      ) : null}
      {children}
    </Panel>
  );
}

type RowProps = {
  icon: IconName;
  label: string;
  sub?: string;
  color?: string;
  badge?: string;
  /** A switch at its end. */
  control?: ReactNode;
  onPress?: () => void;
  /** In place of the arrow. */
  right?: ReactNode;
  last?: boolean;
};

export const Row = ({ label, badge, control, right, last, ...row }: RowProps) => (
  <View style={!last && styles.divided}>
    <ListRow
      {...row}
      title={label}
      titleColor={row.color}
      right={badge ? <Pill label={badge} /> : right}
      actions={control}
    />
  </View>
);

const styles = StyleSheet.create({
  head: {
    minHeight: 38,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    paddingTop: 10,
  },
  divided: { borderBottomWidth: 1, borderBottomColor: C.brd },
});
