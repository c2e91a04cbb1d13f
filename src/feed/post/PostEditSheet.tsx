/*
 * Edits a published post in a sheet. The fields show three layers: a snapshot of the post taken at
 * opening, a default team where it has none, and the rider's edits on top. Saving checks the
 * combined draft, sends it, hands the changes to the caller and closes; a failed request leaves
 * the sheet open with the edits in it.
 */
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { useMyTeams } from '@/people/lists';
import { Field, fk, FormSheet, GrowInput } from '@/ui/form';
import { showToast, useAction } from '@/ui/sheets';

import { type Post } from '../records';
import { AudienceField } from './AudienceField';
import { draftFault, draftOf, editBody, type PostDraft, savedChanges } from './edit';
import { VideoLinkField } from './VideoLinkField';

type PostEditSheetProps = {
  post: Post;
  visible: boolean;
  onClose: () => void;
  /**
   * Called after the server has accepted the changes and before onClose.
   */
  onSaved: (changes: Partial<Post>) => void;
};

/** The caption, the link and the audience of a published post. Its pictures stay as they are. */
export function PostEditSheet({ post, visible, onClose, onSaved }: PostEditSheetProps) {
  const { teams } = useMyTeams({ wanted: visible, onFocus: false });
  const [busy, run] = useAction();

  // Filled at each opening, and for another post: a like or a comment meanwhile must not undo what is typed.
  const openFor = visible ? post.id : null;
  const [filled, setFilled] = useState({ openFor, from: draftOf(post) });
  const [edits, setEdits] = useState<Partial<PostDraft>>({});
  // Setting state during rendering makes React render again at once, before the children, so the
  // previous texts do not flash up. Closing changes openFor to null, which drops the edits too.
  if (filled.openFor !== openFor) {
    setFilled({ openFor, from: draftOf(post) });
    setEdits({});
  }
  const edit = (part: Partial<PostDraft>) => setEdits((now) => ({ ...now, ...part }));
  const firstTeam = teams.slice(0, 1).map(({ id }) => String(id));
  // The order decides who wins. Edits come last, so unticking the default team leaves an empty
  // list instead of bringing it back.
  const draft = { ...filled.from, ...(filled.from.teamIds.length === 0 && { teamIds: firstTeam }), ...edits };

  // The default team is left out of the comparison: teams arriving late must not count as the
  // rider's change. Typing a text back to what it was makes the two equal again.
  const changed = JSON.stringify({ ...filled.from, ...edits }) !== JSON.stringify(filled.from);

  function save() {
    const fault = draftFault(draft);
    if (fault) return showToast(fault);
    void run(async () => {
      await write.patch(apiPath`/posts/${post.id}`, editBody(draft));
      onSaved(savedChanges(draft, teams));
      onClose();
    });
  }

  return (
    <FormSheet
      visible={visible}
      onClose={onClose}
      title="Редактировать публикацию"
      submitLabel="Сохранить"
      onSubmit={save}
      busy={busy}
      changed={changed}
    >
      <Field label="Подпись">
        <GrowInput
          aria-label="Подпись"
          placeholder="Подпись…"
          value={draft.caption}
          onChangeText={(caption) => edit({ caption })}
          maxLength={2000}
          autoCapitalize="sentences"
          autoCorrect
          spellCheck
          readOnly={busy}
          maxHeight={200}
          style={fk.inp}
        />
      </Field>
      <VideoLinkField value={draft.link} onChange={(link) => edit({ link })} disabled={busy} />
      <AudienceField
        audience={draft.audience}
        onAudience={(audience) => edit({ audience })}
        teams={teams}
        teamIds={draft.teamIds}
        onTeamIds={(teamIds) => edit({ teamIds })}
        disabled={busy}
      />
    </FormSheet>
  );
}
