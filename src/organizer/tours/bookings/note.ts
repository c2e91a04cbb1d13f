import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { type Booking } from '@/events/records/registration';
import { runAction } from '@/ui/sheets';

/** `over` is the note that `mine` was written over. What somebody else has written meanwhile stays, above mine. */
export function joinedNote(over: string, mine: string, newest: string): string {
  if (newest === over || mine.includes(newest)) return mine;
  return newest.includes(mine) ? newest : `${newest}\n${mine}`;
}

type NoteDesk = { read: () => Promise<Booking[]>; reload: () => Promise<unknown> };

export const noteSaver =
  ({ read, reload }: NoteDesk) =>
  ({ id }: Booking, mine: string, over: string): Promise<boolean> =>
    runAction(
      async () => {
        const newest = (await read()).find((one) => one.id === id)?.staffNote ?? '';
        const note = joinedNote(over.trim(), mine, newest.trim());
        await write.patch(apiPath`/registrations/${id}/note`, { note });
        await reload();
      },
      { done: 'Заметка сохранена' },
    );
