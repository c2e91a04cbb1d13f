import { Share } from 'react-native';

import { type ShareText } from './shareText.types';

export const shareText: ShareText = async (message, title) => {
  await Share.share({ message, title });
  return 'shared';
};
