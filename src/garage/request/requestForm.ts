import { type Id, listOf, sameId } from '@/core/api/record';

import { type MaintenanceReminder } from '../records';
import { isOpen, type RequestReason, type ServiceRequest } from '../serviceRequest';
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

/** Names what it leaves out of the form: a new field has to be sent, or the body does not compile. */
export type ServiceRequestPayload = Omit<RequestForm, 'plannedAt' | 'executor' | 'makePreferred'> & {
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

/**
 * What the owner himself has ticked and unticked. All else follows what is due, which may have changed before a request
 * that was not sent is opened again.
 */
export type Ticks = { workIds: Id[]; unticked: Id[] };

const holds = (ids: readonly Id[], id: Id) => ids.some((other) => sameId(other, id));

export const tickedWorks = (due: readonly Id[], { workIds = [], unticked = [] }: Partial<Ticks>): Id[] => [
  ...due.filter((id) => !holds(workIds, id) && !holds(unticked, id)),
  ...workIds,
];

/** The ticks after the list of ticked works has gone from `before` to `after`. */
export function retick({ workIds = [], unticked = [] }: Partial<Ticks>, before: Id[], after: Id[]): Ticks {
  const added = after.filter((id) => !holds(before, id));
  const removed = before.filter((id) => !holds(after, id));
  return {
    workIds: [...workIds.filter((id) => !holds(removed, id)), ...added],
    unticked: [...unticked.filter((id) => !holds(added, id)), ...removed],
  };
}

/** Whom the request goes to, whether that one could become the preferred executor, and whether he will. */
export function addressee(form: RequestForm, options: ServiceOptions) {
  const preferred = preferredOf(options);
  const executor = form.executor ?? preferred;
  const mayPrefer = executor !== null && !sameExecutor(executor, preferred);
  return { executor, mayPrefer, makePreferred: mayPrefer && (form.makePreferred ?? !preferred) };
}

/** What was sent, as the owner's list has it. */
export const isSameRequest = (
  { status, comment, works }: ServiceRequest,
  sent: ServiceRequestPayload,
): boolean =>
  isOpen(status) &&
  (comment ?? '').trim() === sent.comment.trim() &&
  listOf(works).length === sent.workIds.length &&
  listOf(works).every((work) => sent.workIds.some((id) => sameId(id, work.id)));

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
