import { StyleSheet, View } from 'react-native';

import { CardGlow } from '@/profile/card/CardGlow';
import { useCardSize } from '@/profile/card/cardSize';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { PressScale } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Pill } from '@/ui/Pill';
import { C, HUE, ink } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Access, type CreateKind } from './kinds';

const BADGES = {
  open: { icon: 'flash', color: HUE.green, label: 'БЕЗ ВЕРИФИКАЦИИ' },
  granted: { icon: 'shield-checkmark', color: HUE.green, label: 'ВЕРИФИКАЦИЯ ПРОЙДЕНА' },
  locked: { icon: 'lock-closed', color: C.gold, label: 'НУЖНА ВЕРИФИКАЦИЯ' },
} as const;

const StatusBadge = ({ state }: { state: Access }) => (
  <Pill small outlined {...BADGES[state]} style={styles.badge} />
);

const roleWord = (role?: string) =>
  role === 'ORGANIZER' ? 'организатора' : role === 'GUIDE' ? 'гида' : 'тренера';

type TypeCardProps = { t: CreateKind; state: Access; delay: number; onPress: () => void };

export function TypeCard({ t, state, delay, onPress }: TypeCardProps) {
  const [size, onLayout] = useCardSize();
  const isLocked = state === 'locked';
  const textColor = isLocked ? C.mu : C.text;
  return (
    <FadeInUp delay={delay}>
      <PressScale role="button" aria-label={`${t.title}. ${t.sub}`} scale={0.97} onPress={onPress}>
        <Column gap={10} onLayout={onLayout} style={[styles.card, isLocked && styles.locked]}>
          {isLocked ? null : <CardGlow {...size} color={t.color} />}
          <Row gap={12}>
            <View style={[styles.tile, { backgroundColor: `${t.color}22` }, isLocked && styles.faint]}>
              <Icon name={t.icon} size={24} color={t.color} />
            </View>
            <Column grow gap={2}>
              <Txt kind="title" color={textColor}>
                {t.title}
              </Txt>
              <Txt kind="caption" color={C.mu} lines={2}>
                {t.sub}
              </Txt>
            </Column>
          </Row>
          <StatusBadge state={state} />
          <Row wrap gap={0}>
            {t.feats.map(([icon, text]) => (
              <Row key={text} gap={5} style={styles.feature}>
                <View style={isLocked && styles.faint}>
                  <Icon name={icon} size={14} color={t.color} />
                </View>
                <Txt kind="caption" color={textColor} lines={2}>
                  {text}
                </Txt>
              </Row>
            ))}
          </Row>
          {isLocked ? (
            <Txt kind="caption">
              Доступно после верификации — {roleWord(t.role)}. Нажмите, чтобы подать заявку.
            </Txt>
          ) : null}
        </Column>
      </PressScale>
    </FadeInUp>
  );
}

const styles = StyleSheet.create({
  card: {
    padding: 14,
    borderWidth: 1,
    borderColor: C.brd,
    borderRadius: 16,
    backgroundColor: C.bg2,
    overflow: 'hidden',
  },
  locked: { opacity: 0.72, backgroundColor: ink(0.03) },
  faint: { opacity: 0.55 },
  tile: { width: 46, height: 46, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  badge: { alignSelf: 'flex-start' },
  feature: { width: '50%', paddingVertical: 3 },
});
