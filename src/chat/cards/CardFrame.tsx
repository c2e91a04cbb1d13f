/*
 * Draws the shell that the chat's cards share: a heading row with an icon and the card's kind, and
 * the card's own content below it.
 */
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type CardFrameProps = {
  icon: IconName;
  /** What sort of card it is. */
  kind: string;
  /** Nothing more can be done with it. */
  muted?: boolean | null;
  /**
   * Only shows a spinner in the heading. It blocks no presses; that is up to the children.
   */
  busy?: boolean;
  children: ReactNode;
};

export function CardFrame({ icon, kind, muted, busy, children }: CardFrameProps) {
  // Muting changes the heading alone; the children choose their own colours.
  const color = muted ? C.mu : C.accTxt;
  return (
    <Column gap={6} style={styles.card}>
      <Row gap={5} style={styles.kind}>
        <Icon name={icon} size={14} color={color} />
        <Txt kind="caption" weight="700" color={color}>
          {kind}
        </Txt>
        {busy ? <Spinner style={styles.spinner} /> : null}
      </Row>
      {children}
    </Column>
  );
}

const styles = StyleSheet.create({
  card: { width: 248, maxWidth: '100%', paddingBottom: 2 },
  kind: { minHeight: 20 },
  spinner: { transform: [{ scale: 0.7 }] },
});
