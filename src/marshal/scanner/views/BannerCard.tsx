import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { C, HUE, readable, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Banner, type BannerTone } from '../state';

const SHOWN_MS = 3500;

const LOOKS: Record<BannerTone, [color: string, icon: IconName]> = {
  green: [HUE.green, 'checkmark-circle'],
  gold: [C.gold, 'flag'],
  accent: [C.acc, 'checkmark-circle'],
  amber: [tone('#f59e0b', '#926418'), 'warning'],
  info: [tone('#60a5fa', '#2469da'), 'information-circle'],
  danger: ['#ef4444', 'alert-circle'],
};

/** What has become of the last press. Touches go through it. */
export function BannerCard({ banner, onGone }: { banner: Banner; onGone: () => void }) {
  const { bottom } = useSafeAreaInsets();
  const [color, icon] = LOOKS[banner.tone];
  const go = useEffectEvent(onGone);
  useEffect(() => {
    const timer = setTimeout(() => go(), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [banner]);
  return (
    <Row
      role="alert"
      aria-live="polite"
      gap={12}
      style={[styles.card, { bottom: bottom + 14, borderColor: color }]}
    >
      <Icon name={banner.icon ?? icon} size={28} color={readable(color)} />
      <Column grow gap={2}>
        <Txt kind="h1" weight="900" color={readable(color)}>
          {banner.title}
        </Txt>
        {banner.sub ? <Txt kind="bodySm">{banner.sub}</Txt> : null}
      </Column>
    </Row>
  );
}

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    left: 16,
    right: 16,
    padding: 14,
    borderRadius: T.radius.lg,
    borderWidth: 2,
    backgroundColor: C.bg2,
    pointerEvents: 'none',
  },
});
