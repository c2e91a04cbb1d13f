import { type IconName } from '@/ui/Icon';

type DocOption = { type: string; label: string; icon: IconName };

/** What an organiser may ask of the riders. A licence is the same file of theirs for every event. */
export const DOC_OPTIONS: DocOption[] = [
  { type: 'MEDICAL', label: 'Медицинская справка', icon: 'medkit' },
  { type: 'INSURANCE', label: 'Полис страхования', icon: 'shield-checkmark' },
  { type: 'LICENSE', label: 'Спортивная лицензия', icon: 'document-text' },
  { type: 'PARENT_CONSENT', label: 'Согласие законного представителя', icon: 'people' },
];
export const TOUR_DOCS = DOC_OPTIONS.slice(0, 3);

/** The record of an event names them by their codes, or as records. */
export const docCodes = (docs: readonly (string | { type: string } | null)[] | null | undefined): string[] =>
  (docs ?? []).flatMap((doc) => (typeof doc === 'string' ? doc : doc?.type) || []);
