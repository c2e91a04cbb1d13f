import { useIsFocused } from 'expo-router';
import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

const subscribe = (tell: () => void) => {
  const subscription = AppState.addEventListener('change', tell);
  return () => subscription.remove();
};
// A phone that does not know yet has just opened the app.
const isInFront = () => (AppState.currentState ?? 'active') === 'active';

/** Whether the rider can see this screen now. */
export function useLive(): { focused: boolean; live: boolean } {
  const focused = useIsFocused();
  const inFront = useSyncExternalStore(subscribe, isInFront, isInFront);
  return { focused, live: focused && inFront };
}
