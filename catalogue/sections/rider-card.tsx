/*
 * Shows the rider card's backdrop and shimmer behind a member code, then a titled card with one
 * row and an action chip. The size comes from layout: the outer View reports it to useCardSize,
 * and the result is spread into the backdrop as props.
 */
import { ScrollView, View } from 'react-native';

import { ActionChip } from '@/profile/card/ActionChip';
import { Card, Row } from '@/profile/card/Card';
import { useCardSize } from '@/profile/card/cardSize';
import { RIDER_CARD_RADIUS, RiderCardBackdrop } from '@/profile/card/RiderCardBackdrop';
import { RiderCardShimmer } from '@/profile/card/RiderCardShimmer';
import { memberCode } from '@/profile/ostraId';
import { showToast } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Show } from '../Show';

export default function RiderCard() {
  // The callback belongs on the View that encloses the backdrop, because that box is the one to
  // measure. Its hidden overflow also cuts both layers to the rounded corners.
  const [size, onLayout] = useCardSize();
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.xl }}>
      <Show name="RiderCardBackdrop, RiderCardShimmer">
        <View
          onLayout={onLayout}
          style={{ height: 180, padding: 16, borderRadius: RIDER_CARD_RADIUS, overflow: 'hidden' }}
        >
          <RiderCardBackdrop {...size} />
          <RiderCardShimmer delay={900} />
          <Txt kind="title">{memberCode('os10137')}</Txt>
        </View>
      </Show>
      <Show name="Card, Row, ActionChip">
        <Card title="Раздел" glow={C.pur} right={<ActionChip label="Все" onPress={() => showToast('Все')} />}>
          <Row last icon="ribbon-outline" label="Значки" sub="За этот сезон" badge="12" />
        </Card>
      </Show>
    </ScrollView>
  );
}
