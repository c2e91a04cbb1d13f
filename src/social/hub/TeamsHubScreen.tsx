import { Screen, ScreenScroll } from '@/ui/screen';

import { Communities } from './Communities';
import { useHub } from './useHub';

/** The rider's home for communities. Embedded, it stands in the community tab's frame. */
export function TeamsHubScreen({ embedded = false }: { embedded?: boolean }) {
  const hub = useHub();
  const content = (
    <ScreenScroll onRefresh={hub.reload}>
      <Communities hub={hub} />
    </ScreenScroll>
  );
  if (embedded) return content;
  return (
    <Screen title="Друзья и клуб" fallback="/community">
      {content}
    </Screen>
  );
}

export const Teams = () => <TeamsHubScreen />;
