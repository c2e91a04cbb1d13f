import { apiPath } from '@/core/api/apiPath';
import { apiRequest } from '@/core/api/client';

/** The form is the one copy of its edits, and is refilled after a save: a public Wi-Fi's page with its 200 is no success. */
export const saveEvent = <Reply>(id: string, method: 'PUT' | 'PATCH', fields: object) =>
  apiRequest<Reply | null>(apiPath`/events/${id}`, { method, body: JSON.stringify(fields), ownAnswer: true });
