import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';

import { Icon } from './Icon';
import { C, tone } from './theme';

type LoadFailedProps = {
  /** null for no title. */
  title?: string | null;
  sub?: string | null;
  onRetry: () => void;
  busy?: boolean;
};

/** What a screen shows when its first load has failed. */
export function LoadFailed({
  title = 'Не удалось загрузить',
  sub = 'Проверьте интернет-соединение',
  onRetry,
  busy = false,
}: LoadFailedProps) {
  return (
    <View style={styles.column}>
      <Icon name="cloud-offline-outline" size={42} color={tone('#6b7280', '#686f7d')} />
      {title ? <Text style={styles.title}>{title}</Text> : null}
      {sub ? <Text style={styles.sub}>{sub}</Text> : null}
      <Pressable
        onPress={onRetry}
        disabled={busy}
        accessibilityRole="button"
        accessibilityLabel="Повторить загрузку"
        aria-busy={busy}
        style={({ pressed }) => [styles.retry, pressed && styles.pressed, busy && styles.busy]}
      >
        <Icon name="refresh" size={16} color={C.onAcc} />
        <Text style={styles.retryText}>{busy ? 'Загружаем…' : 'Повторить'}</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', paddingTop: 60, paddingHorizontal: 32, gap: 8 },
  title: { fontSize: 16, fontWeight: '700', color: C.text, textAlign: 'center' },
  sub: { fontSize: 13, color: C.mu, textAlign: 'center' },
  retry: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginTop: 14,
    paddingHorizontal: 18,
    paddingVertical: 10,
    borderRadius: 12,
    backgroundColor: C.acc,
  },
  pressed: { opacity: 0.8 },
  busy: { opacity: 0.6 },
  retryText: { fontSize: 14, fontWeight: '700', color: C.onAcc },
});
