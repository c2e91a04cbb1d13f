import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { type Booking } from '@/events/records/registration';
import { runAction } from '@/ui/sheets';

/** `over` is the note that `mine` was written over. What somebody else has written meanwhile stays, above mine. */
export function joinedNote(over: string, mine: string, newest: string): string {
  if (newest === over) return mine;
  const isThere = newest === mine || newest.endsWith(`\n${mine}`); // from a try whose answer was lost
  return isThere ? newest : [newest, mine].filter(Boolean).join('\n');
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
