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
        let { type, key, routes, index } = navigation.getRootState();
        while (routes[index]?.state) ({ type, key, routes, index } = routes[index].state as never);
        const { name, path } = routes[index]!;
        if (type !== 'tab' || name !== 'profile' || path === ADDRESS) return;
        navigation.dispatch({ type: 'NAVIGATE', payload: { name, path: ADDRESS, merge: true }, target: key });
      }),
    [navigation],
  );
}
