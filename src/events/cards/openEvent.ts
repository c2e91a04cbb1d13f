import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';

/** `navigate`, not `push`: a glove that taps twice opens the event once. */
export const openEvent = (id: Id): void => router.navigate(apiPath`/event/${id}`);
