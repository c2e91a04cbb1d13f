import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';

/** A second tap does not put it on the stack twice. */
export const openPassport = (userId: Id): void => router.navigate(apiPath`/passport/${userId}`);
