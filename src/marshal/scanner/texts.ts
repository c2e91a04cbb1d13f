import { fmtClock } from '@/core/time/clock';

import { type Checkpoint } from '../records';
import { hashed } from './lines';
import { isTaken, kindOf, refusedPress, type ScannerState } from './state';

export function headingOf(checkpoint: Checkpoint | null): { title: string; sub?: string | null } {
  const kind = kindOf(checkpoint);
  if (kind !== 'checkpoint') return { title: kind === 'start' ? 'СТАРТ' : 'ФИНИШ' };
  return checkpoint?.ordinal
    ? { title: `КП ${checkpoint.ordinal}`, sub: checkpoint.name }
    : { title: checkpoint?.name || 'КП' };
}

export function fixButtonText(state: ScannerState): string {
  const { checkpoint, typed, group } = state;
  const kind = kindOf(checkpoint);
  if (kind !== 'start') {
    const refused = typed && !isTaken(state) && refusedPress(state);
    const again = refused ? ` · ${fmtClock(refused.at)}` : '';
    return `${kind === 'finish' ? 'ФИНИШ' : 'ЗАФИКСИРОВАТЬ'} #${typed || '?'}${again}`;
  }
  if (!group.length) return typed ? `ЗАФИКСИРОВАТЬ СТАРТ #${typed}` : 'ЗАФИКСИРОВАТЬ СТАРТ';
  return `СТАРТ · ${hashed([...new Set([...group.map(({ num }) => num), typed])].filter(Boolean))}`;
}
