/*
 * Draws the actions of a menu as bare rows, with no container, so that the card and the sheet can
 * each wrap them in their own. A press hands the whole row to `onChoose`; the row's own handler is
 * not called here.
 */
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { type ActionItem } from '@/ui/sheets';
import { C, ink } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { MENU } from './menuLayout';

type MenuRowsProps = {
  /**
   * Labels serve as React keys, so two rows of one menu must not share a label.
   */
  rows: ActionItem[];
  /** In a sheet, where there is room for second lines. */
  roomy?: boolean;
  /**
   * Left to run the row's `onPress` and to close the menu in the right order.
   */
  onChoose: (row: ActionItem) => void;
};

/**
 * Without `roomy` a row's `sub` is not shown, and no lines are drawn between rows. With it three
 * rows get two lines, as the first has none above it.
 */
export const MenuRows = ({ rows, roomy, onChoose }: MenuRowsProps) =>
  rows.map((row, place) => {
    const color = row.tone === 'danger' ? C.red : C.text;
    return (
      <Pressable
        key={row.label}
        role="button"
        aria-label={row.label}
        onPress={() => onChoose(row)}
        style={({ pressed }) => [
          styles.row,
          roomy && [styles.roomy, place > 0 && styles.divided],
          pressed && styles.pressed,
        ]}
      >
        {row.icon ? <Icon name={row.icon} size={20} color={color} /> : null}
        <Column grow gap={0}>
          <Txt kind="h2" weight="500" color={color} lines={1} maxFontSizeMultiplier={1.4}>
            {row.label}
          </Txt>
          {roomy && row.sub ? (
            <Txt kind="caption" color={C.mu2}>
              {row.sub}
            </Txt>
          ) : null}
        </Column>
      </Pressable>
    );
  });

/**
 * `roomy` stands after `row` in the style list, so its height wins over `MENU.row`.
 */
const styles = StyleSheet.create({
  row: { minHeight: MENU.row, flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 16 },
  roomy: { minHeight: 52 },
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
  pressed: { backgroundColor: ink(0.07) },
});
