/*
 * Draws what surrounds the fields of a form: the header, the bar of shortcuts, the section cards
 * and the sheet with explanations. The parts do not know each other; the owner connects them. A
 * shortcut reports the key of its section, a card reports its place through `onLayout`, and its
 * "?" only calls `onHint`, so opening the sheet is up to the owner.
 */
import { type ReactNode } from 'react';
import { type LayoutChangeEvent, ScrollView, StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, inkOn, T } from '@/ui/theme';

import { fk } from './styles';

type ScreenHeaderProps = {
  icon?: IconName;
  title: string;
  accent?: string;
  /** An empty text leaves only the button's place. */
  backLabel?: string;
  onBack: () => void;
  /**
   * Its box is drawn even when this is empty and keeps a width of at least 64, which balances the
   * back button and holds the title near the middle.
   */
  right?: ReactNode;
};

export function ScreenHeader(props: ScreenHeaderProps) {
  // The default applies only when `backLabel` is missing, so an empty text stays empty. The button
  // is then still pressable and still read out as "Назад", because its spoken name does not depend
  // on the visible one.
  const { icon, title, accent = C.acc, backLabel = '← Назад', onBack, right } = props;
  return (
    <View style={fk.header}>
      <Pressable role="button" aria-label="Назад" hitSlop={8} onPress={onBack}>
        <Text maxFontSizeMultiplier={1.1} style={fk.backTxt}>
          {backLabel}
        </Text>
      </Pressable>
      <View style={fk.headerCenter}>
        {icon ? <Icon name={icon} size={16} color={accent} /> : null}
        <Text
          role="heading"
          numberOfLines={1}
          adjustsFontSizeToFit
          maxFontSizeMultiplier={1.1}
          style={fk.headerTitle}
        >
          {title}
        </Text>
      </View>
      <View style={styles.headerRight}>{right}</View>
    </View>
  );
}

type AnchorBarProps = {
  items: readonly { key: string; label: string; done?: boolean }[];
  onPress: (key: string) => void;
  accent?: string;
  /** For more sections than fit side by side. */
  scrollable?: boolean;
};

/** Shortcuts to the sections of a long form, with a tick on those that are complete. */
export function AnchorBar({ items, onPress, accent = C.acc, scrollable = false }: AnchorBarProps) {
  // Built once for either container below. Side by side, each shortcut takes an equal share of the
  // width; in the scrolling bar it keeps its natural width, since equal shares would squeeze the
  // labels.
  const anchors = items.map(({ key, label, done }) => (
    <Pressable
      key={key}
      role="button"
      aria-label={`К разделу «${label}»`}
      hitSlop={{ top: 4, bottom: 6 }}
      onPress={() => onPress(key)}
      style={({ pressed }) => [fk.anchor, !scrollable && styles.share, pressed && { opacity: 0.7 }]}
    >
      <View style={[fk.anchorTick, done && { backgroundColor: accent }]}>
        {done ? <Icon name="checkmark" size={9} color="#fff" /> : null}
      </View>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[fk.anchorTxt, done && { color: C.text }]}>
        {label}
      </Text>
    </Pressable>
  ));
  if (!scrollable) return <View style={fk.anchors}>{anchors}</View>;
  // With `handled`, a tap on a shortcut works while the keyboard is open; by default the first tap
  // would only close the keyboard.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={fk.anchorsScroll}
      contentContainerStyle={fk.anchorsContent}
    >
      {anchors}
    </ScrollView>
  );
}

type CardProps = {
  icon?: IconName;
  title: string;
  accent?: string;
  /** With it, a "?" that explains the section. */
  onHint?: () => void;
  /** A few words beside a short title. Where room is short, they wrap and the title stays whole. */
  aside?: string;
  /**
   * Stands at the end of the heading line, before the "?" if there is one.
   */
  right?: ReactNode;
  children?: ReactNode;
  /** Milliseconds: cards come in one after another. */
  delay?: number;
  /**
   * Sits on the outermost view, outside the animation, so the reported `y` is the card's place in
   * its parent, which is what a jump to the section needs. On an inner view it would be measured
   * from the wrapper.
   */
  onLayout?: (event: LayoutChangeEvent) => void;
};

/** One section of a form. */
export const Card = ({
  icon,
  title,
  accent = C.acc,
  onHint,
  aside,
  right,
  children,
  delay = 0,
  onLayout,
}: CardProps) => (
  <View onLayout={onLayout}>
    <FadeInUp delay={delay}>
      <View style={fk.card}>
        <Row style={fk.cardHead}>
          {icon ? <Icon name={icon} size={14} color={accent} /> : null}
          <Text role="heading" maxFontSizeMultiplier={1.2} style={aside ? styles.wholeTitle : fk.cardTitle}>
            {title}
          </Text>
          {aside ? (
            <Text maxFontSizeMultiplier={1.1} style={styles.aside}>
              {aside}
            </Text>
          ) : null}
          {right}
          {onHint ? (
            <Pressable
              role="button"
              aria-label={`Пояснение: ${title}`}
              hitSlop={8}
              onPress={onHint}
              style={fk.qmark}
            >
              <Text style={fk.qmarkTxt}>?</Text>
            </Pressable>
          ) : null}
        </Row>
        {children}
      </View>
    </FadeInUp>
  </View>
);

type HintSheetProps = {
  visible: boolean;
  title?: string;
  /**
   * Each text also serves as the React key of its row, so the texts of one sheet must differ. Null
   * or a missing list leaves just the closing button.
   */
  rows?: readonly (readonly [icon: IconName, text: string])[] | null;
  onClose: () => void;
  accent?: string;
};

/**
 * The button and the sheet's own way of closing both end in `onClose`; the sheet goes when the
 * owner sets `visible` to false. `accent` has to be `#rrggbb`, since the icon's background appends
 * two digits for a faint tint.
 */
export const HintSheet = ({ visible, title, rows, onClose, accent = C.acc }: HintSheetProps) => (
  <AppSheet visible={visible} onClose={onClose} title={title} backgroundColor={C.bg2}>
    <View style={styles.hints}>
      {rows?.map(([icon, text]) => (
        <View key={text} style={fk.hintRow}>
          <View style={[fk.hintIcon, { backgroundColor: accent + '1a' }]}>
            <Icon name={icon} size={16} color={accent} />
          </View>
          <Text style={fk.hintTxt}>{text}</Text>
        </View>
      ))}
      <Pressable
        role="button"
        aria-label="Закрыть пояснение"
        onPress={onClose}
        style={[fk.sheetDone, { backgroundColor: accent }]}
      >
        <Text style={[fk.sheetDoneTxt, { color: inkOn(accent) }]}>Понятно</Text>
      </Pressable>
    </View>
  </AppSheet>
);

/**
 * `wholeTitle` is the normal card title without its `flex`, so it keeps the width of its text.
 * `aside` takes what remains, and `minWidth: 0` lets it become narrower than its words and wrap.
 */
const styles = StyleSheet.create({
  headerRight: { minWidth: 64, alignItems: 'flex-end' },
  share: { flex: 1, paddingHorizontal: 4 }, // centred: only a long label comes near the edge
  wholeTitle: { ...fk.cardTitle, flex: undefined },
  aside: { ...T.text.caption, flex: 1, minWidth: 0, textAlign: 'right', color: C.mu },
  hints: { paddingHorizontal: 18 },
});
