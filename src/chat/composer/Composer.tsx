/*
 * Lays out the bottom of a chat: the context of the message above, and below it either the text
 * field or the recording bar, with one action button at the right. The draft lives in `chat.draft`
 * and the recording in `recording.state`; the component subscribes to both and keeps no copy.
 * Typing, closing a line and removing a file all write to the draft store, and the new draft comes
 * back as a render. Sending and saving get only the chat, not the rendered text.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, type TextInput } from 'react-native';

import { useStore } from '@/core/state/store';
import { IconButton } from '@/ui/controls/IconButton';
import { tap } from '@/ui/cues';
import { GrowInput } from '@/ui/form/GrowInput';
import { Column, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { saveEdit } from '../actions/messageActions';
import { type Chat } from '../conversation/chat';
import { send } from '../conversation/sending';
import { LinkDraft } from '../links/LinkDraft';
import { AttachmentStrip } from './AttachmentStrip';
import { attachMenu } from './attachMenu';
import { type Draft, INPUT_MAX, isBlank, shownPreview, withoutEditing } from './draft';
import { DraftLine } from './DraftLine';
import { RecordBar } from './record/RecordBar';
import { RecordButton } from './record/RecordButton';
import { type Recording } from './record/recording';
import { typeText, useLinkPreview } from './typing';

/**
 * Shared by the buttons and the field's least height, so the row stays even while the text has one
 * line.
 */
const BUTTON = 44;

export function Composer({ chat, recording }: { chat: Chat; recording: Recording }) {
  const { mode, rec, hint } = useStore(recording.state);
  const draft = useStore(chat.draft);
  const { text, replyTo, editing } = draft;
  useLinkPreview(chat, draft);

  // Who has just chosen to answer or to edit is about to type; who finds an old draft may only want to read.
  const input = useRef<TextInput>(null);
  // One value stands for both choices, so the effect below watches a single dependency.
  const chosen = replyTo ?? editing;
  // Starts with what the draft holds at mount, so the first run of the effect finds no difference
  // and leaves the keyboard down.
  const chosenBefore = useRef(chosen);
  useEffect(() => {
    if (chosen && chosen !== chosenBefore.current) input.current?.focus();
    // Recorded also when the choice is cleared: choosing the same message again then counts as new
    // and focuses the field.
    chosenBefore.current = chosen;
  }, [chosen]);

  // While recording, the field is unmounted, but its text stays in the draft. `RecordButton` keeps
  // its place in the row when `rec` appears, so React does not remount it as recording starts. It
  // is offered for a blank draft, except in an edit: there an emptied text still shows the
  // checkmark.
  return (
    <Column gap={6}>
      <Above chat={chat} draft={draft} />
      <Row gap={6} style={styles.inputRow}>
        {rec ? (
          <RecordBar rec={rec} onCancel={recording.button.onCancel} />
        ) : (
          <>
            {editing ? null : (
              <IconButton
                bare
                icon="attach"
                label="Прикрепить фото, видео или файл"
                size={BUTTON}
                color={C.mu}
                onPress={() => attachMenu(chat)}
                style={styles.attach}
              />
            )}
            <GrowInput
              ref={input}
              value={text}
              onChangeText={(typed) => typeText(chat, typed)}
              placeholder="Сообщение…"
              aria-label="Текст сообщения"
              maxLength={INPUT_MAX}
              minHeight={BUTTON}
              maxHeight={132}
              style={styles.input}
            />
          </>
        )}
        {rec || (isBlank(draft) && !editing) ? (
          <RecordButton mode={mode} rec={rec} hint={hint} {...recording.button} />
        ) : (
          <IconButton
            icon={editing ? 'checkmark' : 'paper-plane'}
            label={editing ? 'Сохранить изменения' : 'Отправить'}
            size={BUTTON}
            color={C.onAcc}
            onPress={() => void (editing ? saveEdit(chat) : send(chat))}
            style={styles.send}
          />
        )}
      </Row>
    </Column>
  );
}

/** What goes with the text: the message that it edits or answers, its link, its files. */
function Above({ chat, draft }: { chat: Chat; draft: Draft }) {
  const { editing, replyTo, assets } = draft;
  const preview = shownPreview(draft);
  // Merges into the draft as it stands at the press, so fields that are not named keep their
  // current values.
  const change = (fields: Partial<Draft>) => chat.draft.set((now) => ({ ...now, ...fields }));
  // Closing an edit goes through `withoutEditing` rather than `change`, because the message set
  // aside when the edit began has to return with its text, answer and files.
  return (
    <>
      {editing ? (
        <DraftLine
          icon="pencil"
          closeLabel="Отменить редактирование"
          onClose={() => chat.draft.set(withoutEditing)}
        >
          <Txt kind="bodySm" color={C.mu} lines={1}>
            {`Редактирование: ${editing.text || 'подпись к вложению'}`}
          </Txt>
        </DraftLine>
      ) : null}
      {replyTo ? (
        <DraftLine icon="arrow-undo" closeLabel="Отменить ответ" onClose={() => change({ replyTo: null })}>
          <Txt kind="bodySm" color={C.mu} lines={1}>
            {`${replyTo.mine ? 'Вы: ' : ''}${replyTo.text}`}
          </Txt>
        </DraftLine>
      ) : null}
      {preview ? (
        <LinkDraft
          draft={preview}
          onClose={() => {
            tap();
            // Remembers the address instead of clearing the preview. The preview stays hidden
            // while the link is the same, and one for another link can still appear.
            change({ declinedLink: preview.url });
          }}
        />
      ) : null}
      {assets.length ? (
        <AttachmentStrip
          assets={assets}
          onRemove={(asset) => change({ assets: assets.filter((one) => one !== asset) })}
        />
      ) : null}
    </>
  );
}

/**
 * One line of 22 with 20 of padding and 2 of border makes exactly the 44 of `BUTTON`; the limit of
 * 132 leaves room for five lines. `flex-end` keeps the buttons beside the last line as the field
 * grows.
 */
const styles = StyleSheet.create({
  inputRow: { alignItems: 'flex-end', paddingHorizontal: 10 },
  attach: { marginRight: -4 },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: BUTTON / 2,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg3,
    fontSize: 16,
    lineHeight: 22,
    color: C.text,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  send: { borderRadius: BUTTON / 2, borderWidth: 0, backgroundColor: C.acc },
});
