import { type Id, sameId, type Sent } from '@/core/api/record';

/** The answer of `GET /garage/{id}/service-options`: whom the owner may ask. */
export type ServiceOptions = Sent<{
  /** Of the owner's clubs. */
  mechanics: ({ userId: Id; name: string } & Sent<{ teamName: string; city: string }>)[];
  services: ({ providerId: Id; name: string } & Sent<{ city: string }>)[];
  /** Any `kind` but "mechanic" is a workshop. */
  preferred: Sent<{ kind: string; userId: Id; providerId: Id; name: string }>;
  /** How many requests may still be sent today, and in a day. */
  limit: { left: number; perDay: number };
}>;

/** A club's mechanic, or a workshop. */
export type Executor = { kind: 'MECH' | 'STO'; id: Id; name: string };

export const NO_MECHANICS =
  'В ваших клубах пока нет механиков. Попросите руководителя клуба назначить механика в разделе «Участники и роли».';

export function preferredOf({ preferred }: ServiceOptions): Executor | null {
  const isMechanic = preferred?.kind === 'mechanic';
  const id = isMechanic ? preferred.userId : preferred?.providerId;
  return id == null ? null : { kind: isMechanic ? 'MECH' : 'STO', id, name: preferred?.name ?? '' };
}

export const sameExecutor = (a: Executor | null, b: Executor | null): boolean =>
  a?.kind === b?.kind && sameId(a?.id, b?.id);

/** How a body names an executor. */
export const addressOf = ({ kind, id }: Executor) =>
  kind === 'MECH' ? { mechanicUserId: id } : { providerId: id };
