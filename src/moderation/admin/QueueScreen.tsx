import { type ComponentType } from 'react';

import { LuxEmpty } from '@/ui/lux';
import { Loaded, Screen, ScreenList } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';

import { type Decide, useQueue } from './useQueue';

export type CardProps<Group> = { group: Group; decide: Decide };

type QueueScreenProps<Group> = {
  title: string;
  path: string;
  /** The second line of an empty queue. */
  empty: string;
  idOf: (group: Group) => string;
  Card: ComponentType<CardProps<Group>>;
};

/** A card for each thing that riders have complained of. */
export function QueueScreen<Group>({ title, path, empty, idOf, Card }: QueueScreenProps<Group>) {
  const { query, items, decideOn } = useQueue(path, 'groups', idOf);
  return (
    <Screen title={title}>
      <Loaded query={query} placeholder={<Spinner size="large" style={{ flex: 1 }} />}>
        {() => (
          <ScreenList
            data={items}
            keyExtractor={idOf}
            estimatedItemSize={280}
            renderItem={({ item }) => <Card group={item} decide={decideOn(item)} />}
            ListEmptyComponent={<LuxEmpty icon="checkmark-done" title="Жалоб нет" sub={empty} />}
            onRefresh={query.reload}
          />
        )}
      </Loaded>
    </Screen>
  );
}
