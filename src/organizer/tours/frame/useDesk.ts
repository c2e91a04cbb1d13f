import { useLocalSearchParams } from 'expo-router';
import { useCallback, useEffect, useMemo } from 'react';

import { useFocusReading } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';

import { createDesk, type DeskSource } from './desk';

export const useEventId = (): string =>
  [useLocalSearchParams<{ id?: string | string[] }>().id].flat()[0] ?? '';

/** The desk of a console, loaded at every focus. `source` has to be stable: another one is another desk. */
export function useDesk<Data, Form>(source: DeskSource<Data, Form>) {
  const desk = useMemo(() => createDesk(source), [source]);
  useFocusReading(useCallback(() => desk.load(), [desk]));
  useEffect(() => desk.close, [desk]);
  return [useStore(desk.state), desk] as const;
}
