import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { ZoomPic } from '@/media/ZoomPic';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { partRoute, useShopData } from '../catalogue';
import { Hint, Price } from '../offers/rows';
import { type CatalogUnit, type SchemePoint, type UnitPage, type UnitPosition } from '../records';
import { ShopScreen } from '../ShopScreen';
import { partName, partNumber, rub, statusColor } from '../vocabulary';
import { availabilityLine, frameOf } from './diagram';

export function ShopUnit() {
  const { model = '', code = '' } = useLocalSearchParams<{ model?: string; code?: string }>();
  const page = useShopData<UnitPage>(apiPath`/models/${model}/units/${code}`);
  const [highlighted, highlight] = useState<string | null>(null);
  const unit = page.data?.unit;
  const open = (partNo: string) => router.navigate(partRoute(partNo, model));
  const tap = (partNo: string) =>
    unit?.scheme_url && partNo !== highlighted ? highlight(partNo) : open(partNo);
  return (
    <ShopScreen
      title={unit?.name_ru || unit?.name_en || 'Узел'}
      sub={[unit?.brand_title, unit?.model_name, unit?.year].filter(Boolean).join(' ')}
      query={page}
    >
      {({ points, items }) => (
        <>
          {unit?.scheme_url ? (
            <Diagram unit={unit} framed={(points ?? []).filter(({ part_no }) => part_no === highlighted)} />
          ) : null}
          {items?.map((item, i) => (
            <Position
              key={i}
              item={item}
              highlighted={item.part_no === highlighted}
              onPress={() => tap(item.part_no)}
              onLongPress={() => open(item.part_no)}
            />
          ))}
        </>
      )}
    </ShopScreen>
  );
}

function Diagram({ unit: { scheme_url, w, h }, framed }: { unit: CatalogUnit; framed: SchemePoint[] }) {
  const width = useWindowDimensions().width - 32;
  const height = w && h ? Math.round((width * h) / w) : width;
  return (
    <>
      <View accessible role="img" aria-label="Схема узла, увеличивается двумя пальцами" style={styles.paper}>
        <ZoomPic width={width} height={height} mostScale={4} inPage>
          <SmartImage uri={scheme_url} fit="contain" style={{ width, height }} />
          {framed.map((point, i) => (
            <View key={i} testID="frame" style={[styles.frame, frameOf(point, width, height)]} />
          ))}
        </ZoomPic>
      </View>
      <Hint>Тап по строке подсветит деталь на схеме. Схему можно увеличить двумя пальцами.</Hint>
    </>
  );
}

type PositionProps = {
  item: UnitPosition;
  highlighted: boolean;
  onPress: () => void;
  onLongPress: () => void;
};

function Position({ item, highlighted, ...presses }: PositionProps) {
  const offer = item.offers?.[0];
  const pos = item.pos ?? '';
  return (
    <Pressable
      role="button"
      aria-label={`Позиция ${pos}: ${partName(item)}`}
      accessibilityHint="Повторный тап — карточка детали"
      aria-selected={highlighted}
      {...presses}
      style={[styles.position, highlighted && { borderColor: C.acc }]}
    >
      <Txt kind="h2" color={highlighted ? C.accTxt : C.mu} style={styles.pos}>
        {pos}
      </Txt>
      <Column grow gap={2}>
        <Txt kind="h2" lines={3}>
          {partName(item)}
        </Txt>
        <Txt kind="note">{dotted(partNumber(item), (item.qty ?? 0) > 1 && `${item.qty} шт.`)}</Txt>
        <Txt kind="caption" color={statusColor(offer?.status)}>
          {availabilityLine(item)}
        </Txt>
      </Column>
      <Price>{rub(offer?.price)}</Price>
      {highlighted ? <Icon name="chevron-forward" size={16} color={C.accTxt} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  paper: { borderRadius: T.radius.md, overflow: 'hidden', backgroundColor: '#fff' },
  frame: { position: 'absolute', borderWidth: 2.5, borderRadius: 6, borderColor: C.acc },
  position: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 12,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  pos: { ...T.text.num, width: 28, flexShrink: 0 },
});
