import { Image, type ImageErrorEventData, type ImageLoadEventData, type ImageProps } from 'expo-image';
import { useState } from 'react';
import { type StyleProp, type ImageStyle } from 'react-native';

import { directOf, mediaUri } from '@/core/api/mediaHosts';

import { useImageRetry } from './imageRetry';

type SmartImageProps = {
  /** As the server gave it. */
  uri?: string | null;
  style?: StyleProp<ImageStyle>;
  fit?: ImageProps['contentFit'];
  onLoad?: (event: ImageLoadEventData) => void;
  /** All attempts have failed. */
  onError?: (error: ImageErrorEventData) => void;
  recyclingKey?: string;
  priority?: ImageProps['priority'];
  thumbhash?: string | null;
  /** It fades in for that long. */
  fadeMs?: number;
  /** What it shows. Without it, screen readers pass it by. */
  label?: string;
};

/** A picture of the server: kept on the phone, and tried again where the network is poor. */
export function SmartImage({
  uri,
  style,
  fit = 'cover',
  onLoad,
  onError,
  recyclingKey = uri ?? undefined,
  priority,
  thumbhash,
  fadeMs = 0,
  label = '',
}: SmartImageProps) {
  const [tries, retry, rounds] = useImageRetry(uri, onError);
  const [host, setHost] = useState({ uri, rounds, direct: false });
  if (host.uri !== uri || host.rounds !== rounds) setHost({ uri, rounds, direct: false });

  const direct = directOf(uri);
  const shown = host.direct ? direct : mediaUri(uri);
  const failed = (error: ImageErrorEventData) => {
    if (shown === direct) retry(error);
    else setHost({ uri, rounds, direct: true });
  };
  return (
    <Image
      key={tries}
      accessibilityLabel={label}
      source={shown || null}
      style={style}
      contentFit={fit}
      placeholder={thumbhash ? { thumbhash } : null}
      placeholderContentFit={fit}
      cachePolicy="memory-disk"
      transition={fadeMs}
      recyclingKey={recyclingKey}
      priority={priority}
      onLoad={onLoad}
      onError={failed}
    />
  );
}

const PREFETCH_LIMIT = 12;

/** Loads pictures before they are shown. */
export function prefetchImages(addresses?: readonly (string | null | undefined)[] | null): void {
  const wanted = (addresses ?? []).filter((uri) => typeof uri === 'string' && uri !== '');
  const uris = wanted.slice(0, PREFETCH_LIMIT).map((uri) => mediaUri(uri as string));
  if (uris.length > 0) Image.prefetch(uris, 'memory-disk').catch(() => {}); // shown later, loaded then
}
