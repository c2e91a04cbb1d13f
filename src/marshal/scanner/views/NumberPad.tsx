import { type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { fixCp } from '../passes';
import { addToGroup, fixStart, removeFromGroup } from '../starts';
import { erase, isTaken, kindOf, type Scanner, typeDigit } from '../state';
import { fixButtonText } from '../texts';
import { BigButton } from './BigButton';
import { useRoom } from './room';

const ROWS = ['123', '456', '789'];

type KeyProps = { label: string; height: number; onPress: () => void; children: ReactNode };

const Key = ({ label, height, onPress, children }: KeyProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.key, { height }, pressed && styles.pressed]}
  >
    {children}
  </Pressable>
);

/** A number is typed, and its time taken. The keys work on while a mark is being sent. */
export function NumberPad({ scanner }: { scanner: Scanner }) {
  const state = useStore(scanner.state);
  const { checkpoint, typed, group, lines } = state;
  const busy = isTaken(state);
  const kind = kindOf(checkpoint);
  const hasRiders = Boolean(typed || group.length);
  const { keyHeight: height, isLow } = useRoom(lines !== null);
  const digitKey = (digit: string) => (
    <Key key={digit} label={digit} height={height} onPress={() => typeDigit(scanner, digit)}>
      <Txt kind="display" weight="700" allowFontScaling={false}>
        {digit}
      </Txt>
    </Key>
  );
  return (
    <Column gap={6}>
      <Row style={styles.display}>
        {group.length ? (
          <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.group}>
            <Txt kind="caption" color={C.mu}>
              Ожидают старта
            </Txt>
            {group.map(({ num, regId }) => (
              <Button
                key={regId}
                small
                iconLast
                look="tinted"
                icon="close"
                color={HUE.green}
                label={`#${num}`}
                spoken={`Убрать #${num}`}
                onPress={() => removeFromGroup(scanner, regId)}
              />
            ))}
          </ScrollView>
        ) : (
          <Txt kind="caption" color={C.mu2} grow>
            Стартовый номер
          </Txt>
        )}
        <Txt
          aria-live="polite"
          color={typed ? C.text : C.mu3}
          allowFontScaling={false}
          style={[styles.number, isLow && styles.low]}
        >
          {typed || '—'}
        </Txt>
      </Row>
      {ROWS.map((digits) => (
        <Row key={digits} gap={6}>
          {[...digits].map(digitKey)}
        </Row>
      ))}
      <Row gap={6}>
        <Key label="Стереть" height={height} onPress={() => erase(scanner)}>
          <Icon name="backspace-outline" size={28} color={C.mu} />
        </Key>
        {digitKey('0')}
        {kind === 'start' && hasRiders ? (
          <Key label="Добавить в группу старта" height={height} onPress={() => void addToGroup(scanner)}>
            <Icon name="add" size={30} color={HUE.green} />
          </Key>
        ) : (
          <View style={[styles.key, styles.noKey]} />
        )}
      </Row>
      <BigButton
        kind={kind}
        label={fixButtonText(state)}
        busy={busy}
        disabled={busy || !hasRiders}
        onPress={(heldMs) => (kind === 'start' ? fixStart : fixCp)(scanner, heldMs)}
      />
    </Column>
  );
}

const styles = StyleSheet.create({
  display: { paddingHorizontal: 14, borderRadius: T.radius.md, backgroundColor: C.bg3 },
  group: { alignItems: 'center', gap: 6 },
  number: { ...T.text.num, fontSize: 40, lineHeight: 52, fontWeight: '900', letterSpacing: 2 },
  low: { fontSize: 34, lineHeight: 42 },
  key: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  noKey: { opacity: 0 },
  pressed: { backgroundColor: C.bg4 },
});
