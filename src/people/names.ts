import { matches } from '@/core/text/names';
import { typedOstraId } from '@/core/text/phone';

type Named = { name?: string | null };

export const riderName = (person: Named | null | undefined): string => person?.name?.trim() || 'Райдер';

export const firstName = (name: string | null | undefined): string => riderName({ name }).split(/\s+/)[0]!;

/** Those whose name holds what was typed, in any case, ё as е. What has a digit may be the code of a passport. */
export const byName = <P extends Named & { ostraId?: string | null }>(
  people: readonly P[],
  query: string,
): P[] =>
  people.filter(
    ({ name, ostraId }) =>
      matches(query, name) || (/\d/.test(query) && matches(typedOstraId(query), ostraId)),
  );
