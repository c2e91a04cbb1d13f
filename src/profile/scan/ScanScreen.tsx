import { useGoBack } from '@/core/links/goBack';
import { canScanQr, getVC } from '@/ui/qr/scanning';
import { Screen } from '@/ui/screen';

import { Notice } from './Notice';
import { Scanner } from './Scanner';

export function ScanScreen() {
  const goBack = useGoBack();
  const kit = canScanQr() ? getVC() : null;
  return (
    <Screen bare>
      {kit ? (
        <Scanner kit={kit} onClose={goBack} />
      ) : (
        <Notice
          icon="qr-code-outline"
          title="Сканер пока недоступен"
          text="Откройте обычную камеру телефона и наведите на код — ссылка откроется в приложении."
          button="Понятно"
          onPress={goBack}
        />
      )}
    </Screen>
  );
}
