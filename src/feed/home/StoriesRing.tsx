import { type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { initialOf } from '@/ui/media/Avatar';
import { SmartImage } from '@/ui/media/SmartImage';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type StoryGroup } from '../records';
import { useAllSeen } from '../seenStories';

type StoriesRingProps = {
  groups?: readonly StoryGroup[] | null;
  onAdd: () => void;
  onOpen: (userId: string) => void;
};

export const StoriesRing = ({ groups, onAdd, onOpen }: StoriesRingProps) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
    <Cell name="Создать" label="Создать пост или историю" onPress={onAdd}>
      <View style={styles.create}>
        <Icon name="add" size={28} color={C.accTxt} />
      </View>
    </Cell>
    {groups?.map((group) => {
      const name = group.isMe ? 'Вы' : group.name || 'Райдер';
      return (
        <Cell key={group.userId} name={name} label={`Истории: ${name}`} onPress={() => onOpen(group.userId)}>
          <Ring group={group} />
        </Cell>
      );
    })}
  </ScrollView>
);

type CellProps = { name: string; label: string; onPress: () => void; children: ReactNode };

const Cell = ({ name, label, onPress, children }: CellProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={() => onPress()}
    style={({ pressed }) => [styles.cell, pressed && styles.pressed]}
  >
    {children}
    <Txt kind="caption" color={C.mu} lines={1} maxFontSizeMultiplier={1.2} style={styles.name}>
      {name}
    </Txt>
  </Pressable>
);

function Ring({ group }: { group: StoryGroup }) {
  const { stories, name } = group;
  const picture = stories?.[0]?.thumbUrl || stories?.[0]?.mediaUrl;
  return (
    <View style={[styles.ring, { borderColor: useAllSeen(group) ? C.mu3 : C.acc }]}>
      <View style={styles.picture}>
        {picture ? (
          <SmartImage uri={picture} style={StyleSheet.absoluteFill} />
        ) : (
          <Txt kind="title" color={C.accTxt} allowFontScaling={false}>
            {initialOf(name)}
          </Txt>
        )}
      </View>
    </View>
  );
}

const square = (size: number, borderRadius: number) =>
  ({ width: size, height: size, borderRadius, alignItems: 'center', justifyContent: 'center' }) as const;

const styles = StyleSheet.create({
  row: { gap: 10, paddingHorizontal: 14, paddingBottom: 6 },
  cell: { width: 68, alignItems: 'center', gap: 5 },
  pressed: { opacity: 0.7 },
  name: { maxWidth: 66, fontSize: 11 },
  create: { ...square(60, 19), margin: 2, borderWidth: 1.5, borderStyle: 'dashed', borderColor: C.acc },
  ring: { ...square(64, 20), borderWidth: 2.5 },
  picture: { ...square(54, 15), overflow: 'hidden', backgroundColor: C.acc + '24' },
});
