import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/ui/Icon';
import { ink } from '@/ui/theme';

import { serviceOf } from './links';

function Sign({ kind, size }: { kind?: string | null; size: number }) {
  switch (kind) {
    case 'YOUTUBE':
      return <Icon name="play" size={0.6 * size} color="#fff" style={{ marginLeft: 0.06 * size }} />;
    case 'VK':
      return <Icon name="logo-vk" size={0.68 * size} color="#fff" />;
    case 'RUTUBE': {
      const dot = { width: 0.2 * size, height: 0.2 * size, top: 0.16 * size, right: 0.16 * size };
      return (
        <>
          <Text
            allowFontScaling={false}
            style={[styles.letter, { fontSize: 0.62 * size, lineHeight: 0.8 * size }]}
          >
            R
          </Text>
          <View style={[styles.dot, dot]} />
        </>
      );
    }
    default:
      return <Icon name="play" size={0.55 * size} color="#fff" />;
  }
}

/** The sign of a video service. */
export const ExternalMark = ({ kind, size = 20 }: { kind?: string | null; size?: number }) => (
  <View
    aria-hidden
    style={[
      styles.plate,
      {
        width: kind === 'YOUTUBE' ? 1.4 * size : size,
        height: size,
        borderRadius: Math.round(size * 0.28),
        backgroundColor: serviceOf(kind)?.color ?? ink(0.18),
      },
    ]}
  >
    <Sign kind={kind} size={size} />
  </View>
);

const styles = StyleSheet.create({
  plate: { alignItems: 'center', justifyContent: 'center' },
  letter: { color: '#fff', fontWeight: '900' },
  dot: { position: 'absolute', borderRadius: 99, backgroundColor: '#ed143b' },
});
