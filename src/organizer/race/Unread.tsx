import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type UnreadProps = { query: { loading: boolean; reload(): Promise<void> }; children: string };

/** In the place of a block that could not be read, where its absence would say that there is nothing. */
export const Unread = ({ query, children }: UnreadProps) => (
  <Row>
    <Txt kind="bodySm" color={C.mu} grow>
      {children}
    </Txt>
    <Button small look="plain" label="Повторить" busy={query.loading} onPress={query.reload} />
  </Row>
);
