import { type ShareText } from './shareText.types';

export const shareText: ShareText = async (text, title) => {
  if (!navigator.share) {
    await navigator.clipboard.writeText(text);
    return 'copied';
  }
  await navigator.share({ text, title }).catch((error: Error) => {
    if (error.name !== 'AbortError') throw error; // closing the sheet is no failure
  });
  return 'shared';
};
