import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Id, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { openActions, openConfirm, runAction, showToast } from '@/ui/sheets';

import { RIDE_LISTS } from '../rides';

/** `emptyEvent`: the event holds nothing but this ride. */
type RideDeleteInfo = Sent<{ emptyEvent: Sent<{ title: string; pendingInvites: boolean }> }>;

const TITLE = 'Удалить поездку?';

/** Asks whether to delete a ride, and whether its event is to go too when it would be left empty. */
export async function askToDelete(
  rideId: Id,
  onDeleted: () => void,
  isStillWanted = () => true,
): Promise<void> {
  const path = apiPath`/rides/${rideId}`;
  const info = await api.get<RideDeleteInfo | null>(`${path}/delete-info`).catch(() => null);
  if (!isStillWanted()) return;

  const remove = (withEvent: boolean) => async () => {
    const work = async () => {
      const answer = await write.delete<Sent<{ eventDeleted: boolean }> | null>(
        withEvent ? `${path}?withEvent=1` : path,
      );
      if (withEvent && answer?.eventDeleted) showToast('Поездка и событие удалены');
    };
    if (await runAction(work, { phrase: 'удалить', drop: [...RIDE_LISTS, '/events'] })) onDeleted();
  };

  const event = info?.emptyEvent;
  if (!event) {
    const body = 'Трек будет удалён без возможности восстановления.';
    return void openConfirm({
      title: TITLE,
      body,
      confirmLabel: 'Удалить',
      tone: 'danger',
      onConfirm: remove(false),
    });
  }
  openActions({
    title: TITLE,
    subtitle: `Кроме неё в событии «${event.title || 'Событие'}» ничего нет`,
    items: [
      {
        icon: 'trash-outline',
        tone: 'danger',
        label: 'Удалить поездку и событие',
        sub: event.pendingInvites
          ? 'Событие исчезнет из календаря, неотвеченные приглашения — тоже'
          : 'Событие исчезнет из календаря',
        onPress: remove(true),
      },
      {
        icon: 'document-outline',
        label: 'Только поездку',
        sub: 'Событие останется в календаре',
        onPress: remove(false),
      },
    ],
  });
}
