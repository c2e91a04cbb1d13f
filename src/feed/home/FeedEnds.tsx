import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { LoadFailed } from '@/ui/LoadFailed';
import { LuxEmpty } from '@/ui/lux';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { NextPostSkeleton } from './FeedSkeleton';
import { type FeedEnd } from './feedState';

export const EmptyFeed = ({ failed, onRetry }: { failed: boolean; onRetry: () => void }) =>
  failed ? (
    <LoadFailed title="Не удалось загрузить ленту" onRetry={onRetry} />
  ) : (
    <LuxEmpty
      icon="camera-outline"
      title="Лента пуста"
      sub="Опубликуйте первый пост — его увидят другие райдеры"
      action={
        <Button label="Создать пост" onPress={() => router.navigate('/posts/create')} style={styles.create} />
      }
    />
  );

export function FeedFooter({ end, onRetry }: { end: FeedEnd; onRetry: () => void }) {
  if (!end) return null;
  if (end === 'loading') return <NextPostSkeleton />;
  return (
    <Column style={styles.footer}>
      {end === 'all' ? <Icon name="checkmark-done" size={22} color={C.mu2} /> : null}
      <Txt kind="bodySm" color={C.mu}>
        {end === 'all' ? 'Это все публикации' : 'Не удалось загрузить дальше'}
      </Txt>
      {end === 'failed' ? (
        <Button
          look="tinted"
          icon="refresh"
          label="Повторить"
          spoken="Повторить загрузку ленты"
          onPress={onRetry}
        />
      ) : null}
    </Column>
  );
}

const styles = StyleSheet.create({
  create: { marginTop: 16 },
  footer: { alignItems: 'center', paddingVertical: 20 },
});
