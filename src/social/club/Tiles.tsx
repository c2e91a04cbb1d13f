/*
 * Draws up to three pressable tiles for one community: the viewer's rental balance, the place in
 * the standings and the shop. `Tiles` works out from the page state and the team record which of
 * them have something to show, and they share the `Tile` frame. Nothing is fetched here, so a tile
 * appears or changes when the state passed in does.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { countText } from '@/core/text/numbers';
import { Panel, Row } from '@/ui/layout';
import { PressScale } from '@/ui/lux';
import { Pill } from '@/ui/Pill';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { amount, rentalBalance, signedBalance, spokenBalance } from '../account/balance';
import { type TeamRecord } from '../records';
import { isOn, openTeamScreen } from '../team';
import { GREEN, scoreText } from '../vocabulary';
import { type PageState } from './teamPage';

type TileProps = {
  label: string;
  value: string;
  color?: string;
  /**
   * Zero draws no pill, just as a missing badge does.
   */
  badge?: number;
  /**
   * Stands in for the visible label, value and badge in a screen reader, so it has to carry all of
   * them in words.
   */
  spoken: string;
  onPress: () => void;
};

const Tile = ({ label, value, color = C.text, badge, spoken, onPress }: TileProps) => (
  <PressScale role="button" aria-label={spoken} onPress={onPress} style={styles.place}>
    <Panel gap={2} style={styles.tile}>
      <Row gap={4} style={styles.head}>
        <Txt kind="label" color={C.mu2} lines={1}>
          {label}
        </Txt>
        {badge ? <Pill small outlined color={C.acc} label={countText(badge, 9)} /> : null}
      </Row>
      <Txt kind="h2" weight="800" color={readable(color)} lines={1}>
        {value}
      </Txt>
    </Panel>
  </PressScale>
);

/**
 * A debt is a balance below zero. So -500 goes to `amount` under "К оплате" in the accent colour,
 * 0 reads "Долгов нет" under "Прокат" in green, and 500 goes to `signedBalance`, also in green.
 */
const Rental = ({ balance }: { balance: number }) => (
  <Tile
    label={balance < 0 ? 'К оплате' : 'Прокат'}
    value={balance === 0 ? 'Долгов нет' : balance < 0 ? amount(balance) : signedBalance(balance)}
    color={balance < 0 ? C.acc : GREEN}
    spoken={spokenBalance(balance)}
    onPress={() => router.navigate('/finance')}
  />
);

type TilesProps = { id: string; team: TeamRecord; state: PageState };

/** A member's balance, the community's place in the season, its shop. */
export function Tiles({ id, team, state: { fin, standings, newOrders } }: TilesProps) {
  // Null means that there is no balance to show, while 0 is a balance and still gets its tile.
  // That is why the checks below compare with null instead of testing for truth.
  const balance = rentalBalance(fin, id);
  // The page state starts with empty standings, so `me` is undefined until a place has come.
  const place = isOn(team, 'standings') ? standings.me : null;
  const hasMerch = isOn(team, 'merch');
  if (balance === null && !place && !hasMerch) return null;
  return (
    <Row wrap>
      {balance === null ? null : <Rental balance={balance} />}
      {place ? (
        <Tile
          label="Зачёт"
          value={`#${place.rank} · ${place.points}`}
          color={C.gold}
          spoken={`Место в зачёте ${place.rank}, ${scoreText(place.points)}`}
          onPress={() => openTeamScreen('analytics', id)}
        />
      ) : null}
      {hasMerch ? (
        <Tile
          label="Мерч"
          value="Магазин"
          badge={newOrders}
          spoken={`Клубный мерч${newOrders ? `, новых заявок: ${newOrders}` : ''}`}
          onPress={() => openTeamScreen('merch', id)}
        />
      ) : null}
    </Row>
  );
}

/**
 * Tiles share the spare width of a line but keep at least 88 each; one that no longer fits wraps.
 */
const styles = StyleSheet.create({
  place: { flexGrow: 1, minWidth: 88 },
  tile: { paddingVertical: 10, paddingHorizontal: 11 },
  head: { minHeight: 19, justifyContent: 'space-between' },
});
