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

/** What the composer holds. */
export type Draft = {
  text: string;
  replyTo: Quote | null;
  editing: ChatMessage | null;
  assets: ChatAttachmentDraft[];
  preview: LinkPreviewDraft | null;
  /** The link whose preview the rider has closed. */
  declinedLink: string | null;
};

export const EMPTY_DRAFT: Draft = {
  text: '',
  replyTo: null,
  editing: null,
  assets: [],
  preview: null,
  declinedLink: null,
};

export const isBlank = ({ text, assets }: Draft): boolean => !text.trim() && !assets.length;

/** What does not fit into one message is left out. */
export const withAssets = (draft: Draft, added: ChatAttachmentDraft[]): Draft => ({
  ...draft,
  assets: [...draft.assets, ...added].slice(0, MEDIA_PER_MSG),
});

export const withEditing = (draft: Draft, editing: ChatMessage): Draft => ({
  ...draft,
  editing,
  text: editing.text ?? '',
  replyTo: null,
  assets: [],
});

export const withoutEditing = (draft: Draft): Draft => ({ ...draft, editing: null, text: '' });

/** A refused message comes back, but never over what the rider has begun since. */
export const withTakenBack = (draft: Draft, refused: Pick<Draft, 'text' | 'assets'>): Draft => ({
  ...draft,
  text: draft.text || refused.text,
  assets: draft.assets.length ? draft.assets : refused.assets,
});

/** The preview that the composer shows: not one that was closed, nor one that came back empty. */
export const shownPreview = ({ preview, declinedLink }: Draft): LinkPreviewDraft | null =>
  preview && preview.url !== declinedLink && (preview.loading || preview.data) ? preview : null;
