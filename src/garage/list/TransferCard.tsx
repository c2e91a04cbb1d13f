import { apiPath } from '@/core/api/apiPath';
import { dropCache } from '@/core/api/client';
import { write } from '@/core/api/write';
import { money } from '@/core/text/numbers';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type TransferOffer } from '../records';
import { GARAGE } from '../useGarage';
import { givenName } from '../vehicles';
import { ListCard } from './ListCard';

type TransferCardProps = { offer: TransferOffer; onAnswered: () => Promise<void> };

/** A vehicle that its owner hands over. Taking it is asked about, declining is not. */
export function TransferCard({ offer, onAnswered }: TransferCardProps) {
  const [busy, run] = useAction();
  const name = givenName(offer);

  async function respondToTransfer(accept: boolean) {
    await write.post(apiPath`/ownership/transfers/${offer.id}/respond`, { accept });
    dropCache(GARAGE);
    await onAnswered();
  }
  const accept = () =>
    run(() => respondToTransfer(true), {
      confirm: {
        title: 'Принять технику?',
        body: name ? `«${name}» появится в вашем гараже.` : 'Техника появится в вашем гараже.',
        confirmLabel: 'Принять',
        tone: 'accent',
      },
      done: { text: 'Техника принята', tone: 'ok' },
    });
  const decline = () =>
    run(() => respondToTransfer(false), {
      done: { text: 'Передача отклонена', tone: 'info' },
    });

  return (
    <ListCard tint={C.pur}>
      <IconTile icon="swap-horizontal" color={C.pur} size={40} />
      <Column grow gap={2}>
        <Txt weight="800">Входящая передача</Txt>
        {name ? <Txt kind="bodySm">{name}</Txt> : null}
        {/* Two texts, so that the number moves to the next line whole. */}
        <Row wrap gap={3}>
          <Txt kind="note" color={C.mu}>
            От: {offer.fromName}
            {offer.fromName && offer.fromPhone ? ' ·' : null}
          </Txt>
          <Txt kind="note" color={C.mu}>
            {offer.fromPhone}
          </Txt>
        </Row>
        {offer.salePrice ? (
          <Txt kind="bodySm" weight="800" color={C.grn}>
            {money(offer.salePrice)}
          </Txt>
        ) : null}
      </Column>
      {/* Apart, so that a glove that means one does not hit the other: a refusal cannot be taken back. */}
      <Column gap={10}>
        <IconButton icon="checkmark" label="Принять технику" color={C.grn} disabled={busy} onPress={accept} />
        <IconButton icon="close" label="Закрыть" color={C.acc} disabled={busy} onPress={decline} />
      </Column>
    </ListCard>
  );
}
