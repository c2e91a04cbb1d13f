import { StyleSheet, View } from 'react-native';

import { type Id, listOf, type Sent } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { openPassport } from '@/people/openPassport';
import { Button } from '@/ui/controls/Button';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { openConfirm } from '@/ui/sheets';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Complaints } from './records';
import { whenText } from './wording';

export const Author = ({ author, authorId }: Sent<{ author: string; authorId: Id }>) => (
  <MaybeButton
    aria-label={authorId ? 'Открыть паспорт автора' : undefined}
    hitSlop={8}
    onPress={authorId != null && (() => openPassport(authorId))}
    style={styles.author}
  >
    <Txt kind="h1" lines={1}>
      {author || '(автор удалён)'}
    </Txt>
  </MaybeButton>
);

export const Thumb = ({ uri, isVideo }: { uri?: string | null; isVideo: boolean }) => (
  <View style={styles.thumb}>
    {uri ? (
      <SmartImage uri={uri} style={StyleSheet.absoluteFill} />
    ) : (
      <Icon name="videocam-outline" size={26} color={C.mu} />
    )}
    {uri && isVideo ? (
      <View style={styles.play}>
        <Icon name="play" size={12} color="#fff" />
      </View>
    ) : null}
  </View>
);

/** `bare`: without the flag, and the reasons without their quotes. */
export function ComplaintsBox({ group, bare }: { group: Complaints; bare?: boolean }) {
  const count = group.reportsCount ?? 0;
  return (
    <Column style={styles.box}>
      <Row gap={6}>
        {bare ? null : <Icon name="flag" size={14} color={C.red} />}
        <Txt kind="bodySm" weight="800" color={C.red}>
          {`${count} ${plural(count, 'жалоба', 'жалобы', 'жалоб')}`}
        </Txt>
      </Row>
      {listOf(group.reports).map(({ id, reason, reporter, createdAt }) => (
        <View key={id}>
          <Txt kind="bodySm">{!reason ? 'без причины' : bare ? reason : `«${reason}»`}</Txt>
          <Txt kind="note" color={C.mu} lines={2}>
            {dotted(reporter || 'аноним', whenText(createdAt))}
          </Txt>
        </View>
      ))}
    </Column>
  );
}

// A verdict has the same colour in every queue.

type VerdictProps = { onPress: () => Promise<void> };

export const HideButton = ({ onPress }: VerdictProps) => (
  <Button color={C.gold} label="Скрыть" onPress={onPress} />
);

export const RestoreButton = ({ onPress }: VerdictProps) => (
  <Button color={HUE.green} label="Вернуть" onPress={onPress} />
);

export const DeleteButton = ({ title, body, onPress }: VerdictProps & { title: string; body: string }) => (
  <Button
    color={C.red}
    label="Удалить"
    onPress={() => openConfirm({ title, body, confirmLabel: 'Удалить', tone: 'danger', onConfirm: onPress })}
  />
);

export const KeepButton = ({ label, onPress }: VerdictProps & { label: string }) => (
  <Button look="plain" label={label} onPress={onPress} style={styles.keep} />
);

const styles = StyleSheet.create({
  author: { flexShrink: 1 },
  thumb: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: C.brd,
    borderRadius: T.radius.sm,
    backgroundColor: C.bg3,
  },
  play: { padding: 6, borderRadius: 12, backgroundColor: 'rgba(0,0,0,0.58)' },
  box: { padding: 10, borderRadius: T.radius.md, backgroundColor: C.bg3 },
  keep: { marginLeft: 'auto', borderColor: C.brd2, backgroundColor: 'transparent' },
});
