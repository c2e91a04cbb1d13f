/*
 * Lets the touch controls be tried by hand, with their outcome told in one line of text. Buttons
 * and chat rows report through the same `say`, which replaces the line, and nothing is really
 * recorded, opened or deleted. The controls stand in a fixed upper part, while the swipeable chats
 * scroll in a list of their own below.
 */
import { memo, useState } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { HoldButton } from '@/ui/controls/HoldButton';
import { closeOpenRow, isAnyRowOpen, type SwipeAction, SwipeRow } from '@/ui/controls/SwipeRow';
import { TitleSegs } from '@/ui/controls/TitleSegs';
import { UndoPill } from '@/ui/controls/UndoPill';
import { Avatar } from '@/ui/media/Avatar';
import { C, T } from '@/ui/theme';

import { Show } from '../Show';

/**
 * Names repeat every 4 rows and texts every 3, so a pair comes back after 12: chats 1 and 13 look
 * alike. Only the id tells them apart, which is why messages quote it.
 */
const CHATS = Array.from({ length: 30 }, (_, n) => ({
  id: String(n + 1),
  name: ['Клуб «Грязь и камни»', 'Олег Волков', 'Заезд в Карелию', 'Механик Саша'][n % 4]!,
  text: ['Стартуем в семь от заправки', 'Привёз прокладку, забирай', 'Кто возьмёт прицеп?'][n % 3]!,
}));

/**
 * `memo` pays off because both props keep their identity: the chats are made once for the module,
 * and `say` is a state setter, which React never replaces. Wrapping `say` in an inline function
 * would redraw the rows at every message.
 */
const ChatRow = memo(function ChatRow({
  chat,
  say,
}: {
  chat: (typeof CHATS)[number];
  say: (text: string) => void;
}) {
  // The label does double duty, as the caption of the action and as the start of the message:
  // deleting chat 7 says «Удалить: 7», and the row stays.
  const act = (label: string, icon: SwipeAction['icon'], color: string): SwipeAction => ({
    label,
    icon,
    color,
    onPress: () => say(`${label}: ${chat.id}`),
  });
  // While any row is swiped open, a tap on a chat only closes that row; the chat counts as opened
  // on a tap when none is.
  return (
    <SwipeRow
      right={[act('Без звука', 'notifications-off', '#5b6472'), act('Удалить', 'trash', '#d8433a')]}
      left={[act('Прочитано', 'checkmark-done', '#2c7be5')]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`Чат ${chat.id}`}
        onPress={() => (isAnyRowOpen() ? closeOpenRow() : say(`Открыт чат ${chat.id}`))}
        style={styles.chat}
      >
        <Avatar name={chat.name} size={40} />
        <View>
          <Text style={[T.text.h2, { color: C.text }]}>{chat.name}</Text>
          <Text style={[T.text.bodySm, { color: C.mu }]}>{chat.text}</Text>
        </View>
      </Pressable>
    </SwipeRow>
  );
});

export default function Controls() {
  const [tab, setTab] = useState<'chats' | 'friends' | 'teams'>('chats');
  // Besides being shown, the text steers the badge of the first tab: it is 0 while the last
  // message begins with «Открыт чат» and 12 after any other, so the badge can be seen to go and
  // come back.
  const [said, say] = useState('Пока ничего');
  // Used as the key of UndoPill: each press raises it, so React drops the old pill and mounts a
  // new one that begins from its first state.
  const [undo, setUndo] = useState(0);
  return (
    <View style={{ flex: 1 }}>
      <View style={{ padding: T.space.lg, gap: T.space.lg }}>
        <Show name="TitleSegs" style={{ flexDirection: 'row' }}>
          <TitleSegs
            value={tab}
            onChange={setTab}
            items={[
              { key: 'chats', label: 'Чаты', badge: said.startsWith('Открыт чат') ? 0 : 12 },
              { key: 'friends', label: 'Друзья', badge: 3 },
              { key: 'teams', label: 'Команды', badge: 0 },
            ]}
          />
        </Show>
        <Show name="UndoPill" style={{ flexDirection: 'row', alignItems: 'center' }}>
          <Text testID="said" style={[T.text.bodySm, { color: C.mu, flex: 1 }]}>
            {said}
          </Text>
          <UndoPill key={undo} onPress={() => setUndo(undo + 1)} />
        </Show>
        <Show name="HoldButton">
          <View style={{ flexDirection: 'row', gap: T.space.sm, alignItems: 'center' }}>
            <HoldButton
              icon="play"
              label="Начать запись"
              idleSub="Удерживайте"
              holdSub="Отпустите для отмены"
              onComplete={() => say('Запись начата')}
              onShortTap={() => say('Только коснулись')}
              style={{ flex: 1 }}
            />
            <HoldButton
              compact
              icon="lock-open"
              color="#f0a020"
              accessibilityLabel="Открыть шлагбаум"
              onComplete={() => say('Шлагбаум открыт')}
            />
            <HoldButton compact busy icon="lock-open" accessibilityLabel="Открывается" />
          </View>
          <HoldButton
            icon="warning"
            label="SOS"
            idleSub="удерживайте"
            holdSub="отпустите для отмены"
            color={C.red}
            duration={600}
            tint
            onComplete={() => say('Сигнал отправлен')}
          />
          <HoldButton icon="trash" label="Держите, чтобы распустить" color={C.red} disabled />
        </Show>
        <Text style={[T.text.caption, { color: C.mu2, marginBottom: -T.space.sm }]}>SwipeRow</Text>
      </View>
      <FlatList
        data={CHATS}
        keyExtractor={(chat) => chat.id}
        renderItem={({ item }) => <ChatRow chat={item} say={say} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  chat: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.space.md,
    paddingVertical: 10,
    paddingHorizontal: T.space.lg,
    backgroundColor: C.bg,
  },
});
