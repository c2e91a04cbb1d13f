/*
 * Draws a wrapping row of small tinted buttons, one for each action, muted unless the action
 * brings its own colour; without actions it draws nothing, so no empty row takes up a gap.
 */
import { Button } from '@/ui/controls/Button';
import { type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';

export type CardAction = {
  icon: IconName;
  label: string;
  onPress: () => void;
  disabled?: boolean;
  /** Six-digit hex. */
  color?: string;
};

export const ActionsRow = ({ actions }: { actions?: readonly CardAction[] }) =>
  actions?.length ? (
    <Row wrap>
      {actions.map(({ color = C.mu, ...action }, i) => (
        <Button key={i} small look="tinted" color={color} {...action} />
      ))}
    </Row>
  ) : null;
