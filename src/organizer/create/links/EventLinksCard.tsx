import { useState } from 'react';
import { Text } from 'react-native';

import { CHAT_KINDS, chatKindOf } from '@/events/page/chatKinds';
import { type ChatLink, type EventRegulation } from '@/events/records/links';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Chips, FileRow, fk, Label, useNewLine } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { C } from '@/ui/theme';

import { DashedRow, LinkField } from '../fields';
import { type Merge } from '../form';
import { type Links, pickRegulationFile } from './requests';

type EventLinksCardProps = {
  accent?: string;
  regulation?: EventRegulation | null;
  pendingFileName?: string | null;
  uploading?: boolean;
  regulationUrl: string;
  onChangeRegulationUrl: (text: string) => void;
  onPickFile: () => void;
  onClearRegulation: () => void;
  chatLinks?: readonly ChatLink[];
  onChangeChatLinks: (links: ChatLink[]) => void;
};

export function EventLinksCard(props: EventLinksCardProps) {
  const { accent = C.acc, chatLinks = [], onChangeChatLinks } = props;
  const line = useNewLine(chatLinks, onChangeChatLinks);
  return (
    <>
      <Label>Регламент соревнования</Label>
      <Regulation {...props} accent={accent} />
      <Label>Чаты и группы участников</Label>
      {line.rows.map(({ kind, url }, at) => {
        const { label, icon } = chatKindOf(kind);
        const remove = () => onChangeChatLinks(chatLinks.filter((_, i) => i !== at));
        return (
          <FileRow
            key={at}
            filled
            icon={icon}
            accent={accent}
            title={label}
            sub={url}
            actions={
              <IconButton bare icon="close" color={C.mu} label={`Удалить ссылку ${label}`} onPress={remove} />
            }
          />
        );
      })}
      <NewChatLink key={line.round} accent={accent} line={line} />
      <Text style={fk.note}>Ссылки увидят участники в карточке соревнования.</Text>
    </>
  );
}

/** The card for a form whose event does not exist yet: nothing is sent from it. */
export const linksOfNewEvent = (links: Links, set: Merge<Links>): EventLinksCardProps => ({
  pendingFileName: links.pendingFile && (links.pendingFile.fileName || 'reglament.pdf'),
  regulationUrl: links.regulationUrl,
  chatLinks: links.chatLinks,
  onChangeRegulationUrl: (regulationUrl) => set({ regulationUrl }),
  onChangeChatLinks: (chatLinks) => set({ chatLinks }),
  onClearRegulation: () => set({ pendingFile: null, regulationUrl: '' }),
  async onPickFile() {
    const pendingFile = await pickRegulationFile();
    if (pendingFile) set({ pendingFile, regulationUrl: '' });
  },
});

function Regulation({ accent, regulation, pendingFileName, uploading, ...props }: EventLinksCardProps) {
  if (regulation?.kind === 'FILE' || pendingFileName) {
    return (
      <FileRow
        filled
        icon="document-text"
        accent={accent}
        title={pendingFileName || regulation?.name || 'Регламент'}
        sub={regulation ? 'Файл прикреплён к соревнованию' : 'Будет прикреплён при публикации'}
        actions={
          <IconButton
            bare
            icon="trash-outline"
            color={C.mu}
            label="Удалить файл регламента"
            busy={uploading}
            onPress={props.onClearRegulation}
          />
        }
      />
    );
  }
  return (
    <>
      <FileRow
        icon="cloud-upload-outline"
        accent={accent}
        title="Прикрепить файл регламента"
        sub="PDF, DOC, DOCX или RTF, до 10 МБ"
        busy={uploading}
        onPress={props.onPickFile}
      />
      <Text style={fk.hint}>или укажите ссылку на официальный документ</Text>
      <LinkField
        aria-label="Ссылка на регламент"
        placeholder="https://…"
        value={props.regulationUrl}
        onChangeText={props.onChangeRegulationUrl}
      />
    </>
  );
}

const FIRST_KIND = 'TELEGRAM';

type NewChatLinkProps = { accent: string; line: ReturnType<typeof useNewLine<ChatLink>> };

function NewChatLink({ accent, line }: NewChatLinkProps) {
  const [open, setOpen] = useState(false);
  const [kind, setKind] = useState(FIRST_KIND);
  function put(text: string, chosen = kind) {
    const url = text.trim();
    setKind(chosen);
    line.type(text, url ? { kind: chosen, url } : undefined);
  }
  function add() {
    if (!line.item) return;
    line.add();
    setKind(FIRST_KIND);
    setOpen(false);
  }
  if (!open)
    return (
      <DashedRow icon="add" label="Добавить чат или группу" accent={accent} onPress={() => setOpen(true)} />
    );
  return (
    <Column gap={0} style={{ marginBottom: 10 }}>
      <Chips items={CHAT_KINDS} value={kind} accent={accent} onChange={(chosen) => put(line.text, chosen)} />
      <LinkField
        autoFocus
        aria-label="Ссылка на чат"
        returnKeyType="done"
        placeholder={chatKindOf(kind).hint}
        value={line.text}
        onChangeText={(text) => put(text)}
        onSubmitEditing={add}
      />
      <Row>
        <Button
          grow
          small
          look="plain"
          label="Отмена"
          onPress={() => {
            put('');
            setOpen(false);
          }}
        />
        <Button grow small label="Добавить" color={accent} onPress={add} />
      </Row>
    </Column>
  );
}
