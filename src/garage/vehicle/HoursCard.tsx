import { Button } from '@/ui/controls/Button';
import { Column, Panel, Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { fmtHours } from '../format';

type HoursCardProps = { hours: number; note: string; onRecord: () => void };

export const HoursCard = ({ hours, note, onRecord }: HoursCardProps) => (
  <Panel gap={4}>
    <Row>
      <Column grow gap={0}>
        <Txt kind="label" color={C.mu2}>
          МОТОЧАСЫ
        </Txt>
        <Txt kind="display" lines={1} maxFontSizeMultiplier={1.2} style={T.text.num}>
          {fmtHours(hours)}
        </Txt>
      </Column>
      <Button look="plain" label="Записать показание" onPress={onRecord} style={{ maxWidth: '60%' }} />
    </Row>
    <Txt kind="note">{note}</Txt>
  </Panel>
);
