import { afterSheet, useAction } from '@/ui/sheets';

import { MotoModal } from '../form/MotoModal';
import { HoursModal } from '../hours/HoursModal';
import { JournalModal } from '../journal/JournalModal';
import { OwnWorkSheet } from '../plan/OwnWorkSheet';
import { PlanSheet } from '../plan/PlanSheet';
import { openMyMechanic } from '../request/myMechanic';
import { ServiceRequestSheet } from '../request/ServiceRequestSheet';
import { SaleModal } from '../sale/SaleModal';
import { TransferModal } from '../sale/TransferModal';
import { bikeName } from '../vehicles';
import { vehicleActions } from './actions';
import { type Sheet, type Sheets } from './useSheets';
import { type Vehicle } from './useVehicle';

type VehicleSheetProps = { vehicle: Vehicle; sheets: Sheets; onDeleted: () => void };

/** The sheet that lies over the vehicle's screen, wired to the vehicle. */
export function VehicleSheet({
  vehicle,
  sheets: { sheet, visible, open, close },
  onDeleted,
}: VehicleSheetProps) {
  const { id, moto, hours, works } = vehicle;
  const [, run] = useAction();
  const actions = vehicleActions(vehicle, close);
  const frame = { visible, onClose: close };
  const load = () => void vehicle.load();
  const deleteMoto = () => actions.deleteMoto(onDeleted);
  const closeThen = (next: () => unknown) => () => {
    close();
    afterSheet(next);
  };
  const turnTo = (name: Sheet['name']) => closeThen(() => open({ name }));

  switch (sheet?.name) {
    case undefined:
      return null;
    case 'journal':
      return (
        <JournalModal
          {...frame}
          motorcycleId={id}
          currentHours={hours}
          reminders={works}
          prefill={sheet.prefill}
          editRecord={sheet.editRecord}
          onSave={load}
        />
      );
    case 'request':
      return (
        <ServiceRequestSheet
          {...frame}
          motorcycleId={id}
          initialReason={vehicle.reason}
          dueWorks={vehicle.dueWorks}
          reminders={works}
        />
      );
    case 'manage':
      return (
        <SaleModal
          {...frame}
          motoId={id}
          moto={moto}
          onToggleSale={actions.toggleSale}
          onService={turnTo('request')}
          onMechanic={closeThen(() =>
            run(() => openMyMechanic(id), { phrase: 'загрузить список механиков' }),
          )}
          // Without the record the form would open empty, and its save would wipe the VIN and the purchase.
          onEdit={moto ? turnTo('edit') : load}
          onShare={actions.getShareLink}
          onTransfer={turnTo('transfer')}
          onDelete={deleteMoto}
        />
      );
    case 'transfer':
      return <TransferModal {...frame} motoId={id} onTransfer={actions.initiateTransfer} />;
    case 'hours':
      return <HoursModal {...frame} motoId={id} counters={vehicle.counters} onSubmit={actions.saveHours} />;
    case 'plan':
      return (
        <PlanSheet
          {...frame}
          motoId={id}
          motoName={bikeName(moto)}
          inferred={vehicle.inferred}
          hasPlan={works.some(({ planKey }) => planKey)}
          works={works}
          disabled={vehicle.disabled}
          onChanged={load}
          onAddOwn={turnTo('ownWork')}
        />
      );
    case 'ownWork':
      return <OwnWorkSheet {...frame} motoId={id} hours={hours} onSave={actions.saveReminder} />;
    case 'edit':
      return <MotoModal {...frame} moto={moto} onSave={actions.saveMoto} onDelete={closeThen(deleteMoto)} />;
  }
}
