import { usePressLock } from '@/core/load/pressLock';
import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type NotLoadedProps = { reload: () => Promise<unknown>; children: string };

/** In the place of a block that could not be loaded, where its absence would say that there is nothing. */
export function NotLoaded({ reload, children }: NotLoadedProps) {
  const [loading, locked] = usePressLock();
  return (
    <Row>
      <Txt kind="bodySm" color={C.mu} grow>
        {children}
      </Txt>
      <Button small look="plain" label="Повторить" busy={loading} onPress={() => locked(reload)} />
    </Row>
  );
}
