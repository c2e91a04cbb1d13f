import { type Penalty } from '@/race/course/records';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { NumberField } from './NumberField';
import { type MissedCheckpoint, riderLabel } from './penalties';

type MissCardProps = {
  miss: MissedCheckpoint;
  minutes: string;
  onType: (minutes: string) => void;
  onSave: () => void;
};

export function MissCard({ miss, minutes, onType, onSave }: MissCardProps) {
  const rider = riderLabel(miss.startNumber, miss.participantName);
  return (
    <Panel role="group" aria-label={rider}>
      <Row>
        <Column grow gap={2}>
          <Txt kind="h2" lines={1}>
            {rider}
          </Txt>
          <Txt kind="caption" color={C.mu2}>
            {`${miss.checkpointName} · Круг ${miss.lapNumber} · пропущен`}
          </Txt>
        </Column>
        {miss.existingPenalty ? <Pill small label="СОХРАНЁН" color={HUE.green} /> : null}
      </Row>
      <Txt kind="bodySm" color={C.mu}>
        Штрафное время (мин):
      </Txt>
      <Row>
        <NumberField label="Штрафное время (мин)" placeholder="0" value={minutes} onChangeText={onType} />
        <Button look="tinted" label="Сохранить" onPress={onSave} />
      </Row>
    </Panel>
  );
}

export const ManualPenaltyCard = ({ penalty, onDelete }: { penalty: Penalty; onDelete: () => void }) => (
  <Panel flush>
    <ListRow
      title={riderLabel(penalty.start_number, penalty.participant_name)}
      sub={penalty.reason}
      right={<Pill label={`+${penalty.penalty_sec}с`} color={C.red} />}
      actions={<IconButton icon="trash-outline" label="Удалить" color={C.red} onPress={onDelete} />}
    />
  </Panel>
);
