/*
 * Shows a pressed trail and what can be done with it: ride it, keep it as a favourite, open its
 * page or get the area for offline use. What the press knew, `tp`, fills the head at once, and
 * `data` completes it when the record comes. The actions need only `tp.id`, so they work before
 * that. Below them stand the guides and lodging that `teasersOf` finds.
 */
import { apiPath } from '@/core/api/apiPath';
import { openRide } from '@/core/dock/rideRequest';
import { track } from '@/core/session/appEvents';
import { type LatLng } from '@/geo/distance';
import { addFavourite, FAVOURITE_TRACKS } from '@/trails/favourites';
import { type CommunityTrackDetail } from '@/trails/records';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { useAction } from '@/ui/sheets';

import { KINDS } from '../places';
import { type MapProvider } from '../records';
import { type PressedTrail, type Tab } from '../tab';
import { teasersOf, trailFacts, trailHead } from './facts';
import { Facts, Head, SmallButton, SmallButtons } from './parts';

type TrailSheetProps = {
  tab: Tab;
  tp: PressedTrail;
  data: CommunityTrackDetail | null;
  providers: readonly MapProvider[];
  position: LatLng | null;
};

export function TrailSheet({ tab, tp, data, providers, position }: TrailSheetProps) {
  const [, run] = useAction();
  // Empty until the record is there, since both searches start from the trail's spot or start; the
  // panel is then not drawn.
  const teasers = teasersOf(data, providers);

  // Reads the state at the moment of the tap, not from the last render, which may still show the
  // sheet. The first tap closes it, so the second stops before it counts and asks for the ride
  // again.
  function followTrail() {
    if (!tab.state.get().sheet) return; // the second tap of a double one
    track('trail_follow', { from: 'map' });
    tab.close();
    openRide({ autostart: 1, communityTrack: tp.id });
  }

  // `drop` names what the new favourite makes outdated: the list of favourites and this trail's
  // own record.
  const fav = () =>
    run(() => addFavourite(tp.id), {
      phrase: 'добавить в избранное',
      done: { text: 'Трек добавлен в избранное', tone: 'ok' },
      drop: [FAVOURITE_TRACKS, apiPath`/community-tracks/${tp.id}`],
    });

  // A teaser opens a `list` sheet with the items already picked, which takes the place of this
  // one.
  return (
    <>
      <Head {...trailHead(tp, data)} />
      <Facts items={trailFacts(data, position)} />
      <Button label="Ехать по тропе" icon="navigate" onPress={followTrail} />
      <SmallButtons>
        <SmallButton label="В избранное" icon="heart-outline" onPress={fav} />
        <SmallButton
          label="Подробнее"
          icon="information-circle-outline"
          onPress={() => tab.leaveFor(apiPath`/track/${tp.id}`)}
        />
        <SmallButton
          label="Скачать район"
          icon="download-outline"
          onPress={() => tab.leaveFor('/offline-packs')}
        />
      </SmallButtons>
      {teasers.length ? (
        <Panel flush>
          {teasers.map(({ kind, title, sub, listTitle, items }, i) => (
            <ListRow
              key={kind}
              title={title}
              sub={sub}
              icon={KINDS[kind].icon}
              color={KINDS[kind].color}
              divided={i > 0}
              onPress={() => tab.open({ kind: 'list', title: listTitle, items })}
            />
          ))}
        </Panel>
      ) : null}
    </>
  );
}
