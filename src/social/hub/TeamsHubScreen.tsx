import { useLocalSearchParams } from 'expo-router';
import { useRef, useState } from 'react';
import { type ScrollView, useWindowDimensions, View } from 'react-native';

import { IconButton } from '@/ui/controls/IconButton';
import { useKeyboardInset } from '@/ui/keyboard';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Screen, ScreenScroll } from '@/ui/screen';
import { C } from '@/ui/theme';

import { Communities } from './Communities';
import { useHub } from './useHub';
import { useLanding } from './useLanding';
import { FriendsPane } from '../friends/FriendsPane';

const FIND_RIDERS = 'Найти райдеров: мой QR-код, с кем катались';

type HubProps = {
  /** It stands in the community tab's frame. */
  embedded?: boolean;
  segment?: 'full' | 'clubs' | 'friends';
  /** An event: the sheet for finding riders opens at once, with those who rode it. */
  coriders?: string | null;
  /** It scrolls down to the friends. */
  wantContacts?: boolean;
};

/** The rider's home for communities and friends. */
export function TeamsHubScreen({
  embedded = false,
  segment = 'full',
  coriders = null,
  wantContacts = false,
}: HubProps) {
  const hub = useHub();
  const [reloadSignal, setReloadSignal] = useState(0);
  const [findSignal, setFindSignal] = useState(coriders ? 1 : 0);
  const scroll = useRef<ScrollView>(null);
  const onPaneLayout = useLanding(scroll, wantContacts, !hub.loading);
  const { height } = useWindowDimensions();
  // Android brings the search above the keyboard only when what scrolls gets shorter.
  const keyboard = useKeyboardInset();
  const find = () => setFindSignal((n) => n + 1);

  function pull() {
    setReloadSignal((n) => n + 1);
    return hub.reload();
  }
  const content = (
    <ScreenScroll scrollRef={scroll} onRefresh={pull} style={{ flex: 1, marginBottom: keyboard }}>
      {segment === 'friends' ? null : <Communities hub={hub} />}
      {segment !== 'clubs' && embedded ? (
        <Panel flush>
          <ListRow
            icon="qr-code-outline"
            color={C.acc}
            title="Найти райдеров: QR-код, с кем катались"
            spoken={FIND_RIDERS}
            onPress={find}
          />
        </Panel>
      ) : null}
      {segment === 'clubs' ? null : (
        // While the friends load, or are few, the page would be too short to scroll down to them.
        <View onLayout={onPaneLayout} style={wantContacts && { minHeight: height * 0.8 }}>
          <FriendsPane
            {...{ reloadSignal, findSignal }}
            clubs={hub.mine.map(({ name }) => name)}
            coridersEventId={coriders}
          />
        </View>
      )}
    </ScreenScroll>
  );
  if (embedded) return content;
  return (
    <Screen
      title="Друзья и клуб"
      fallback="/community"
      right={<IconButton icon="qr-code-outline" label={FIND_RIDERS} onPress={find} />}
    >
      {content}
    </Screen>
  );
}

export function Teams() {
  const { coriders, tab } = useLocalSearchParams<{ coriders?: string; tab?: string }>();
  return <TeamsHubScreen coriders={coriders || null} wantContacts={tab === 'contacts'} />;
}
