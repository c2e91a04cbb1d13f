import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Txt } from '@/ui/Txt';

import { ExternalMark } from './ExternalMark';
import { serviceOf } from './links';
import { openExternalVideo } from './openExternalVideo';

type BadgeProps = { url?: string | null; kind?: string | null; style?: StyleProp<ViewStyle> };

/** Lies over a post's picture and leads to its whole video. */
export const ExternalVideoBadge = ({ url, kind, style }: BadgeProps) =>
  url ? (
    <Pressable
      role="link"
      aria-label={`Полное видео на ${serviceOf(kind)?.label ?? 'внешнем сервисе'}`}
      hitSlop={{ top: 8, bottom: 8 }}
      onPress={() => openExternalVideo(url, kind)}
      style={[styles.pill, style]}
    >
      <ExternalMark kind={kind} size={18} />
      <Txt kind="caption" weight="700" color="#fff" maxFontSizeMultiplier={1.2}>
        Полное видео
      </Txt>
      <Icon name="chevron-forward" size={12} color="#fff" />
    </Pressable>
  ) : null;

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 30,
    paddingHorizontal: 8,
    borderRadius: 15,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,255,255,0.3)',
    backgroundColor: 'rgba(0,0,0,0.62)',
  },
});
