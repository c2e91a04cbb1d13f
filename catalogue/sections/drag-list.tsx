/*
 * Shows a list of priced extras that can be dragged into a new order, with a line of text under it
 * that counts the reorders. The list reports a finished move as an array of keys; the page turns
 * those keys back into items and stores them, so the next render hands the rows down in the new
 * order.
 */
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { DragList } from '@/ui/controls/DragList';
import { Icon } from '@/ui/Icon';
import { C, T } from '@/ui/theme';

import { Show } from '../Show';

const EXTRAS = [
  { id: 'transfer', label: 'Трансфер из аэропорта', price: '3 500 ₽' },
  { id: 'bike', label: 'Аренда мотоцикла на все дни', price: '42 000 ₽' },
  { id: 'gear', label: 'Экипировка', price: '6 000 ₽' },
  { id: 'photo', label: 'Фотограф на маршруте', price: '4 900 ₽' },
];

export default function DragListSection() {
  const [items, setItems] = useState(EXTRAS);
  const [moves, setMoves] = useState(0);
  return (
    <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.lg }}>
      <Show name="DragList">
        <DragList
          items={items}
          keyOf={(item) => item.id}
          rowHeight={60}
          onReorder={(keys) => {
            // The keys come from `keyOf`, so they are item ids and the lookup must find a row for
            // each; the `!` rests on that. With 'photo' dragged to the top, the keys photo,
            // transfer, bike, gear put the photographer first.
            setItems(keys.map((key) => items.find(({ id }) => id === key)!));
            // Zero is falsy, so the hint stays on screen until the first reorder.
            setMoves((now) => now + 1);
          }}
          renderHandle={() => (
            <View style={{ padding: 14 }}>
              <Icon name="reorder-three" color={C.mu2} />
            </View>
          )}
          renderRow={({ label, price }, { handle }) => (
            <View
              style={{
                flex: 1,
                flexDirection: 'row',
                alignItems: 'center',
                borderRadius: T.radius.md,
                backgroundColor: C.bg2,
                borderWidth: 1,
                borderColor: C.brd,
              }}
            >
              {handle}
              <Text numberOfLines={1} style={[T.text.body, { color: C.text, flex: 1 }]}>
                {label}
              </Text>
              <Text style={[T.text.bodySm, { color: C.mu, paddingHorizontal: 14 }]}>{price}</Text>
            </View>
          )}
        />
      </Show>
      <Text testID="said" style={[T.text.bodySm, { color: C.mu }]}>
        {moves ? `Порядок изменён: ${moves}` : 'Возьмитесь за полоски и потяните'}
      </Text>
    </ScrollView>
  );
}
