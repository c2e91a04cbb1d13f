import { useNavigationContainerRef } from 'expo-router';
import { useEffect } from 'react';

const ADDRESS = '/(tabs)/profile';

/**
 * "/profile" is the editor's. The tab that shares the path keeps its longer one in the browser's address line: with the
 * short one a reload would open the editor.
 */
export function useTabAddress(): void {
  const navigation = useNavigationContainerRef();
  useEffect(
    () =>
      navigation.addListener('state', () => {
        let state = navigation.getRootState();
        let open = state.routes[state.index];
        while (open?.state) {
          state = open.state as typeof state;
          open = state.routes[state.index];
        }
        if (state.type !== 'tab' || open?.name !== 'profile' || open.path === ADDRESS) return;
        navigation.dispatch({
          type: 'NAVIGATE',
          payload: { name: open.name, path: ADDRESS, merge: true },
          target: state.key,
        });
      }),
    [navigation],
  );
}
