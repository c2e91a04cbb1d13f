/*
 * Lists the classes of one event and offers a button that publishes it. A single query feeds the
 * subtitle, the list and the pull to refresh, and it is loaded again after a publish that went
 * through.
 */
import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { useApi } from '@/core/load/useApi';
import { type EventRecord } from '@/events/records/event';
import { type EventClass } from '@/events/records/race';
import { IconButton } from '@/ui/controls/IconButton';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxEmpty } from '@/ui/lux';
import { Loaded, Screen, ScreenList } from '@/ui/screen';
import { ActionSheetHost, useAction } from '@/ui/sheets';

// A typical screen: loaded by its id, a list, a pull, an action that asks first. It needs somebody signed in.

const keyOf = ({ id }: EventClass) => id;
/**
 * Defined outside the component, like keyOf, so the list gets the same function on each render. A
 * class with no count reads as 0.
 */
const renderRow = ({ item }: { item: EventClass }) => (
  <Panel flush>
    <ListRow icon="flag" title={item.name} sub={`Заявок: ${item.registeredCount ?? 0}`} />
  </Panel>
);

function ClassesScreen({ id }: { id: string }) {
  const event = useApi<EventRecord>(apiPath`/events/${id}`);
  const [publishing, run] = useAction();
  const publish = async () => {
    // The request is passed as a function, so building these arguments sends nothing.
    const isDone = await run(() => api.post(apiPath`/events/${id}/publish`), {
      confirm: { title: 'Опубликовать гонку?', confirmLabel: 'Опубликовать' },
      phrase: 'опубликовать',
      done: 'Гонка опубликована',
      drop: '/events',
    });
    // A falsy result skips the reload and leaves the list as it was.
    if (isDone) await event.reload();
  };
  // The header is drawn before the event has arrived, hence the optional title. A missing
  // `classes` becomes an empty list and so shows the empty state.
  return (
    <Screen
      open
      title="Классы"
      subtitle={event.data?.title}
      right={<IconButton icon="megaphone-outline" label="Публикация" busy={publishing} onPress={publish} />}
    >
      <Loaded query={event} notFound="Событие не найдено">
        {({ classes }) => (
          <ScreenList
            data={classes ?? []}
            keyExtractor={keyOf}
            renderItem={renderRow}
            onRefresh={event.refresh}
            ListEmptyComponent={<LuxEmpty icon="flag" title="Классов нет" />}
          />
        )}
      </Loaded>
    </Screen>
  );
}

export default function Section() {
  return (
    <>
      <ClassesScreen id={new URLSearchParams(location.search).get('id') ?? '201'} />
      <ActionSheetHost />
    </>
  );
}
