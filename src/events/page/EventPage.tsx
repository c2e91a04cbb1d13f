import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Grad } from '@/ui/backdrop/Grad';
import { useKeyboardInset } from '@/ui/keyboard';
import { Screen, ScreenScroll } from '@/ui/screen';
import { tone } from '@/ui/theme';

import { type PageProps } from '../context/context';
import { ForecastSheet } from '../weather/ForecastSheet';
import { EventHeader, type EventHeaderProps } from './EventHeader';

type EventPageProps = PageProps & {
  header: Omit<EventHeaderProps, 'canEdit'>;
  /** The colour at the top, as "255,106,43". */
  glow: string;
  /** Between the header and what scrolls. */
  top?: ReactNode;
  /** Below what scrolls. It minds the system's bar itself. */
  footer?: ReactNode;
  onScroll?: () => void;
  children: ReactNode;
};

/** What the page of every event stands in: its header, the pull to refresh, the forecast of a day. */
export function EventPage({ ctx, header, glow, top, footer, onScroll, children }: EventPageProps) {
  const { top: paddingTop, left: paddingLeft, right: paddingRight } = useSafeAreaInsets();
  // Android brings a field in the middle of the page above the keyboard only when what scrolls gets shorter.
  const keyboard = useKeyboardInset();
  return (
    <Screen bare>
      <Grad rgb={glow} alpha={tone(0.16, 0.1)} style={styles.glow} />
      <View style={{ flex: 1, paddingTop, paddingLeft, paddingRight, paddingBottom: keyboard }}>
        <EventHeader {...header} canEdit={ctx.canEdit} />
        {top}
        <ScreenScroll
          onRefresh={ctx.loadData}
          onScroll={onScroll}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={keyboard > 0 && styles.aboveKeyboard}
        >
          {children}
        </ScreenScroll>
        {footer}
      </View>
      <ForecastSheet day={ctx.forecastDay} onClose={() => ctx.setForecastDay(null)} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  glow: { position: 'absolute', top: 0, left: 0, right: 0, height: 260 },
  aboveKeyboard: { paddingBottom: 16 },
});
