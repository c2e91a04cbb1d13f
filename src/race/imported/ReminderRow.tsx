import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useStore } from '@/core/state/store';
import { openEventLink } from '@/events/page/openEventLink';
import { type EventRecord } from '@/events/records/event';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Generation } from '../rules/days';
import { newBell } from './bell';

const LINK_WORDS = {
  1: { register: 'РЕГИСТРАЦИЯ', where: 'у организатора', read: 'ОТКРЫТЬ АНОНС' },
  2: { register: 'Регистрация', where: '', read: 'Открыть анонс' },
};

/** All that a rider can do about an announced race: be reminded of it, and go to its organiser's page. */
export function ReminderRow({ event, generation }: { event: EventRecord; generation: Generation }) {
  const watching = Boolean(event.viewer?.watching);
  const [bell] = useState(() => newBell(event.id, watching));
  useEffect(() => bell.follow(watching), [bell, watching]);
  const on = useStore(bell.shown);
  const ink = on ? C.bg : C.text;
  const link = event.externalRegUrl || event.externalSourceUrl;
  const words = LINK_WORDS[generation];

  return (
    <Row style={styles.row}>
      <Pressable
        role="button"
        aria-label={on ? 'Напоминание включено' : 'Напомнить о гонке'}
        aria-selected={on}
        onPress={bell.toggle}
        style={({ pressed }) => [styles.button, styles.bell, on && styles.on, pressed && styles.pressed]}
      >
        <Icon name={on ? 'notifications' : 'notifications-outline'} size={17} color={ink} />
        <Txt kind="bodySm" weight="700" color={ink}>
          {on ? 'Напомню' : 'Напомнить'}
        </Txt>
      </Pressable>
      {link ? (
        <Pressable
          role="link"
          onPress={() => openEventLink(link)}
          style={({ pressed }) => [styles.button, styles.link, pressed && styles.pressed]}
        >
          <Column gap={0} style={styles.words}>
            <Txt kind="h2" color={C.onAcc} center>
              {event.externalRegUrl ? words.register : words.read}
            </Txt>
            {event.externalRegUrl && words.where ? (
              <Txt kind="micro" color={C.onAcc} center>
                {words.where}
              </Txt>
            ) : null}
          </Column>
          <Icon name="open-outline" size={16} color={C.onAcc} />
        </Pressable>
      ) : null}
    </Row>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'stretch' },
  button: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: T.radius.md,
  },
  bell: { flex: 1, minWidth: 124, borderWidth: 1, borderColor: C.brd2, backgroundColor: C.bg3 },
  on: { borderColor: C.text, backgroundColor: C.text },
  link: { flex: 2, paddingHorizontal: 8, backgroundColor: C.acc },
  words: { flexShrink: 1 },
  pressed: { opacity: 0.75 },
});
