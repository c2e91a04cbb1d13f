import {
  type ChatAttachmentDraft,
  type ChatMessage,
  type LinkPreview,
  MEDIA_PER_MSG,
  type Quote,
} from '../records';

export const TEXT_MAX = 2000;
/** The field takes more than can be sent: a pasted text is refused with a word, not cut in silence. */
export const INPUT_MAX = 2200;

export type LinkPreviewDraft = { url: string; loading: boolean; data?: LinkPreview | null };

/** What becomes a message. */
type Content = { text: string; replyTo: Quote | null; assets: ChatAttachmentDraft[] };

/** What the composer holds. */
export type Draft = Content & {
  editing: ChatMessage | null;
  preview: LinkPreviewDraft | null;
  /** The link whose preview the rider has closed. */
  declinedLink: string | null;
  /** The message that was being written when an edit began. It returns when the edit ends. */
  aside: Content | null;
};

export const EMPTY_DRAFT: Draft = {
  text: '',
  replyTo: null,
  editing: null,
  assets: [],
  preview: null,
  declinedLink: null,
  aside: null,
};

export const isBlank = ({ text, assets }: Draft): boolean => !text.trim() && !assets.length;

/** What does not fit into one message is left out. */
export const withAssets = (draft: Draft, added: ChatAttachmentDraft[]): Draft => ({
  ...draft,
  assets: [...draft.assets, ...added].slice(0, MEDIA_PER_MSG),
});

const contentOf = ({ text, replyTo, assets }: Draft): Content => ({ text, replyTo, assets });

export const withEditing = (draft: Draft, editing: ChatMessage, text = editing.text ?? ''): Draft => ({
  ...draft,
  editing,
  text,
  replyTo: null,
  assets: [],
  aside: draft.editing ? draft.aside : contentOf(draft),
});

export function withoutEditing(draft: Draft): Draft {
  const { text, replyTo, assets } = draft.aside ?? EMPTY_DRAFT;
  const before = { ...draft, editing: null, aside: null, text, replyTo: draft.replyTo ?? replyTo, assets };
  return withAssets(before, draft.assets);
}

/** A refused message comes back only where it covers nothing that the rider has begun since. */
export const hasRoomFor = ({ editing, text, assets }: Draft, refused: Content): boolean =>
  !editing && !(text && refused.text) && !(assets.length && refused.assets.length);

export const withTakenBack = (draft: Draft, refused: Content): Draft => ({
  ...draft,
  text: draft.text || refused.text,
  assets: draft.assets.length ? draft.assets : refused.assets,
  replyTo: draft.replyTo ?? (isBlank(draft) ? refused.replyTo : null),
});

/** What waits for a rider who leaves the chat. An answer or an edit is none before something is typed. */
export function worthKeeping(draft: Draft): Draft {
  const { editing, text } = draft;
  const written = editing && text === (editing.text ?? '') ? withoutEditing(draft) : draft;
  return isBlank(written) && !written.editing ? EMPTY_DRAFT : written;
}

/** What has waited, with what has been put into the composer before it was found. */
export const withWaiting = (draft: Draft, waiting: Draft): Draft =>
  withAssets({ ...waiting, text: draft.text || waiting.text }, draft.assets);

/** The preview that the composer shows: not one that was closed, nor one that came back empty. */
export const shownPreview = ({ preview, declinedLink }: Draft): LinkPreviewDraft | null =>
  preview && preview.url !== declinedLink && (preview.loading || preview.data) ? preview : null;
