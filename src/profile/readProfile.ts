import { readFresh } from '@/core/api/readFresh';

import { type ProfileRecord } from './records';

export const readProfile = () => readFresh<ProfileRecord>('/profile');
