import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { IconButton } from '@/ui/controls/IconButton';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Screen, ScreenScroll } from '@/ui/screen';
import { C } from '@/ui/theme';

import { FriendsPane } from '../friends/FriendsPane';
import { Communities } from './Communities';
import { useHub } from './useHub';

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
  const [finding, setFinding] = useState(Boolean(coriders));
  const find = () => setFinding(true);

  const findRow = embedded ? (
    <Panel flush>
      <ListRow
        icon="qr-code-outline"
        color={C.acc}
        title="Найти райдеров: QR-код, с кем катались"
        spoken={FIND_RIDERS}
        onPress={find}
      />
    </Panel>
  ) : null;
  const content =
    segment === 'clubs' ? (
      <ScreenScroll onRefresh={hub.reload}>
        <Communities hub={hub} />
      </ScreenScroll>
    ) : (
      <FriendsPane
        above={
          <>
            {segment === 'full' ? <Communities hub={hub} /> : null}
            {findRow}
          </>
        }
        landing={wantContacts ? (hub.loading ? 'soon' : 'now') : undefined}
        onRefresh={hub.reload}
        clubs={hub.mine.map(({ name }) => name)}
        finding={finding}
        onFindingEnd={() => setFinding(false)}
        coridersEventId={coriders}
      />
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
