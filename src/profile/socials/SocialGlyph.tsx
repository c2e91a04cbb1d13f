import { type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { C } from '@/ui/theme';

import { DzenMark, type MarkProps, MaxMark, OkMark, RutubeMark, TelegramMark, VkVideoMark } from './marks';
import { type SocialKey, socialOf } from './socials';

const GLYPHS: Record<SocialKey, IconName | ComponentType<MarkProps>> = {
  telegram: TelegramMark,
  max: MaxMark,
  whatsapp: 'logo-whatsapp',
  vk: 'logo-vk',
  ok: OkMark,
  youtube: 'logo-youtube',
  rutube: RutubeMark,
  vkvideo: VkVideoMark,
  dzen: DzenMark,
  tiktok: 'logo-tiktok',
  instagram: 'logo-instagram',
  site: 'globe-outline',
};

/** A network's icon, in its colour. Nothing for one that the app does not know. */
export function SocialGlyph({ platform, size = 20 }: { platform: string; size?: number }) {
  const social = socialOf(platform);
  if (!social) return null;
  const Glyph = GLYPHS[social.key];
  const look = { size, color: social.color };
  return typeof Glyph === 'string' ? <Icon name={Glyph} {...look} /> : <Glyph {...look} />;
}

/** The icon on a disc of its tint. */
export function SocialTile({ platform, size = 38 }: { platform: string; size?: number }) {
  const color = socialOf(platform)?.color ?? C.mu;
  const disc = { width: size, height: size, borderRadius: size / 2 };
  return (
    <View style={[styles.tile, disc, { backgroundColor: color + '1a', borderColor: color + '33' }]}>
      <SocialGlyph platform={platform} size={size / 2} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center', borderWidth: 1 },
});
