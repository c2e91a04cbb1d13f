/*
 * Shows either a button that accepts a document or a notice that it has been accepted. The earlier
 * consent is loaded for the given scope, and a press saves a new one; either of the two is enough
 * for the notice.
 */
import { useState } from 'react';

import { useLoad } from '@/core/load/load';
import { type ConsentScope, isGranted, readConsents, saveConsent } from '@/profile/consents/consents';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** The end of a document that the rider accepts. As long as nothing else is known, it has not been accepted. */
export function Acceptance({ scope, onAccepted }: { scope: ConsentScope; onAccepted?: () => void }) {
  const before = useLoad<boolean>(scope, async (show) => show(isGranted(await readConsents(), scope)));
  const [accepted, setAccepted] = useState(false);
  const [, run] = useAction();

  async function accept() {
    // A falsy result from run ends here: the button stays for another try, and onAccepted is not
    // called.
    if (!(await run(() => saveConsent(scope, true)))) return;
    setAccepted(true);
    onAccepted?.();
  }

  // The local flag switches to the notice right after saving, without loading the consents again.
  if (!accepted && !before.data) return <Button label="Принимаю условия" onPress={accept} />;
  return (
    <Row
      role="status"
      aria-live="polite"
      style={{ minHeight: 48, justifyContent: 'center', borderRadius: 12, backgroundColor: C.grn + '14' }}
    >
      <Icon name="checkmark-circle" color={C.grn} />
      <Txt kind="h2" color={C.grn}>
        Вы приняли условия
      </Txt>
    </Row>
  );
}
