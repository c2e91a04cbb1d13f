import { useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput } from 'react-native';

import { write } from '@/core/api/write';
import { useGoBack } from '@/core/links/goBack';
import { usePressLock } from '@/core/load/pressLock';
import { AppTextInput } from '@/ui/AppTextInput';
import { Button } from '@/ui/controls/Button';
import { fk } from '@/ui/form/styles';
import { Icon } from '@/ui/Icon';
import { Screen, ScreenScroll } from '@/ui/screen';
import { afterSheet } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** The second factor that the server has asked for. The refused action is not sent again: the administrator repeats it. */
export function AdminStepUp() {
  const [confirmed, setConfirmed] = useState(false);
  const goBack = useGoBack();
  useEffect(() => {
    if (!confirmed) return;
    const timer = setTimeout(goBack, 1100);
    return () => clearTimeout(timer);
  }, [confirmed, goBack]);

  return (
    <Screen title="Подтверждение" onBack={goBack}>
      <ScreenScroll inset={24} contentContainerStyle={styles.page}>
        <Icon
          name={confirmed ? 'shield-checkmark' : 'shield-half'}
          size={52}
          color={confirmed ? C.grn : C.acc}
          style={styles.shield}
        />
        <Txt role="heading" kind="title" center>
          {confirmed ? 'Подтверждено' : 'Код из аутентификатора'}
        </Txt>
        <Txt color={C.mu} center>
          {confirmed
            ? 'Доступ открыт на 8 часов. Повторите действие — оно не выполнилось, пока код не был введён.'
            : 'Это действие требует второго фактора. Введите шестизначный код — он отправится сам.'}
        </Txt>
        {confirmed ? null : <CodeEntry onConfirmed={() => setConfirmed(true)} />}
      </ScreenScroll>
    </Screen>
  );
}

function CodeEntry({ onConfirmed }: { onConfirmed: () => void }) {
  const [code, setCode] = useState('');
  const [error, setError] = useState('');
  const [failures, setFailures] = useState(0);
  const [busy, lock] = usePressLock();
  const field = useRef<TextInput>(null);

  // Not while the screen slides in or the refused action's question is still open above it, nor while the field is
  // read-only: the keyboard would not come.
  useEffect(() => {
    const timer = setTimeout(() => afterSheet(() => field.current?.focus()), failures ? 120 : 350);
    return () => clearTimeout(timer);
  }, [failures]);

  async function verify(typed: string) {
    setError('');
    try {
      await write.post('/admin/2fa/verify', { code: typed });
      onConfirmed();
    } catch (failure) {
      setError((failure as Error).message || 'Код не подошёл');
      setCode('');
      setFailures((count) => count + 1);
    }
  }
  const submit = (typed: string) => void (typed && lock(() => verify(typed)));

  function type(text: string) {
    // Cut here, not by the field: a pasted code may be longer with its spaces and hyphens.
    const typed = text.replace(/[^A-Za-z0-9]/g, '').slice(0, 10);
    setCode(typed);
    setError('');
    if (/^\d{6}$/.test(typed)) submit(typed);
  }

  return (
    <>
      <AppTextInput
        ref={field}
        aria-label="Код"
        placeholder="000000"
        placeholderTextColor={C.mu3}
        keyboardType="number-pad"
        autoCapitalize="none"
        autoCorrect={false}
        readOnly={busy}
        value={code}
        onChangeText={type}
        onSubmitEditing={() => submit(code)}
        style={[fk.inp, styles.code, error ? fk.inpErr : null]}
      />
      {error ? (
        <Txt role="alert" aria-live="polite" kind="bodySm" color={C.red} center>
          {error}
        </Txt>
      ) : null}
      <Button label="Подтвердить" busy={busy} disabled={busy || !code} onPress={() => submit(code)} />
      <Txt kind="note" center>
        Нет доступа к аутентификатору? Введите один из резервных кодов — он сработает в этом же поле и
        погаснет навсегда.
      </Txt>
    </>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center' },
  shield: { alignSelf: 'center' },
  code: {
    marginTop: 8,
    marginBottom: 0,
    fontSize: 26,
    fontWeight: '800',
    letterSpacing: 6,
    textAlign: 'center',
    backgroundColor: C.bg2,
  },
});
