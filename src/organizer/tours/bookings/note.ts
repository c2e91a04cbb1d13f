import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { type Booking } from '@/events/records/registration';
import { runAction } from '@/ui/sheets';

export const saveNote = ({ id }: Booking, note: string, reload: () => Promise<unknown>) =>
  runAction(() => write.patch(apiPath`/registrations/${id}/note`, { note }).then(reload), {
    done: 'Заметка сохранена',
  });
