import { apiPath } from '@/core/api/apiPath';

/** The path of the screen on which its organiser runs a race. */
export const consoleOf = (eventId: string): string => apiPath`/organizer/manage-race?id=${eventId}`;
