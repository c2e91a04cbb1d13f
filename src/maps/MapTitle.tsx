/*
 * Lays a back button and a centred title plate over a full-screen map, below the phone's status
 * bar or notch. The button is placed absolutely, so the title is centred on the screen and not on
 * the space beside it. Children follow under the title.
 */
import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useGoBack } from '@/core/links/goBack';
import { IconButton } from '@/ui/controls/IconButton';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type MapTitleProps = { title: string; sub?: string | null; fallback?: string; children?: ReactNode };

/**
 * Sets the button's size, its round corners, the least height of the plate and the padding that
 * keeps the two apart.
 */
const BACK = 44;

/** The way back and the name of a screen that is all map. Between them, and around what stands below, the map takes the touch. */
export function MapTitle({ title, sub, fallback, children }: MapTitleProps) {
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack(fallback);
  return (
    <View style={[styles.head, { top: top + 8 }]}>
      <View style={styles.row}>
        <IconButton icon="chevron-back" label="Назад" size={BACK} onPress={goBack} style={styles.back} />
        <View style={styles.plate}>
          <Txt role="heading" kind="h2" lines={1} maxFontSizeMultiplier={1.3}>
            {title}
          </Txt>
          {sub ? (
            <Txt kind="note" color={C.mu} center maxFontSizeMultiplier={1.3}>
              {sub}
            </Txt>
          ) : null}
        </View>
      </View>
      {children}
    </View>
  );
}

/**
 * `box-none` lets touches through the containers while their children still take them. The row's
 * padding is 44 + 18 = 62 and the button ends at 12 + 44 = 56, so even the widest plate stays 6
 * clear of it.
 */
const styles = StyleSheet.create({
  head: { position: 'absolute', left: 0, right: 0, gap: 8, pointerEvents: 'box-none' },
  row: { alignItems: 'center', paddingHorizontal: BACK + 18, pointerEvents: 'box-none' },
  back: { position: 'absolute', top: 0, left: 12, borderRadius: BACK / 2 },
  plate: {
    minHeight: BACK,
    maxWidth: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: 3,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
});
