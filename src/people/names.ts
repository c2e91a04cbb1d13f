import { matches } from '@/core/text/names';

type Named = { name?: string | null };

export const riderName = (person: Named | null | undefined): string => person?.name?.trim() || 'Райдер';

export const firstName = (name: string | null | undefined): string => riderName({ name }).split(/\s+/)[0]!;

/** Those whose name holds what was typed, in any case, ё as е. */
export const byName = <P extends Named>(people: readonly P[], query: string): P[] =>
  people.filter(({ name }) => matches(query, name));
