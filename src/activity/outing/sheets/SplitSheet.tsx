import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { showToast, useAction } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RideSource } from '../../records';
import { RIDE_LISTS } from '../../rides';
import { sourceRow } from '../words';
import { SheetRow } from './SheetRow';

type SplitSheetProps = {
  visible: boolean;
  onClose: () => void;
  rideId: string;
  sources: RideSource[];
  onSplit: () => void;
};

/** Makes one of the recordings that were merged into a ride a ride of its own. */
export function SplitSheet({ visible, onClose, rideId, sources, onSplit }: SplitSheetProps) {
  const [busy, run] = useAction();

  async function split({ id }: RideSource) {
    const send = () => write.post(apiPath`/rides/${rideId}/split`, { sourceId: id });
    if (!(await run(send, { phrase: 'разделить запись', drop: RIDE_LISTS }))) return;
    onClose();
    showToast('Запись разделена на две поездки');
    onSplit();
  }

  return (
    <AppSheet scroll title="Разделить запись" visible={visible} onClose={onClose}>
      <Txt kind="bodySm" color={C.mu} style={{ paddingHorizontal: 16, marginBottom: 6 }}>
        Какой источник сделать отдельной поездкой? Пульс и высота с часов останутся там, где были записаны.
      </Txt>
      {sources.map((source, i) => (
        <SheetRow
          key={source.id}
          {...sourceRow(source)}
          last={i === sources.length - 1}
          disabled={busy}
          onPress={() => split(source)}
        />
      ))}
    </AppSheet>
  );
}
