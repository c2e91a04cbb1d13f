import { Tabs, useFocusEffect } from 'expo-router';
import { type ComponentProps, useCallback, useEffect } from 'react';

import { refreshAttention, refreshChatUnread } from '@/core/counters';
import { refreshPushIfGranted, setupPushNavigation } from '@/core/push';
import { useRequireAuth } from '@/core/session/session';
import { C } from '@/ui/theme';

import { CustomTabBar } from './CustomTabBar';
import { TABS } from './tabs';

type TabsProps = ComponentProps<typeof Tabs>;

const SCREENS: TabsProps['screenOptions'] = {
  headerShown: false,
  lazy: true,
  animation: 'none',
  sceneStyle: { backgroundColor: C.bg },
};
const dock: TabsProps['tabBar'] = ({ state, navigation }) => (
  <CustomTabBar state={state} navigation={navigation} />
);

/** The home of a signed-in rider. */
export function TabsLayout() {
  useRequireAuth();
  useEffect(() => {
    void refreshPushIfGranted();
    setupPushNavigation();
  }, []);
  useFocusEffect(
    useCallback(() => {
      void refreshChatUnread();
      void refreshAttention();
    }, []),
  );
  return (
    <Tabs tabBar={dock} screenOptions={SCREENS}>
      {Object.keys(TABS).map((name) => (
        <Tabs.Screen key={name} name={name} />
      ))}
    </Tabs>
  );
}
