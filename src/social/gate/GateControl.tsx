import { useState } from 'react';

import { plural } from '@/core/text/numbers';
import { HoldButton } from '@/ui/controls/HoldButton';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { showToast } from '@/ui/sheets';
import { PaddedSheet } from '@/ui/sheets/PaddedSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ClubBarrier } from '../records';
import { GREEN } from '../vocabulary';
import { type Gate } from './gate';

type GateControlProps = {
  gate: Gate;
  barriers: readonly ClubBarrier[];
  /** Names a barrier that has no name of its own. */
  teamName?: string | null;
  /** A square of 40, for the quick card. */
  compact?: boolean;
};

type BarrierHoldProps = Omit<GateControlProps, 'barriers'> & { barrier: ClubBarrier; inSheet?: boolean };

const TEXTS = {
  alone: { idle: 'держите кнопку', open: 'Открыто — проезжайте', openSub: undefined },
  inSheet: { idle: 'держите, чтобы открыть', open: 'Открыто', openSub: 'Проезжайте' },
};

const tellToHold = () => showToast('Держите кнопку — шлагбаум откроется');

function BarrierHold({ gate, barrier, teamName, compact, inSheet }: BarrierHoldProps) {
  const isOpen = gate.open === barrier.uid;
  const texts = inSheet ? TEXTS.inSheet : TEXTS.alone;
  return (
    <HoldButton
      tint
      compact={compact}
      icon={isOpen ? 'checkmark' : 'car'}
      color={isOpen ? GREEN : C.acc}
      label={isOpen ? texts.open : 'Открыть шлагбаум'}
      idleSub={isOpen ? texts.openSub : texts.idle}
      holdSub="не отпускайте…"
      busy={gate.opening === barrier.uid}
      accessibilityLabel={`Открыть шлагбаум: ${barrier.name || teamName || ''}`}
      onShortTap={inSheet ? undefined : tellToHold}
      onComplete={() => void gate.openBarrier(barrier)}
    />
  );
}

/** One barrier is a button to hold; several are a way into their sheet. */
export function GateControl({ barriers, compact, ...hold }: GateControlProps) {
  const [choosing, setChoosing] = useState(false);
  const n = barriers.length;
  if (n < 2) return n ? <BarrierHold {...hold} compact={compact} barrier={barriers[0]!} /> : null;
  const choose = () => setChoosing(true);
  return (
    <>
      {compact ? (
        <IconButton icon="car" label="Открыть шлагбаум" color={C.acc} onPress={choose} />
      ) : (
        <Panel flush style={{ borderColor: C.acc + '55' }}>
          <ListRow
            icon="car"
            color={C.acc}
            title="Открыть шлагбаум"
            sub={`${n} ${plural(n, 'проезд', 'проезда', 'проездов')} — выберите`}
            onPress={choose}
          />
        </Panel>
      )}
      <PaddedSheet
        visible={choosing}
        onClose={() => setChoosing(false)}
        title="Въезд на территорию"
        hint="Держите кнопку — шлагбаум откроется."
        // A list that scrolls could take a hold away; but the last of many must be within reach.
        scroll={n > 4}
      >
        {barriers.map((barrier) => (
          <Column key={barrier.uid} gap={6}>
            <Column gap={0}>
              <Txt kind="h2">{barrier.name}</Txt>
              {barrier.address ? <Txt kind="note">{barrier.address}</Txt> : null}
            </Column>
            <BarrierHold {...hold} inSheet barrier={barrier} />
          </Column>
        ))}
      </PaddedSheet>
    </>
  );
}
