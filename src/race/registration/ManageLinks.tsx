import { type EventScreenContext } from '@/events/context/context';
import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';

/** At the foot of a registration that can still be changed. */
export const ManageLinks = ({
  ctx,
  onChangeClass,
}: {
  ctx: EventScreenContext;
  onChangeClass: () => void;
}) => (
  <Row wrap style={{ justifyContent: 'space-around', rowGap: 0 }}>
    {(ctx.event.classes?.length ?? 0) > 1 ? (
      <Button
        small
        look="link"
        color={C.mu}
        icon="swap-horizontal"
        label="Изменить класс"
        disabled={ctx.regLoading}
        onPress={onChangeClass}
      />
    ) : null}
    <Button
      small
      look="link"
      color={C.mu}
      icon="close"
      label="Отменить регистрацию"
      busy={ctx.regLoading}
      onPress={ctx.cancelReg}
    />
  </Row>
);
