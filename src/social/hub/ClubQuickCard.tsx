import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { openEvent } from '@/events/cards/openEvent';
import { type CommunitySummary } from '@/people/records';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { LuxCard, PressScale } from '@/ui/lux';
import { showToast } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { rentalBalance, signedBalance, spokenBalance } from '../account/balance';
import { type MemberFinance } from '../account/records';
import { useClubChat } from '../clubChat';
import { ClubLogo } from '../ClubLogo';
import { rideFmt } from '../dates';
import { useGate } from '../gate/gate';
import { GateControl } from '../gate/GateControl';
import { DateTile } from '../pieces';
import { type ClubBarrier } from '../records';
import { openTeam } from '../team';
import { GREEN, membersText, roleWord, spokenName, starredName } from '../vocabulary';
import { signedUpLine, standingLine } from './hub';

function ChatButton({ t, size }: { t: CommunitySummary; size: number }) {
  const [opening, openChat] = useClubChat(t.id);
  return (
    <IconButton
      icon="chatbubbles-outline"
      label={`Чат клуба ${t.name}`}
      size={size}
      busy={opening}
      onPress={openChat}
    />
  );
}

function NextRide({ ride, when }: { ride: NonNullable<CommunitySummary['nextRide']>; when: string }) {
  const [weekday = '', day = ''] = when.split(',');
  const title = ride.title ?? '';
  return (
    <ListRow
      divided
      oneLine
      left={<DateTile top={weekday} bottom={day.trim()} color={C.gold} />}
      title={title}
      sub={signedUpLine(ride.riders ?? 0)}
      spoken={`Ближайший выезд клуба: ${title}, ${when}, ${membersText(ride.riders)}`}
      onPress={() => ride.id != null && openEvent(ride.id)}
    />
  );
}

const tellOpened = ({ name }: ClubBarrier) => showToast(`${name || 'Шлагбаум'}: открыто — проезжайте`);

type QuickCardProps = { t: CommunitySummary; barriers: ClubBarrier[]; fin: MemberFinance | null };

/** The rider's foremost community, with its gate, its chat and its next ride one touch away. */
export function ClubQuickCard({ t, barriers, fin }: QuickCardProps) {
  const gate = useGate(tellOpened);
  const balance = rentalBalance(fin, t.id);
  // Three controls in a row would leave the name a few letters.
  const isCrowded = balance !== null && barriers.length > 0;
  const ride = t.nextRide;
  const when = rideFmt(ride?.date ?? ride?.startDate);
  return (
    <LuxCard>
      <Row gap={6} style={styles.head}>
        <PressScale
          role="button"
          aria-label={spokenName(t) + (ride ? `, ближайший выезд ${when}, ${ride.title ?? ''}` : '')}
          onPress={() => openTeam(t.id)}
          style={styles.page}
        >
          <Row gap={10}>
            <ClubLogo url={t.logoUrl} rim={Boolean(roleWord(t.role))} badge={t.badge} />
            <Column grow gap={1}>
              <Txt kind="h2" weight="800" lines={1}>
                {starredName(t)}
              </Txt>
              <Txt kind="note" lines={2}>
                {standingLine(t)}
              </Txt>
            </Column>
          </Row>
        </PressScale>
        <Row gap={6} style={isCrowded && styles.stacked}>
          {balance === null ? null : (
            <Button
              small
              look="tinted"
              color={balance < 0 ? C.acc : GREEN}
              label={signedBalance(balance)}
              spoken={spokenBalance(balance)}
              onPress={() => router.navigate('/finance')}
              style={[styles.balance, isCrowded && styles.low]}
            />
          )}
          <Row gap={6}>
            <GateControl compact gate={gate} barriers={barriers} teamName={t.name} />
            <ChatButton t={t} size={40} />
          </Row>
        </Row>
      </Row>
      {ride ? <NextRide ride={ride} when={when} /> : null}
    </LuxCard>
  );
}

/** Each further community of the rider's. */
export const ClubRow = ({ t }: { t: CommunitySummary }) => (
  <Panel flush>
    <ListRow
      oneLine
      left={<ClubLogo url={t.logoUrl} size={38} badge={t.badge} />}
      title={starredName(t)}
      sub={standingLine(t)}
      spoken={spokenName(t) + (t.badge ? `, событий: ${t.badge}` : '')}
      onPress={() => openTeam(t.id)}
      actions={<ChatButton t={t} size={34} />}
    />
  </Panel>
);

const styles = StyleSheet.create({
  head: { paddingRight: 12 },
  page: { flex: 1, minWidth: 0, paddingVertical: 12, paddingLeft: 14 },
  stacked: { flexDirection: 'column', alignItems: 'flex-end', paddingVertical: 10 },
  low: { alignSelf: 'stretch', minHeight: 30 },
  balance: { minHeight: 40, paddingHorizontal: 7, borderRadius: 12 },
});
