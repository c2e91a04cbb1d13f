import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { type PageProps } from '@/events/context/context';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';

/** Narrower than this, long names break in the middle. */
const PLACE = 180;

type PlaceRowProps = PageProps & {
  place?: string | null;
  sub?: string | null;
  accent: string;
  /** Absent when nobody has to get there any more. */
  way?: { label: string; spoken: string };
};

/** Where the riders meet. With large letters, the button moves below the place. */
export function PlaceRow({ ctx: { event, openMaps }, place, sub, accent, way }: PlaceRowProps) {
  const { fontScale } = useWindowDimensions();
  if (!place) return null;
  return (
    <Panel flush style={styles.row}>
      <View style={[styles.place, { flexBasis: PLACE * fontScale }]}>
        <ListRow icon="location" color={accent} title={place} sub={sub} />
      </View>
      {way && (event.locationLat || event.address) ? (
        <View style={styles.way}>
          <Button small look="tinted" color={accent} {...way} onPress={openMaps} />
        </View>
      ) : null}
    </Panel>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  place: { flexGrow: 999, flexShrink: 1 },
  way: { flexGrow: 1, paddingHorizontal: 12, paddingVertical: 8 },
});
