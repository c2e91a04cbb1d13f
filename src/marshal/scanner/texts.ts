import { type Checkpoint } from '../records';
import { hashed } from './lines';
import { kindOf, type ScannerState } from './state';

export function headingOf(checkpoint: Checkpoint | null): { title: string; sub?: string | null } {
  const kind = kindOf(checkpoint);
  if (kind !== 'checkpoint') return { title: kind === 'start' ? 'СТАРТ' : 'ФИНИШ' };
  return checkpoint?.ordinal
    ? { title: `КП ${checkpoint.ordinal}`, sub: checkpoint.name }
    : { title: checkpoint?.name || 'КП' };
}

export function fixButtonText({
  checkpoint,
  typed,
  group,
}: Pick<ScannerState, 'checkpoint' | 'typed' | 'group'>): string {
  const kind = kindOf(checkpoint);
  if (kind !== 'start') return `${kind === 'finish' ? 'ФИНИШ' : 'ЗАФИКСИРОВАТЬ'} #${typed || '?'}`;
  if (!group.length) return typed ? `ЗАФИКСИРОВАТЬ СТАРТ #${typed}` : 'ЗАФИКСИРОВАТЬ СТАРТ';
  return `СТАРТ · ${hashed([...new Set([...group.map(({ num }) => num), typed])].filter(Boolean))}`;
}
