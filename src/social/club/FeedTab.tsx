import { dotted } from '@/core/text/names';
import { Icon } from '@/ui/Icon';
import { Column, Row, SectionTitle } from '@/ui/layout';
import { ShimmerList } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ClubLogo } from '../ClubLogo';
import { type Gate } from '../gate/gate';
import { GateControl } from '../gate/GateControl';
import { type TeamRecord } from '../records';
import { labelOf, membersText, roleColor } from '../vocabulary';
import { ClubChatCard } from './ClubChatCard';
import { ClubPostsGrid, useCellSide } from './ClubPostsGrid';
import { GuestCard, TransferCard } from './JoinCards';
import { PostCard } from './PostCard';
import { type ClubRide } from './records';
import { RideRow } from './RideRow';
import { upcomingRides } from './rides';
import { AvatarStack } from './Roster';
import { type PageState, type TeamPage } from './teamPage';
import { Tiles } from './Tiles';

type PaneProps = { page: TeamPage; team: TeamRecord; state: PageState };

function Hero({ team }: { team: TeamRecord }) {
  const color = readable(roleColor(team.myRole) ?? C.acc);
  return (
    <Row gap={14}>
      <ClubLogo url={team.logoUrl} size={68} />
      <Column grow gap={3}>
        <Txt kind="title" lines={2}>
          {team.name}
        </Txt>
        <Txt kind="note">{dotted(labelOf(team.label), team.city, membersText(team.memberCount))}</Txt>
        {team.myRoleTitle && team.myRole !== 'MEMBER' ? (
          <Row gap={4}>
            <Icon name="shield-checkmark" size={13} color={color} />
            <Txt kind="caption" color={color}>
              вы {team.myRoleTitle.toLowerCase()}
            </Txt>
          </Row>
        ) : null}
      </Column>
    </Row>
  );
}

export function Rides({ page, team, rides }: Omit<PaneProps, 'state'> & { rides: readonly ClubRide[] }) {
  const onAnswered = team.myRole ? () => page.reloadList('rides') : undefined;
  return rides.map((ride) => <RideRow key={ride.id} ride={ride} onAnswered={onAnswered} />);
}

function Publications({ page, team, state: { publications, feed } }: PaneProps) {
  const side = useCellSide();
  return (
    <>
      {publications?.length || feed.length ? <SectionTitle>ПУБЛИКАЦИИ</SectionTitle> : null}
      <ClubPostsGrid posts={publications} />
      {feed.map((post, i) => (
        <PostCard
          key={post.id ?? `at ${i}`}
          page={page}
          post={post}
          moderates={Boolean(team.perms?.moderate)}
        />
      ))}
      {publications ? null : <ShimmerList count={1} height={side} />}
    </>
  );
}

export function FeedTab({ gate, ...pane }: PaneProps & { gate: Gate }) {
  const { page, team, state } = pane;
  const { id } = page;
  const isMember = Boolean(team.myRole);
  const upcoming = upcomingRides(state.rides);
  return (
    <>
      <FadeInUp>
        <Hero team={team} />
      </FadeInUp>
      {isMember ? <GateControl gate={gate} barriers={state.barriers} teamName={team.name} /> : null}
      {isMember ? <Tiles id={id} team={team} state={state} /> : null}
      {team.description ? (
        <Txt color={C.mu} lines={isMember ? 2 : 6}>
          {team.description}
        </Txt>
      ) : null}
      {team.pendingTransfer?.mine ? <TransferCard page={page} offerId={team.pendingTransfer.id} /> : null}
      {isMember ? <ClubChatCard id={id} preview={state.preview} /> : <GuestCard page={page} team={team} />}
      {upcoming.length ? <SectionTitle>БЛИЖАЙШИЕ ВЫЕЗДЫ</SectionTitle> : null}
      <Rides page={page} team={team} rides={upcoming} />
      {isMember ? <Publications {...pane} /> : null}
      <AvatarStack id={id} team={team} />
    </>
  );
}
