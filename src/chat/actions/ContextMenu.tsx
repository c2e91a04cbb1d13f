/*
 * Draws the menu of a message as a window over the screen: a veil that closes it when tapped, and
 * above it a stack of the reactions, a copy of the bubble and a card of actions. The place of the
 * stack is worked out by `menuLayout` from the bubble's frame and from what is going to be shown,
 * not measured after drawing. Choices are only reported upwards; closing the window after one is
 * the caller's work.
 */
import { type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { canBlur } from '@/platform/screen/blur';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { type ActionItem, type ActionsOptions } from '@/ui/sheets';
import { useSheetOnScreen } from '@/ui/sheets/afterSheet';
import { ModalWindow } from '@/ui/sheets/ModalWindow';
import { C, M, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { READ_ON_SURFACE } from '../messages/MetaLine';
import { type Frame, MENU, menuLayout } from './menuLayout';
import { MenuRows } from './MenuRows';
import { ReactionChoice } from './ReactionChoice';

/**
 * The line above the actions; `read` changes only the colour of its icon.
 */
export type MenuStatus = { icon: IconName; read: boolean; text: string };

/** What the menu of a message offers, in either of its forms. */
export type Menu = {
  /**
   * Read out as the label of the window, or shown as the title of the sheet.
   */
  title: string;
  /**
   * Puts the stack against the right side instead of the left; the sheet form has no use for it.
   */
  own: boolean;
  status?: MenuStatus;
  /**
   * May hold empty entries, which `MessageSheet` drops before the rows are counted or drawn.
   */
  items: ActionsOptions['items'];
  /**
   * Without any, the row of reactions is left out altogether.
   */
  reactions?: string[];
  /** The rider's reaction so far. */
  mine?: string;
  /**
   * Called with the current reaction as well, when the rider taps it to take it off.
   */
  onReact: (emoji: string) => void;
};

type ContextMenuProps = Omit<Menu, 'items'> & {
  /**
   * Their number goes into the layout, so it has to be the number of rows really drawn.
   */
  rows: ActionItem[];
  /**
   * The bubble's measured frame. Its width is used here for the copy, and the whole of it by the
   * layout.
   */
  rect: Frame;
  bubble: ReactNode;
  onChoose: (row: ActionItem) => void;
  onClose: () => void;
};

/** The message, lifted over the veiled screen, between its reactions and its actions. */
export function ContextMenu({ rect, own, status, rows, reactions = [], bubble, ...menu }: ContextMenuProps) {
  useSheetOnScreen();
  const { width, height } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // The flags passed here must agree with the conditions in the markup below. If a status or a
  // reaction row were drawn without being announced, the stack would be taller than the layout
  // reckoned with.
  const { top, bubbleHeight, menuWidth, edge } = menuLayout(
    { rect, own, rows: rows.length, hasReactions: reactions.length > 0, hasStatus: Boolean(status) },
    { width, height, ...insets },
  );
  // The room left beside the edge the stack is pinned to, less 8 on the far side: a 390 wide
  // window with an edge of 12 leaves 370. The `??` lets a left edge of 0 count as an edge.
  const widest = width - (edge.left ?? edge.right) - 8;
  return (
    <ModalWindow label={menu.title} onClose={menu.onClose}>
      <Animated.View entering={FadeIn.duration(M.dur.fast)} style={styles.fill}>
        <Pressable
          role="button"
          aria-label="Закрыть меню"
          onPress={menu.onClose}
          style={[styles.fill, VEIL]}
        />
        <View style={[styles.stack, edge, { top, alignItems: own ? 'flex-end' : 'flex-start' }]}>
          {reactions.length ? (
            <ReactionChoice
              reactions={reactions}
              mine={menu.mine}
              onReact={menu.onReact}
              style={[styles.plate, styles.pill, { maxWidth: widest }]}
            />
          ) : null}
          <View aria-hidden style={[styles.copy, { width: rect.w + SLACK, height: bubbleHeight }]}>
            {bubble}
          </View>
          <View style={[styles.plate, styles.card, { width: Math.min(menuWidth, widest) }]}>
            {status ? (
              <Row style={styles.status}>
                <Icon name={status.icon} size={16} color={status.read ? READ_ON_SURFACE : C.mu} />
                <Txt kind="bodySm" color={C.mu} lines={1} maxFontSizeMultiplier={1.4}>
                  {status.text}
                </Txt>
              </Row>
            ) : null}
            <MenuRows rows={rows} onChoose={menu.onChoose} />
          </View>
        </View>
      </Animated.View>
    </ModalWindow>
  );
}

/** A measured width is rounded, and a hair less would break the copy's last line anew. */
const SLACK = 0.5;

/** Where nothing blurs, the veil alone has to hide the rows behind the menu. */
const VEIL = {
  backgroundColor: `rgba(${tone('8,9,12', '255,255,255')},${canBlur ? 0.55 : 0.88})`,
  ...(canBlur && { backdropFilter: `blur(14px) brightness(${tone(0.7, 0.8)})` }),
} as ViewStyle;

/**
 * Heights come from `MENU`, which the layout module exports, so change them there. The stack is
 * 'box-none' and the copy 'none', so a tap between the plates or on the copied bubble reaches the
 * veil and closes the menu. The card's padding gives up 1 for the border of `plate`: with a
 * padding of 16, 7 and 1 make 8 above and 8 below. The copy is clipped, as its bubble may be
 * taller than the height it was given.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  stack: { position: 'absolute', gap: MENU.gap, pointerEvents: 'box-none' },
  plate: { borderWidth: 1, borderColor: C.brd2, backgroundColor: tone(C.bg3, C.bg2), ...T.shadow.card },
  pill: { height: MENU.pill, paddingHorizontal: 4, borderRadius: MENU.pill / 2 },
  copy: { overflow: 'hidden', pointerEvents: 'none' },
  card: { paddingVertical: MENU.padding / 2 - 1, borderRadius: T.radius.lg },
  status: { height: MENU.status, paddingHorizontal: 16, borderBottomWidth: 1, borderBottomColor: C.brd },
});
