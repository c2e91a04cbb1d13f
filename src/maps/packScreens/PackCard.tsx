/*
 * Draws one pack as a card: a row that opens its map, and below it the size, the satellite top-up
 * and the removal. Apart from that navigation the card only reports presses through its callbacks,
 * and it holds no state; asking, locking and reloading are left to its owner.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type StoredPack } from '../offline/packs';
import { packFacts, packTitle, sizeText } from './packTexts';

type PackCardProps = {
  pack: StoredPack;
  /** The key of the pack whose satellite pictures are on their way. */
  toppingUp: string | null;
  onTopUp: () => void;
  onRemove: () => void;
};

/**
 * The top-up button exists only for a pack without satellite pictures. While one pack is being
 * topped up, these buttons are disabled on all cards, but only the card with that key shows the
 * dots: with `toppingUp` at "a", card "b" keeps its label.
 */
export const PackCard = ({ pack, toppingUp, onTopUp, onRemove }: PackCardProps) => (
  <Panel flush>
    <ListRow
      icon={pack.auto ? 'sync' : 'download-outline'}
      color={pack.auto ? HUE.blue : C.acc}
      title={packTitle(pack)}
      sub={packFacts(pack)}
      onPress={() => router.navigate(apiPath`/offline-map?id=${pack.eventId}`)}
    />
    <Row gap={10} style={styles.foot}>
      <Txt kind="bodySm" weight="700" color={C.mu} grow>
        {sizeText(pack.bytes)}
      </Txt>
      {pack.hasSat ? null : (
        <Button
          small
          look="tinted"
          label={toppingUp === pack.eventId ? '…' : '+ спутник'}
          spoken="Добавить спутник"
          disabled={toppingUp !== null}
          onPress={onTopUp}
          style={styles.topUp}
        />
      )}
      <IconButton bare size={36} icon="trash-outline" color={C.mu2} label="Убрать" onPress={onRemove} />
    </Row>
  </Panel>
);

const styles = StyleSheet.create({
  foot: { paddingLeft: 62, paddingRight: 6, paddingBottom: 8 },
  topUp: { minWidth: 96 },
});
