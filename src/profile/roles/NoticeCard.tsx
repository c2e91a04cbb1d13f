import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Notice } from './roles';

/** The role, or, `tinted`, how its application stands. */
export const NoticeCard = ({
  notice: { icon, color, title, text },
  tinted,
}: {
  notice: Notice;
  tinted?: boolean;
}) => (
  <Panel style={tinted && { borderColor: color + '55', backgroundColor: color + '14' }}>
    <Row gap={12}>
      <IconTile icon={icon} color={color} size={46} />
      <Column grow gap={3}>
        <Txt kind="h1">{title}</Txt>
        <Txt kind="bodySm" color={C.mu}>
          {text}
        </Txt>
      </Column>
    </Row>
  </Panel>
);
