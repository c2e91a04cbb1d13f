/*
 * Draws the row at the top of a screen: a back button when `onBack` is given, the title with its
 * subtitle, then the caller's own content on the right. `Screen` passes no `onBack` for a tab, and
 * that alone picks the large title of one line over the usual one of up to two.
 */
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { IconButton } from '../controls/IconButton';
import { Column, Row } from '../layout';
import { C } from '../theme';
import { Txt } from '../Txt';

export type HeaderProps = {
  /** A view stands in place of the title's text: title tabs, a search field. */
  title?: ReactNode;
  /**
   * Not drawn when `title` is a view, which takes the place of the whole text column.
   */
  subtitle?: string | null;
  right?: ReactNode;
};

/** A tab's has a large title, any other screen's a way back. */
export const Header = ({ title, subtitle, right, onBack }: HeaderProps & { onBack?: () => void }) => (
  <Row gap={10} style={styles.header}>
    {onBack ? <IconButton icon="chevron-back" label="Назад" onPress={onBack} /> : null}
    {title && typeof title !== 'string' ? (
      title
    ) : (
      <Column grow gap={0}>
        {title ? (
          <Txt
            role="heading"
            kind="h1"
            lines={onBack ? 2 : 1}
            maxFontSizeMultiplier={1.3}
            style={!onBack && styles.large}
          >
            {title}
          </Txt>
        ) : null}
        {subtitle ? (
          <Txt kind="caption" color={C.mu2} lines={1}>
            {subtitle}
          </Txt>
        ) : null}
      </Column>
    )}
    {right}
  </Row>
);

/**
 * The height is a minimum, so a second title line makes the row grow.
 */
const styles = StyleSheet.create({
  header: { minHeight: 56, paddingHorizontal: 16, paddingVertical: 6 },
  large: { fontSize: 22, lineHeight: 28, fontWeight: '900', letterSpacing: -0.3 },
});
