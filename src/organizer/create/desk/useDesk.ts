import { useLocalSearchParams } from 'expo-router';
import { useCallback, useEffect, useMemo } from 'react';

import { useFreshTimes } from '@/core/load/renewed';
import { useFrontReading, useReadAgain, useScreenFocus } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';

import { createDesk, type DeskSource } from './desk';

export const useEventId = (): string =>
  [useLocalSearchParams<{ id?: string | string[] }>().id].flat()[0] ?? '';

/** The desk of a console, loaded at every focus and at every return of the app. `source` has to be stable: another one is another desk. */
export function useDesk<Data, Form extends object>(source: DeskSource<Data, Form>) {
  const desk = useMemo(() => createDesk(source), [source]);
  useScreenFocus(useCallback(() => void desk.load(), [desk]));
  useReadAgain(desk.reading, desk.loadQuietly);
  useFrontReading(desk.loadQuietly);
  useFreshTimes();
  useEffect(() => desk.close, [desk]);
  return [useStore(desk.state), desk] as const;
}
