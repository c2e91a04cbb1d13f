/*
 * Lists the documents an event requires, each as a panel that opens the rider's documents at that
 * kind. requiredKinds turns the event's mixed entries into kinds; each kind then takes its look
 * from DOCUMENT_KINDS and its status from the registration's linked document. Without a
 * registration the list is only informative and shows no status.
 */
import { StyleSheet } from 'react-native';

import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { DOCUMENT_KINDS, statusOf } from '@/profile/documents/kinds';
import { Button } from '@/ui/controls/Button';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { openExternal } from '@/ui/openExternal';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { requiredKinds } from '../entry';
import { type EventRecord } from '../records/event';
import { type Registration } from '../records/registration';
import { docLabel, linkedDoc, openDocuments } from './documents';
import { Section } from './Section';

/**
 * Kinds without an entry here get the plain «Оформить» on their button.
 */
const DOC_APPLY_LABEL: Record<string, string> = { INSURANCE: 'Оформить полис', LICENSE: 'Оформить лицензию' };

type Mine = { myReg?: Registration | null };

function RequiredDoc({ kind, myReg }: Mine & { kind: string }) {
  // A kind that the table does not know still gets a row, with the default icon and colour. It has
  // no description, so the lower block with the apply button is left out.
  const { icon = 'document-outline', color = C.mu, description, applyUrl } = own(DOCUMENT_KINDS, kind) ?? {};
  const label = docLabel(kind);
  // Undefined both when there is no registration and when nothing of this kind is attached; the
  // row's right side tells the two apart by testing myReg.
  const linked = linkedDoc(myReg, kind);
  // For an INSURANCE kind with nothing linked the pill says «Загрузить»; once a document is
  // linked, its own status takes that place. The apply button stays until that status is APPROVED,
  // so a pending or rejected document keeps it.
  const state = linked ? (
    <Pill {...statusOf({ type: kind, status: linked.status })} />
  ) : (
    <Pill label="Загрузить" icon="cloud-upload-outline" color={C.acc} outlined />
  );
  return (
    <Panel flush>
      <ListRow
        title={label}
        icon={icon}
        color={color}
        spoken={`${label} — открыть в документах`}
        right={myReg ? state : undefined}
        onPress={() => openDocuments(kind)}
      />
      {description ? (
        <Column style={styles.about}>
          <Txt kind="note">{description}</Txt>
          {applyUrl && linked?.status !== 'APPROVED' ? (
            <Button
              small
              look="tinted"
              icon="open-outline"
              color={color}
              label={own(DOC_APPLY_LABEL, kind) ?? 'Оформить'}
              spoken={`Оформить: ${label}`}
              onPress={() => openExternal(applyUrl)}
            />
          ) : null}
        </Column>
      ) : null}
    </Panel>
  );
}

type RequiredDocsProps = Mine & { docs: EventRecord['requiredDocs']; title?: string };

/** What the organiser asks for, and for an entered rider how each of his documents stands. */
export function RequiredDocsBlock({ docs, myReg, title = 'Необходимые документы' }: RequiredDocsProps) {
  const kinds = requiredKinds(docs);
  // Without this return the section's title would stand over nothing.
  if (kinds.length === 0) return null;
  return (
    <Section title={title}>
      {kinds.map((kind) => (
        <RequiredDoc key={kind} kind={kind} myReg={myReg} />
      ))}
      {listOf(myReg?.docs).some(({ status }) => status === 'REJECTED') ? (
        <Button look="tinted" icon="refresh" label="Обновить отклонённые документы" onPress={openDocuments} />
      ) : null}
    </Section>
  );
}

const styles = StyleSheet.create({
  about: { alignItems: 'flex-start', paddingHorizontal: 14, paddingBottom: 12 },
});
