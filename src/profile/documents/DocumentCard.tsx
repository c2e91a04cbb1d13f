/*
 * Draws one kind of document as a panel: its state, the reason for a rejection, a link for
 * applying online, and the buttons to view or upload it. The card keeps no menu state and does no
 * uploading itself. The parent says whether the source menu is open, and the card reports presses
 * back through its callbacks. Choosing a source closes the menu and then hands the parent's upload
 * promise to the card's own action runner, which supplies the busy flag of the upload button.
 */
import { Button } from '@/ui/controls/Button';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { Note } from '@/ui/Note';
import { openExternal } from '@/ui/openExternal';
import { Pill } from '@/ui/Pill';
import { useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DOCUMENT_KINDS, type DocumentKind, type RiderDocument, statusOf } from './kinds';
import { type Source } from './pickDocument';

type DocumentCardProps = {
  kind: DocumentKind;
  /**
   * Absent when the rider has no document of this kind. The pill and the view button then go, and
   * the lower button offers a first upload instead of a replacement.
   */
  document?: RiderDocument;
  highlighted: boolean;
  menuOpen: boolean;
  onMenu: (open: boolean) => void;
  onUpload: (source: Source) => Promise<void>;
  onView: (document: RiderDocument) => void;
};

export function DocumentCard({
  kind,
  document,
  highlighted,
  menuOpen,
  onMenu,
  onUpload,
  onView,
}: DocumentCardProps) {
  const { label, icon, color, description, applyUrl } = DOCUMENT_KINDS[kind];
  const [busy, run] = useAction();
  const tinted = { look: 'tinted', color, grow: true } as const;
  // Builds the press handler for one source. The menu is closed before the upload starts, so the
  // button below is back to its upload or replace label while it is busy.
  const from = (source: Source) => () => {
    onMenu(false);
    void run(() => onUpload(source), { phrase: 'загрузить' });
  };
  // With no document the status is undefined, which differs from APPROVED, so the online link also
  // shows before the first upload. It goes once the document is approved.
  return (
    <Panel style={highlighted && { borderWidth: 1.5, borderColor: color }}>
      <Row gap={10}>
        <IconTile icon={icon} color={color} />
        <Txt role="heading" kind="h2" grow>
          {label}
        </Txt>
        {document ? <Pill {...statusOf(document)} /> : null}
      </Row>
      <Txt kind="bodySm" color={C.mu}>
        {description}
      </Txt>
      {document?.status === 'REJECTED' && document.rejectReason ? (
        <Note icon="alert-circle" color={C.acc}>
          {document.rejectReason}
        </Note>
      ) : null}
      {applyUrl && document?.status !== 'APPROVED' ? (
        <Button
          small
          look="link"
          color={color}
          icon="open-outline"
          label="Оформить онлайн"
          spoken={`Оформить: ${label}`}
          style={{ alignSelf: 'flex-start' }}
          onPress={() => openExternal(applyUrl)}
        />
      ) : null}
      {menuOpen ? (
        <Column>
          <Row>
            <Button grow look="plain" icon="camera" label="Камера" onPress={from('camera')} />
            <Button grow look="plain" icon="images" label="Галерея" onPress={from('gallery')} />
          </Row>
          <Row>
            <Button grow look="plain" icon="document" label="PDF файл" onPress={from('file')} />
            <Button grow look="plain" label="Отмена" onPress={() => onMenu(false)} />
          </Row>
        </Column>
      ) : null}
      <Row>
        {document ? (
          <Button
            {...tinted}
            icon="eye"
            label="Посмотреть"
            spoken={`Посмотреть загруженный документ: ${label}`}
            onPress={() => onView(document)}
          />
        ) : null}
        <Button
          {...tinted}
          busy={busy}
          icon={menuOpen ? 'chevron-up' : document ? 'refresh' : 'cloud-upload'}
          label={menuOpen ? 'Скрыть' : document ? 'Заменить' : 'Загрузить'}
          onPress={() => onMenu(!menuOpen)}
        />
      </Row>
    </Panel>
  );
}
