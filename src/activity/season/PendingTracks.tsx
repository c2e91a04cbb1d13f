import { Button } from '@/ui/controls/Button';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { C } from '@/ui/theme';

import { refusedTexts, waitingTexts } from './pendingTexts';
import { usePendingTracks } from './usePendingTracks';

const tinted = (color: string) => ({ backgroundColor: color + '14', borderColor: color + '44' });

/** Rides that the server does not have yet. `onChanged`: one of them has arrived. */
export function PendingTracks({ onChanged }: { onChanged: () => void }) {
  const { waiting, failed, busy, send, openFailed } = usePendingTracks(onChanged);
  if (!waiting.length && !failed.length) return null;
  return (
    <Column>
      {waiting.length ? (
        <Panel flush style={tinted(C.gold)}>
          <ListRow icon="cloud-upload-outline" color={C.gold} {...waitingTexts(waiting)} />
          <Button
            label="Отправить"
            spoken="Отправить поездки сейчас"
            busy={busy}
            onPress={send}
            style={{ marginHorizontal: 14, marginBottom: 12 }}
          />
        </Panel>
      ) : null}
      {failed.length ? (
        <Panel flush style={tinted(C.red)}>
          <ListRow
            icon="alert-circle"
            color={C.red}
            {...refusedTexts(failed)}
            spoken="Записи, которые сервер не принял"
            onPress={openFailed}
          />
        </Panel>
      ) : null}
    </Column>
  );
}
