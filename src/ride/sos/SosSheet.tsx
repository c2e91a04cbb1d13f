/*
 * Takes a call for help from the rider, for himself or for another by start number, and stays open
 * until the call is known to have arrived. Both steps hand their call up to one send function,
 * which runs under a press lock; its busy flag bars closing and further presses. A successful send
 * is noted among the event's open calls and told at once. A failed one shows the error, then the
 * list of open calls is read, and a matching entry there is told as a success after all.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { type Id } from '@/core/api/record';
import { usePressLock } from '@/core/load/pressLock';
import { TextField } from '@/ui/form';
import { ListRow } from '@/ui/ListRow';
import { openConfirm, openInfo, sheetGone, showError } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { CancelButton, MainButton, Question } from '@/ui/sheets/parts';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

import { SOS_RED } from '../HoldRing';
import { isAbout, sendSos, type SosCall } from './alert';
import { ownCalls } from './ownCalls';

type SosSheetProps = {
  eventId: Id;
  /** Help can be called for another rider too, by his start number. */
  allowOther: boolean;
  visible: boolean;
  onClose: () => void;
};

type StepsProps = {
  allowOther: boolean;
  /** A signal is on its way. */
  busy: boolean;
  onSend: (call: SosCall) => Promise<unknown>;
  onClose: () => void;
};

/**
 * Told when the send failed but the call was then found among the open ones.
 */
const ARRIVED = 'Организатор получил его, хотя ответ не дошёл до телефона.';

/** Who needs help? Each opening begins with this question. */
export function SosSheet({ eventId, allowOther, visible, onClose }: SosSheetProps) {
  const [busy, run] = usePressLock();
  const send = (call: SosCall) =>
    run(async () => {
      // An event has one such object, so the call added here is seen by whatever else reads that
      // event's calls.
      const calls = ownCalls(eventId);
      // Calls onClose directly, because close refuses while busy, and busy still holds when a
      // successful send is told. The info waits until this sheet has gone, so that the two are not
      // up together.
      const tell = async (body: string) => {
        onClose();
        await sheetGone();
        openInfo({ title: 'Сигнал отправлен', body });
      };
      try {
        const body = await sendSos(eventId, call);
        // Must come before the reload: add discards the answers to earlier reads, and would
        // discard this one's too. It also shows the call as active at once, whatever becomes of
        // the read.
        calls.add(call);
        void calls.reload(); // on a hanging network the rider would wait for it to learn that he was heard
        await tell(body);
      } catch (error) {
        showError(error, 'отправить');
        // It may have arrived all the same. The rider may try again meanwhile.
        void calls.reload().then(() => {
          // An open call for number 7 does not confirm one for 42: type and number must both
          // match. A call for oneself matches by type alone.
          if (calls.alerts.get().some((alert) => isAbout(alert, call))) void tell(ARRIVED);
        });
      }
    });
  // Does nothing while a call is on its way, so the rider is still here to see how it ended.
  const close = () => !busy && onClose();
  return (
    <AppSheet visible={visible} onClose={close} scroll>
      <View style={styles.content}>
        <Steps allowOther={allowOther} busy={busy} onSend={send} onClose={close} />
      </View>
    </AppSheet>
  );
}

/**
 * Holds which step is on show. During a call for oneself the choices give way to a spinner, while
 * the number step stays mounted and passes busy to its buttons, so the typed digits are still
 * there for another try after a failure.
 */
function Steps({ allowOther, busy, onSend, onClose }: StepsProps) {
  const [asksNumber, setAsksNumber] = useState(false);
  if (asksNumber) return <NumberStep busy={busy} onSend={onSend} onBack={() => setAsksNumber(false)} />;

  const callForSelf = () =>
    void openConfirm({
      title: 'Вызвать помощь к себе?',
      body: 'Организатор и маршалы получат сигнал и вашу геопозицию.',
      tone: 'danger',
      confirmLabel: 'Вызвать помощь',
      onConfirm: () => onSend({ type: 'SELF' }),
    });
  return (
    <>
      <Question title="Вызов помощи" />
      {busy ? (
        <View style={styles.waiting}>
          <Spinner color={SOS_RED} />
        </View>
      ) : (
        <>
          <View style={styles.choices}>
            <ListRow
              title="Мне нужна помощь"
              sub="Передать организатору сигнал и мою геопозицию"
              icon="warning"
              color={SOS_RED}
              onPress={callForSelf}
            />
            {allowOther ? (
              <ListRow
                title="Сообщить о происшествии"
                sub="Другой райдер нуждается в помощи — по номеру"
                icon="people"
                color={C.gold}
                divided
                onPress={() => setAsksNumber(true)}
              />
            ) : null}
          </View>
          <CancelButton label="Отмена" busy={false} onPress={onClose} />
        </>
      )}
    </>
  );
}

/**
 * Keeps the number as text while it is typed and turns it into a number only on sending. The
 * keyboard's submit key and the button share the same check.
 */
function NumberStep({ busy, onSend, onBack }: Pick<StepsProps, 'busy' | 'onSend'> & { onBack: () => void }) {
  const [digits, setDigits] = useState('');
  const [error, setError] = useState<string | null>(null);
  const send = () => {
    // An empty field gives 0 and so does "000", so one comparison refuses both; "0042" goes out as
    // 42.
    const startNumber = Number(digits);
    if (startNumber > 0) void onSend({ type: 'OTHER', startNumber });
    else setError('Введите стартовый номер райдера');
  };
  return (
    <>
      <Question title="Стартовый номер райдера" body="Укажите номер участника, которому нужна помощь." />
      <TextField
        aria-label="Стартовый номер"
        placeholder="напр. 42"
        keyboardType="number-pad"
        autoFocus
        value={digits}
        error={error}
        onChangeText={(text) => {
          // Other characters go before the cut, so a pasted "№ 12345" becomes "1234" and the
          // number never exceeds 9999.
          setDigits(text.replace(/\D/g, '').slice(0, 4));
          setError(null);
        }}
        onSubmitEditing={send}
        style={styles.below}
        inputStyle={styles.number}
      />
      <MainButton label="Отправить сигнал" tone="danger" busy={busy} onPress={send} />
      <CancelButton label="Назад" busy={busy} onPress={onBack} />
    </>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 20 },
  below: { marginTop: 14 },
  choices: { marginVertical: 10, marginHorizontal: -14 },
  waiting: { alignItems: 'center', paddingVertical: 48 },
  number: { fontSize: 26, fontWeight: '800', textAlign: 'center' },
});
