/*
 * Puts together a new post and hands it to publication. Files live in their own store, while text
 * and audience are kept as `edits` laid over defaults that are recomputed from the subject and the
 * club list on each render. `usePublication` receives the whole draft, can put a saved one back
 * through `fill`, and runs the sending. `publish` is the one way out, for both the button and the
 * retry.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { useStore } from '@/core/state/store';
import { extKindOf } from '@/feed/externalVideo/links';
import { AudienceField } from '@/feed/post/AudienceField';
import { draftFault } from '@/feed/post/edit';
import { VideoLinkField } from '@/feed/post/VideoLinkField';
import { useMyTeams } from '@/people/lists';
import { Field, TextField } from '@/ui/form/fields';
import { GrowInput } from '@/ui/form/GrowInput';
import { fk } from '@/ui/form/styles';
import { showToast } from '@/ui/sheets';

import { ComposerPage } from '../ComposerPage';
import { revived } from '../draftFile';
import { PublishButton } from '../PublishButton';
import { type Unpublished } from '../unpublished';
import { type Revived, usePublication } from '../usePublication';
import { useUnsaved } from '../useUnsaved';
import {
  metaOf,
  type NewPost,
  type PostDraftAsset,
  type PostParams,
  subjectOf,
  untouchedPost,
} from './draft';
import { FileStrip } from './FileStrip';
import { newPostFiles } from './postFiles';
import { sendPost } from './sendPost';

/** What outlives the app: with its subject, or a club's post would open again as one for everybody. */
type PostInWork = { subject: PostParams; edits: Partial<NewPost>; assets: PostDraftAsset[] };

/**
 * Blank text does not count, and neither does a chosen audience: with no files, edits of only
 * `audience` or a caption of spaces make no draft. The defaults are needed because saved edits
 * hold only the fields that were touched.
 */
const hasText = ({ caption = '', place = '', link = '' }: Partial<NewPost>) =>
  [caption, place, link].some((text) => text.trim() !== '');

/**
 * Lost files are dropped and the rest kept in order: of three with one gone, two come back and
 * `isWhole` is false. The draft is null only when neither a file nor any text is left, so a draft
 * of text alone comes back whole.
 */
async function revive({ draft, triedAt }: Unpublished<PostInWork>): Promise<Revived<PostInWork>> {
  const files = await Promise.all(draft.assets.map((asset) => revived(asset, triedAt)));
  const assets = files.filter((asset) => asset !== null);
  return {
    draft: assets.length || hasText(draft.edits) ? { ...draft, assets } : null,
    isWhole: assets.length === draft.assets.length,
  };
}

export function PostComposer({ params, onDone }: { params: PostParams; onDone?: () => void }) {
  // The function is passed, not called, so one store is made for the life of the composer. No
  // setter is needed, as changes go through the store.
  const [files] = useState(newPostFiles);
  const { assets, adding, trimming } = useStore(files.state);

  // What the rider has set lies over what follows from the list of clubs, however late that comes.
  const { teams, loading, error, reload } = useMyTeams({ onFocus: false });
  // Read from the address once, at the start; after that only `fill` replaces it, with the subject
  // that a saved draft was written for.
  const [subject, setSubject] = useState(() => subjectOf(params));
  const [edits, setEdits] = useState<Partial<NewPost>>({});
  const edit = (part: Partial<NewPost>) => setEdits((now) => ({ ...now, ...part }));
  // For club 7 this gives the audience ALL while `teams` is empty, and CLUB with team 7 as soon as
  // that club appears in the list. Keeping the defaults out of `edits` is what lets them follow
  // the list without overwriting a choice.
  const untouched = untouchedPost(subject, teams);
  const post = { ...untouched, ...edits };
  // Meant for one club, it must not go to everybody because the list of clubs is not there.
  const isUndecided =
    Boolean(subject.clubTeamId) &&
    untouched.audience !== 'CLUB' &&
    !edits.audience &&
    (loading || Boolean(error));

  const hasDraft = assets.length > 0 || hasText(post);
  // In `fits`, undefined ids vanish from the JSON, so a composer opened without a subject compares
  // as '{}' and accepts any saved draft, while one opened for a ride accepts only a draft with the
  // same ids. Comparing strings relies on `subjectOf` listing its keys in a fixed order.
  const publication = usePublication<PostInWork>('post', {
    draft: hasDraft ? { subject, edits, assets } : null,
    // Whoever comes to post about a ride does not find an old post about something else.
    fits: (left) => ['{}', JSON.stringify(left.subject)].includes(JSON.stringify(subject)),
    revive,
    // Without a post this returns the composer to what the address asked for. `files.fill` also
    // moves its key counter on, so after restored keys 2 and 5 the next file gets 6 and cannot
    // share a key.
    fill(post) {
      setSubject(post?.subject ?? subjectOf(params));
      setEdits(post?.edits ?? {});
      files.fill(post?.assets ?? []);
    },
    onDone,
  });
  const { busy } = publication;
  useUnsaved(hasDraft, publication);
  // A file is required even when there is a video link. Adding and trimming must finish first: a
  // trim replaces the asset's `uri` when it ends, so starting earlier would send the untrimmed
  // video.
  const isComplete = assets.length > 0 && !adding && trimming === null;
  function publish() {
    // Needed besides the button's `disabled`, because `onRetry` calls this function directly.
    if (!isComplete) return;
    if (isUndecided) {
      // Undecided means the list is either still loading or has failed; only a failed one is asked
      // for again.
      if (!loading) void reload();
      const text = 'Ваши клубы ещё не загрузились. Подождите или выберите, кто увидит публикацию';
      return showToast({ text, tone: 'info' });
    }
    const fault = draftFault(post);
    if (fault) return showToast(fault);
    // Once in `edits`, the audience no longer follows the defaults, so a club list that changes
    // during the upload cannot switch it.
    edit({ audience: post.audience }); // what is being sent stays on the screen
    // The callback holds the assets, post and subject of this render, so what is typed later does
    // not get into this sending. Pressing publish or retry again takes the values current at that
    // time.
    void publication.start(assets.length, (attempt) => sendPost(assets, metaOf(post, subject), attempt));
  }

  return (
    <>
      <ComposerPage error={publication.error} onRetry={publish}>
        <FileStrip files={files} publishing={busy} />
        <Field label="Подпись">
          <GrowInput
            aria-label="Подпись"
            placeholder="Что за заезд? Трасса, техника, впечатления…"
            value={post.caption}
            onChangeText={(caption) => edit({ caption })}
            maxLength={2000}
            readOnly={busy}
            maxHeight={200}
            style={fk.inp}
          />
        </Field>
        <TextField
          label="Место"
          placeholder="Например: Сыростан, карьер"
          value={post.place}
          onChangeText={(place) => edit({ place })}
          maxLength={200}
          readOnly={busy}
        />
        <VideoLinkField
          label="Ссылка на видео (необязательно)"
          value={post.link}
          onChange={(link) => edit({ link })}
          disabled={busy}
        />
        {extKindOf(post.link) === 'BAD' ? null : (
          <Text style={[fk.note, styles.rights]}>
            Видео останется на стороннем сервисе — в публикации появится ссылка. Размещая её, вы
            подтверждаете, что контент не нарушает права третьих лиц и законодательство РФ. Права на видео
            принадлежат их владельцам.
          </Text>
        )}
        <AudienceField
          audience={isUndecided ? null : post.audience}
          onAudience={(audience) => edit({ audience })}
          teams={teams}
          teamIds={post.teamIds}
          onTeamIds={(teamIds) => edit({ teamIds })}
          disabled={busy}
        />
        {post.audience === 'CLUB' ? (
          <Text style={fk.note}>
            {teams.length > 0
              ? 'Публикацию увидят только участники выбранных сообществ — можно отметить несколько'
              : 'Вы пока не состоите в клубе или команде'}
          </Text>
        ) : null}
      </ComposerPage>
      <PublishButton
        label={assets.length > 0 ? undefined : 'Добавьте фото или видео'}
        disabled={!isComplete}
        state={publication}
        onPress={publish}
        onCancel={publication.cancelUpload}
      />
    </>
  );
}

const styles = StyleSheet.create({ rights: { marginTop: -4, marginBottom: 16 } });
