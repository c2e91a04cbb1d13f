/*
 * Chooses the form of a message's menu and gives both forms the same handlers. Each choice goes
 * through `choose`, which gives a tap cue, leaves the work for after the sheet and then closes the
 * menu. The forms themselves only report what was pressed.
 */
import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { tap } from '@/ui/cues';
import { Column } from '@/ui/layout';
import { type ActionItem, afterSheet } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, T } from '@/ui/theme';

import { ContextMenu, type Menu } from './ContextMenu';
import { type Frame } from './menuLayout';
import { MenuRows } from './MenuRows';
import { ReactionChoice } from './ReactionChoice';

/**
 * `rect` is null when the bubble could not be located, and `bubble` is drawn only if it could.
 */
type MessageSheetProps = Menu & { rect: Frame | null; bubble: ReactNode; onClose: () => void };

/** The menu of a message: around its bubble, or as a sheet when nobody knows where that is. */
export function MessageSheet({ items, rect, ...menu }: MessageSheetProps) {
  const { title, reactions, mine, onClose } = menu;
  // Lets callers write entries as `condition && item`; the false ones are dropped here.
  const rows = items.filter((item): item is ActionItem => Boolean(item));
  // What a choice opens must not meet this window.
  const choose = (work: () => unknown) => {
    tap();
    afterSheet(work);
    onClose();
  };
  // A row without a handler still closes the menu.
  const onChoose = (row: ActionItem) => choose(() => row.onPress?.());
  const onReact = (emoji: string) => choose(() => menu.onReact(emoji));

  // A frame without width or height is no place to open a menu around, so it counts as unknown
  // too.
  if (rect && rect.w > 0 && rect.h > 0) {
    // `onReact` has to come after the spread, which carries the caller's own one. The other way
    // round a reaction would be sent without closing the menu.
    return <ContextMenu {...menu} rect={rect} rows={rows} onChoose={onChoose} onReact={onReact} />;
  }
  return (
    <AppSheet visible scroll hostless title={title} onClose={onClose}>
      <Column gap={12} style={styles.content}>
        {reactions?.length ? (
          <ReactionChoice reactions={reactions} mine={mine} onReact={onReact} style={styles.reactions} />
        ) : null}
        <View style={styles.rows}>
          <MenuRows roomy rows={rows} onChoose={onChoose} />
        </View>
        <Button look="plain" label="Отмена" onPress={onClose} />
      </Column>
    </AppSheet>
  );
}

/**
 * Clipping keeps the background of a pressed first or last row inside the rounded corners.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: 16 },
  reactions: { paddingHorizontal: 4 },
  rows: { borderRadius: T.radius.lg, overflow: 'hidden', backgroundColor: C.bg3 },
});
