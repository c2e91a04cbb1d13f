/*
 * Holds the tab navigator back until a stored token has been read, then mounts it with the custom
 * dock and one screen for each key of TABS. Push setup runs once on that mount, while the unread
 * counters are asked for on each focus and again through useFrontReading.
 */
import { Tabs, useFocusEffect } from 'expo-router';
import { type ComponentProps, useCallback, useEffect, useState } from 'react';

import { getToken } from '@/core/api/token';
import { refreshAttention, refreshChatUnread } from '@/core/dock/counters';
import { useFrontReading } from '@/core/load/screenFocus';
import { refreshPushIfGranted, setupPushNavigation } from '@/core/push';
import { useRequireAuth } from '@/core/session/session';
import { BadgeCelebrationHost } from '@/passport/badges/BadgeCelebrationHost';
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
/**
 * Kept at module level so that the navigator gets the same function at each render.
 */
const dock: TabsProps['tabBar'] = ({ state, navigation }) => (
  <CustomTabBar state={state} navigation={navigation} />
);

/** The home of a signed-in rider. Nobody else sees it, not even for the moment before the sign-in screen. */
export function TabsLayout() {
  const [signedIn, setSignedIn] = useState(false);
  useRequireAuth();
  // Until the promise resolves signedIn is false, so nothing is drawn; a null token leaves it so.
  useEffect(() => {
    void getToken().then((token) => setSignedIn(token !== null));
  }, []);
  return signedIn ? <SignedInTabs /> : null;
}

const countAnew = () => {
  void refreshChatUnread(true);
  void refreshAttention(true);
};

/**
 * A component of its own, so that its effects cannot run before the token is there.
 */
function SignedInTabs() {
  useEffect(() => {
    void refreshPushIfGranted();
    setupPushNavigation();
  }, []);
  // useCallback is needed here: a new function at each render would run the focus effect again
  // each time.
  useFocusEffect(
    useCallback(() => {
      void refreshChatUnread();
      void refreshAttention();
    }, []),
  );
  useFrontReading(countAnew); // messages have come while the app was in the pocket
  return (
    <>
      <Tabs tabBar={dock} screenOptions={SCREENS}>
        {Object.keys(TABS).map((name) => (
          <Tabs.Screen key={name} name={name} />
        ))}
      </Tabs>
      <BadgeCelebrationHost />
    </>
  );
}
