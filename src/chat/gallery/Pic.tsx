import { Image } from 'expo-image';
import { StyleSheet } from 'react-native';

import { useImageRetry } from '@/ui/media/imageRetry';

import { type ShownFile } from './shownFile';

/** Kept by the file's id: its address may be signed anew with every answer. */
function sourceOf({ id, uri, url, thumbUrl }: ShownFile, whole: boolean) {
  if (uri) return { uri };
  const preview = whole ? null : thumbUrl;
  const address = preview || url;
  return address ? { uri: address, cacheKey: `${id ?? address}${preview ? '_t' : ''}` } : null;
}

/** Fills its parent with the file's preview, or fits the `whole` picture into it. */
export function Pic({ file, whole = false }: { file: ShownFile; whole?: boolean }) {
  const [tries, failed] = useImageRetry(String(file.id ?? file.uri ?? file.url));
  return (
    <Image
      key={tries}
      accessibilityLabel=""
      source={sourceOf(file, whole)}
      contentFit={whole ? 'contain' : 'cover'}
      cachePolicy="memory-disk"
      transition={0}
      onError={failed}
      style={StyleSheet.absoluteFill}
    />
  );
}
