import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Booking } from '@/events/records/registration';
import { runAction } from '@/ui/sheets';

export const saveNote = ({ id }: Booking, note: string, reload: () => Promise<unknown>) =>
  runAction(() => api.patch(apiPath`/registrations/${id}/note`, { note }).then(reload), {
    done: 'Заметка сохранена',
  });
