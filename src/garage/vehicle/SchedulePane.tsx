import { goToTab } from '@/core/links/goBack';
import { Button } from '@/ui/controls/Button';

import { NoPlanCard } from '../plan/NoPlanCard';
import { RegTable } from '../plan/RegTable';
import { doneHoursOf } from './figures';
import { type Sheet } from './useSheets';
import { type Vehicle } from './useVehicle';

type SchedulePaneProps = {
  vehicle: Vehicle;
  onAttach: (plan: string) => Promise<void>;
  open: (sheet: Sheet) => void;
};

export function SchedulePane({ vehicle, onAttach, open }: SchedulePaneProps) {
  const { works, dueWorks, inferred, hours, records } = vehicle;
  if (!works.length) return <NoPlanCard inferred={inferred} onAttach={onAttach} />;
  return (
    <>
      <RegTable
        reminders={works.filter(({ intervalHours }) => intervalHours != null)}
        calendar={works.filter(({ intervalHours }) => intervalHours == null)}
        hours={hours}
        planTitle={inferred}
        doneHours={doneHoursOf(records)}
        onPressWork={({ id }) => open({ name: 'journal', prefill: { works: [id] } })}
        onSettings={() => open({ name: 'plan' })}
      />
      {dueWorks.length > 0 ? (
        <Button
          look="link"
          icon="cart-outline"
          label="Подобрать запчасти к подошедшим работам"
          spoken="Запчасти к регламенту в магазине"
          onPress={() => goToTab('/garage?view=shop')}
        />
      ) : null}
    </>
  );
}
