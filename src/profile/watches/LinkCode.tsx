import { type ReactNode, useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { noConnection } from '@/core/api/error';
import { write } from '@/core/api/write';
import { usePressLock } from '@/core/load/pressLock';
import { useScreenFocus } from '@/core/load/screenFocus';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { useAction } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ensureHealthConsent } from '../consents/health';
import { countdownLine, type DeviceLinkCode } from './devices';

const USUAL_S = 600;

/** The rider types the code in another app, where our timers stand still: the seconds are counted from its expiry. */
function useLinkCode() {
  const [issued, setIssued] = useState<{ code: string; until: number } | null>(null);
  const [now, setNow] = useState(0);
  const [, once] = usePressLock();
  const [busy, run] = useAction();
  const secondsLeft = issued ? Math.ceil((issued.until - now) / 1000) : 0;
  const isShown = secondsLeft > 0;

  useScreenFocus(
    useCallback(() => {
      if (!isShown) return;
      setNow(Date.now());
      const timer = setInterval(() => setNow(Date.now()), 500);
      return () => clearInterval(timer);
    }, [isShown]),
  );

  const getCode = () =>
    once(async () => {
      await ensureHealthConsent('device'); // the link goes on whatever the answer
      await run(async () => {
        const reply = await write.post<DeviceLinkCode | null>('/devices/link/start');
        if (!reply?.code) throw noConnection();
        const at = Date.now();
        setNow(at);
        setIssued({ code: reply.code, until: at + (reply.expiresInSec || USUAL_S) * 1000 });
      });
    });
  return { code: isShown ? issued!.code : null, secondsLeft, busy, getCode };
}

/** The button that gets a link code, and in its place the code while it is valid. With `onCopy` the card is a button. */
export function LinkCode({ hint, onCopy }: { hint: ReactNode; onCopy?: (code: string) => void }) {
  const { code, secondsLeft, busy, getCode } = useLinkCode();
  if (code === null) return <Button label="Получить код привязки" icon="key" busy={busy} onPress={getCode} />;
  const card = (
    <View style={styles.card}>
      <Txt kind="caption" color={C.mu} style={T.text.num}>
        {countdownLine(secondsLeft)}
      </Txt>
      <Txt kind="display" color={C.accTxt} style={styles.code}>
        {code}
      </Txt>
      <Txt kind="bodySm" center color={C.mu}>
        {hint}
      </Txt>
    </View>
  );
  return onCopy ? (
    <Pressable role="button" aria-label="Скопировать код привязки" onPress={() => onCopy(code)}>
      {card}
    </Pressable>
  ) : (
    card
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    gap: 8,
    padding: 16,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.acc + '55',
    backgroundColor: C.bg2,
  },
  code: { fontSize: 36, lineHeight: 44, letterSpacing: 8 },
});
