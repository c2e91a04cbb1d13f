import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { type Id } from '@/core/api/record';
import { usePressLock } from '@/core/load/pressLock';
import { HoldButton } from '@/ui/controls/HoldButton';
import { Icon } from '@/ui/Icon';
import { openInfo, sheetGone, showError } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { SOS_RED, SosHoldCircle } from '../HoldRing';
import { sendSos, type SosAlert, type SosCall, stateOf } from './alert';
import { SosSheet } from './SosSheet';
import { useOwnAlerts } from './useOwnAlerts';

type SosButtonProps = {
  eventId: Id;
  label?: string;
  /** A circle of 60 instead of the full width. */
  compact?: boolean;
  /** Help can be called for another rider too, by his start number. */
  allowOther?: boolean;
};

/** Calls the event's people for help. While a call is open, it shows how that stands instead. */
export const SosButton = memo(function SosButton(props: SosButtonProps) {
  const { eventId, label = 'SOS · ВЫЗВАТЬ ПОМОЩЬ', compact = false, allowOther = true } = props;
  const { alerts, reload } = useOwnAlerts(eventId);
  const [isOpen, setOpen] = useState(false);
  const [busy, run] = usePressLock();
  const open = () => setOpen(true);

  const send = (call: SosCall) =>
    run(async () => {
      try {
        const body = await sendSos(eventId, call);
        setOpen(false);
        await Promise.all([sheetGone(), reload()]);
        openInfo({ title: 'Сигнал отправлен', body });
      } catch (error) {
        showError(error, 'отправить');
      }
    });

  return (
    <>
      {alerts[0] ? (
        <SosStatus alert={alerts[0]} compact={compact} />
      ) : compact ? (
        <SosHoldCircle onComplete={open} busy={busy} />
      ) : (
        <HoldButton
          onComplete={open}
          busy={busy}
          duration={600}
          tint
          color={SOS_RED}
          icon="warning"
          label={label}
          idleSub="удерживайте"
          holdSub="отпустите для отмены"
        />
      )}
      <SosSheet
        visible={isOpen}
        allowOther={allowOther}
        busy={busy}
        onSend={send}
        onClose={() => !busy && setOpen(false)}
      />
    </>
  );
});

const INK = '#10120f';

function SosStatus({ alert, compact }: { alert: SosAlert; compact: boolean }) {
  const { isTaken, title, line } = stateOf(alert);
  return (
    <View
      accessible
      role="status"
      aria-label={`${title}. ${line}`}
      aria-live="polite"
      style={[compact ? styles.badge : styles.card, { backgroundColor: isTaken ? '#22c55e' : C.acc }]}
    >
      <Icon name={isTaken ? 'shield-checkmark' : 'alert-circle'} size={30} color={INK} />
      {compact ? null : (
        <View style={styles.texts}>
          <Txt kind="h2" color={INK}>
            {title}
          </Txt>
          <Txt kind="bodySm" color={INK}>
            {line}
          </Txt>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { width: 60, height: 60, borderRadius: 30, alignItems: 'center', justifyContent: 'center' },
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderRadius: T.radius.md },
  texts: { flex: 1 },
});
