import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import OstraMap from '@/maps/view/OstraMap';
import { type OstraMapProps } from '@/maps/view/types';
import { Row } from '@/ui/layout';
import { Header, type HeaderProps } from '@/ui/screen/Header';
import { SlideUpModal } from '@/ui/sheets/SlideUpModal';
import { C } from '@/ui/theme';

type MapWindowProps = HeaderProps & {
  visible: boolean;
  onClose: () => void;
  eventId: string;
  map: OstraMapProps;
  /** Stands in the map's place while its lines are fetched. */
  cover?: ReactNode;
  bar?: ReactNode;
};

/** A course on a map over the whole screen. */
export function MapWindow({ visible, onClose, eventId, map, cover, bar, ...header }: MapWindowProps) {
  const { top, bottom } = useSafeAreaInsets();
  return (
    <SlideUpModal visible={visible} onClose={onClose}>
      <View style={{ paddingTop: top }}>
        <Header {...header} onBack={onClose} />
      </View>
      {cover ?? (
        <OstraMap
          {...map}
          showUserLocation
          offlineKey={eventId}
          bottomInset={bar ? 0 : bottom}
          style={styles.map}
        />
      )}
      {bar ? <MapBar>{bar}</MapBar> : null}
    </SlideUpModal>
  );
}

/** Figures below a map, down to the screen's edge. */
export function MapBar({ children }: { children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return <Row style={[styles.bar, { paddingBottom: bottom + 12 }]}>{children}</Row>;
}

const styles = StyleSheet.create({
  map: { flex: 1 },
  bar: {
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: C.brd,
    backgroundColor: C.bg2,
  },
});
