/*
 * Holds the small presentational pieces that the shop's pages share: cards, prices, pictures,
 * hints and the link to the search. None of them keeps state or loads data; they take props and
 * draw. Most of the looks come from the one style sheet at the end, so a change there reaches
 * several pages at once.
 */
import { type ComponentProps, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { ChipRow } from '@/ui/controls/ChipRow';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { ListRow, type ListRowProps } from '@/ui/ListRow';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

// What the pages of the shop are put together from.

export const RowCard = (row: ListRowProps) => (
  <Panel flush>
    <ListRow {...row} />
  </Panel>
);

/** Reaches through the page's margins, so that a long row slides out at the edge of the screen. */
export const Choices = (row: ComponentProps<typeof ChipRow<string>>) => (
  <View style={styles.choices}>
    <ChipRow {...row} />
  </View>
);

/**
 * `muted` is for a price that may be out of date, and `atEnd` for one that must stand at the far
 * side of its row.
 */
type PriceProps = { children: ReactNode; muted?: boolean; atEnd?: boolean };

export const Price = ({ children, muted, atEnd }: PriceProps) => (
  <Txt kind="h2" color={muted ? C.mu : C.accTxt} style={[styles.price, atEnd && styles.atEnd]}>
    {children}
  </Txt>
);

export const Hint = ({ children }: { children: ReactNode }) => (
  <Txt kind="note" style={styles.hint}>
    {children}
  </Txt>
);

/** Catalogue pictures are made for white paper. */
export const Thumb = ({ uri }: { uri?: string | null }) =>
  uri ? (
    <SmartImage uri={uri} fit="contain" style={[styles.thumb, styles.paper]} />
  ) : (
    <View style={[styles.thumb, styles.noPicture]}>
      <Icon name="cube-outline" size={22} color={C.mu2} />
    </View>
  );

/**
 * The height comes from the caller and the width from the layout. "contain" shows the whole
 * picture, and the white paper fills what remains at the sides.
 */
export const WidePicture = ({ uri, height, label }: { uri: string; height: number; label: string }) => (
  <SmartImage
    uri={uri}
    label={label}
    fit="contain"
    style={[styles.paper, { height, borderRadius: T.radius.lg }]}
  />
);

/**
 * Only the icon and the colours follow `fits`. The words come from the caller, who must keep them
 * in agreement with it.
 */
export const FitCard = ({ fits, children }: { fits: boolean; children: ReactNode }) => (
  <Panel>
    <Row gap={10}>
      <Icon name={fits ? 'checkmark-circle' : 'alert-circle-outline'} color={fits ? C.grn : C.mu} />
      <Txt kind="bodySm" weight="600" grow color={fits ? C.grn : C.mu}>
        {children}
      </Txt>
    </Row>
  </Panel>
);

/** Looks like a search field, and opens the search. */
export const SearchLink = ({
  text,
  label = text,
  onPress,
}: {
  text: string;
  /**
   * Needed only when the spoken text should differ from the visible one; otherwise `text` serves
   * as both.
   */
  label?: string;
  onPress: () => void;
}) => (
  <Pressable role="button" aria-label={label} onPress={onPress} style={styles.search}>
    <Icon name="search" size={17} color={C.mu2} />
    <Txt color={C.mu2}>{text}</Txt>
  </Pressable>
);

/**
 * The -16 in `choices` has to match the side margin of the page, or the chips stop short of the
 * screen's edge or run past it. flexShrink: 0 keeps a price whole when a long title stands beside
 * it. `thumb` fixes 56 by 56 for the picture and for its placeholder, so rows line up either way.
 */
const styles = StyleSheet.create({
  choices: { marginHorizontal: -16 },
  price: { ...T.text.num, flexShrink: 0 },
  atEnd: { marginLeft: 'auto' },
  hint: { paddingHorizontal: 2, marginTop: 2 },
  thumb: { width: 56, height: 56, borderRadius: T.radius.sm },
  paper: { backgroundColor: '#fff' },
  noPicture: { alignItems: 'center', justifyContent: 'center', backgroundColor: C.bg3 },
  search: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
});
