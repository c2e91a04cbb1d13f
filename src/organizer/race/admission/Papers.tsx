import { StyleSheet } from 'react-native';

import { listOf } from '@/core/api/record';
import { webAddress } from '@/core/links/links';
import { own } from '@/core/ownKey';
import { type Booking } from '@/events/records/registration';
import { openInAppBrowser } from '@/platform/screen/inAppBrowser';
import { DOCUMENT_KINDS, DOCUMENT_STATUSES } from '@/profile/documents/kinds';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { showToast, useAction } from '@/ui/sheets';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type EntryActions, type Verdict } from './actions';

const NO_FILE = { label: 'Нет файла', icon: 'ellipse-outline', color: C.mu2 } as const;
const docMeta = (status: string | null | undefined) => own(DOCUMENT_STATUSES, status) ?? NO_FILE;

/** The address is a rider's upload: nothing but a web page is opened. */
async function show(fileUrl: string) {
  const address = webAddress(fileUrl);
  try {
    if (address) return await openInAppBrowser(address, { toolbarColor: C.bg, controlsColor: C.acc });
  } catch {
    // Told below.
  }
  showToast({ text: 'Не удалось открыть файл', tone: 'danger' });
}

type DocLineProps = {
  name: string;
  status?: string | null;
  fileUrl?: string | null;
  review: (verdict: Verdict) => Promise<unknown>;
};

function DocLine({ name, status, fileUrl, review }: DocLineProps) {
  const [busy, run] = useAction();
  const { label, icon, color } = docMeta(status);
  const judge = (verdict: Verdict) => {
    const tint = docMeta(verdict).color;
    return {
      color: status === verdict ? C.bg : readable(tint),
      style: { borderWidth: 0, backgroundColor: status === verdict ? tint : tint + '1f' },
      disabled: busy,
      onPress: () => void run(() => review(verdict)),
    };
  };
  return (
    <Row>
      <Icon name={icon} color={readable(color)} />
      <Column grow gap={0}>
        <Txt weight="700" lines={1}>
          {name}
        </Txt>
        <Txt kind="caption" color={readable(color)}>
          {label}
        </Txt>
      </Column>
      {fileUrl ? (
        <>
          <IconButton icon="eye-outline" label={`Показать: ${name}`} onPress={() => void show(fileUrl)} />
          <IconButton icon="checkmark" label={`Принять: ${name}`} {...judge('APPROVED')} />
          <IconButton icon="close" label={`Отклонить: ${name}`} {...judge('REJECTED')} />
        </>
      ) : null}
    </Row>
  );
}

export function Papers({
  entry,
  isFree,
  actions,
}: {
  entry: Booking;
  isFree: boolean;
  actions: EntryActions;
}) {
  const docs = listOf(entry.docs);
  if (isFree && docs.length === 0) return null;
  return (
    <Column style={styles.papers}>
      <Txt kind="label" color={C.mu2}>
        {isFree ? 'Документы' : 'Документы и оплата'}
      </Txt>
      {docs.map(({ documentId, document, status }, i) => (
        <DocLine
          key={i}
          name={own(DOCUMENT_KINDS, document?.type)?.shortLabel ?? (document?.type || 'Документ')}
          status={status}
          fileUrl={document?.fileUrl}
          review={(verdict) => actions.reviewDoc(documentId ?? '', verdict)}
        />
      ))}
      {isFree ? null : (
        <DocLine
          name="Чек оплаты"
          status={entry.paymentDocStatus}
          fileUrl={entry.paymentDocUrl}
          review={actions.reviewPaymentDoc}
        />
      )}
    </Column>
  );
}

const styles = StyleSheet.create({ papers: { paddingTop: 10, borderTopWidth: 1, borderTopColor: C.brd } });
