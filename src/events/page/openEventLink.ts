import { webAddress } from '@/core/links/links';
import { openExternal } from '@/ui/openExternal';

/** Organisers type their links as they would say them, "t.me/taganay". */
export const openEventLink = (typed: string | null | undefined): void =>
  openExternal(webAddress(typed ?? ''));
