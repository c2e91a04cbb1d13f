import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { LoadFailed } from '@/ui/LoadFailed';
import { LuxEmpty } from '@/ui/lux';
import { Spinner } from '@/ui/Spinner';

import { type CalendarEvents } from './useEvents';

// What closes each of the calendar's three lists: the wait, the way on, or why there is nothing.

type EndProps = { events: CalendarEvents; isEmpty: boolean };

const Waiting = ({ on = true }: { on?: boolean }) => (
  <View style={styles.waiting}>{on ? <Spinner /> : null}</View>
);

export function MainEnd({ events: { main, retry, isRetrying }, isEmpty }: EndProps) {
  // The spinner's room stays: a list that shrank after a failed page would scroll, and so ask again without end.
  if (!isEmpty) return main.hasMore ? <Waiting on={main.isLoadingMore} /> : null;
  if (main.outcome === 'failed' && main.events.length === 0)
    return <LoadFailed onRetry={retry} busy={isRetrying} />;
  return (
    <LuxEmpty
      icon="calendar-outline"
      title="Событий пока нет"
      sub="Соберите свой выезд — позовёте друзей и клуб."
      action={
        <Button
          label="Создать выезд"
          icon="add"
          onPress={() => router.navigate('/create?tab=outing')}
          style={styles.button}
        />
      }
    />
  );
}

export function ArchiveEnd({ events: { archive, loadMore } }: Pick<EndProps, 'events'>) {
  if (!archive.isLoaded || archive.isLoadingMore) return <Waiting />;
  if (archive.events.length === 0)
    return (
      <LuxEmpty icon="archive-outline" title="Архив пуст" sub="Сюда попадают события, которые уже прошли." />
    );
  return archive.hasMore ? (
    <Button
      look="plain"
      label="Показать ещё"
      icon="chevron-down"
      iconLast
      onPress={loadMore}
      style={styles.button}
    />
  ) : null;
}

export function PeriodEnd({ events: { period }, isEmpty }: EndProps) {
  if (!period.data && period.loading) return <Waiting />;
  if (!isEmpty) return null;
  // Only the server can say that nothing is on.
  if (!period.data) return <LoadFailed onRetry={() => void period.reload()} />;
  return (
    <LuxEmpty
      icon="calendar-outline"
      title="На эту дату событий нет"
      sub="Сбросьте дату, чтобы увидеть весь календарь."
    />
  );
}

const styles = StyleSheet.create({
  waiting: { height: 64, alignItems: 'center', justifyContent: 'center' },
  button: { marginTop: 16 },
});
