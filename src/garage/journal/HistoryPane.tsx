import { type Query } from '@/core/load/useApi';
import { Button } from '@/ui/controls/Button';
import { Column, Panel } from '@/ui/layout';
import { ShimmerList } from '@/ui/lux';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type VehicleHistory } from './history';

type HistoryPaneProps = {
  history: Query<VehicleHistory>;
  onRetry: () => void;
  onAddRecord: () => void;
};

/** What stands above the timeline, or in its place. The timeline's rows are those of the screen's own list. */
export function HistoryPane({ history: { data, error, loading }, onRetry, onAddRecord }: HistoryPaneProps) {
  if (!data && !error) return <ShimmerList count={4} height={56} />;
  if (!data) {
    return (
      <Panel>
        <Txt kind="bodySm" color={C.mu} center>
          История не загрузилась. Проверьте интернет и попробуйте ещё раз.
        </Txt>
        <Button look="plain" label="Повторить" busy={loading} onPress={onRetry} />
      </Panel>
    );
  }
  return (
    <Column gap={12}>
      <Button look="tinted" icon="add" label="Добавить запись об обслуживании" onPress={onAddRecord} />
      {data.items?.length ? null : (
        <Panel gap={4}>
          <Txt kind="h2" center>
            История пока пуста
          </Txt>
          <Txt kind="bodySm" color={C.mu} center>
            Здесь появятся показания моточасов после поездок и записи об обслуживании.
          </Txt>
        </Panel>
      )}
    </Column>
  );
}
