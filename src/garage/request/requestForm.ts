import { type Id } from '@/core/api/record';

import { type MaintenanceReminder } from '../records';
import { type RequestReason } from '../serviceRequest';
import { addressOf, type Executor, preferredOf, sameExecutor, type ServiceOptions } from './executors';

export type RequestForm = {
  reason: RequestReason;
  workIds: Id[];
  comment: string;
  /** "SELF" or "MECHANIC". */
  partsMode: string | null;
  plannedAt: string;
  /** These two follow the vehicle's preferred executor until the owner touches them. */
  executor?: Executor;
  makePreferred?: boolean;
};

export type ServiceRequestPayload = Pick<RequestForm, 'reason' | 'workIds' | 'comment' | 'partsMode'> & {
  plannedAt: string | null;
  makePreferred: boolean;
  providerId?: Id;
  mechanicUserId?: Id;
};

export const newRequest = (
  reason: RequestReason | undefined,
  dueWorks: readonly MaintenanceReminder[],
): RequestForm => ({
  reason: reason ?? 'TO',
  workIds: reason === 'TO' ? dueWorks.map(({ id }) => id) : [],
  comment: '',
  partsMode: null,
  plannedAt: '',
});

/** Whom the request goes to, whether that one could become the preferred executor, and whether he will. */
export function addressee(form: RequestForm, options: ServiceOptions) {
  const preferred = preferredOf(options);
  const executor = form.executor ?? preferred;
  const mayPrefer = executor !== null && !sameExecutor(executor, preferred);
  return { executor, mayPrefer, makePreferred: mayPrefer && (form.makePreferred ?? !preferred) };
}

/** The body of a request, or everything that is missing from it. */
export function requestPayload(
  form: RequestForm,
  options: ServiceOptions,
): { body: ServiceRequestPayload } | { errors: Record<string, string> } {
  const { reason, workIds, comment, partsMode, plannedAt } = form;
  const { executor, makePreferred } = addressee(form, options);
  const isEmpty = !workIds.length && !comment.trim();
  if (isEmpty || !executor) {
    return {
      errors: {
        ...(isEmpty && { works: 'Отметьте работы или напишите комментарий' }),
        ...(!executor && { executor: 'Выберите, кому отправить' }),
      },
    };
  }
  const asked = { reason, workIds, comment, partsMode, plannedAt: plannedAt || null };
  return { body: { ...asked, makePreferred, ...addressOf(executor) } };
}
