/*
 * Shows one picture over a dark full-window backdrop, with its title and a close button above it.
 * The viewer holds no state: the parent mounts it to open it and unmounts it when onClose is
 * called.
 */
import { StyleSheet } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { ModalWindow } from '@/ui/sheets/ModalWindow';
import { Txt } from '@/ui/Txt';

/** Whether the viewer can show it. Anything else opens outside the app. */
export const isPicture = (url: string): boolean => /\.(jpe?g|png|webp|heic|heif)(\?|$)/i.test(url);

/**
 * The close button, a press anywhere on the picture area and the modal window itself share one
 * onClose, so the parent has a single place to clear what is viewed.
 */
export function DocumentViewer({ url, label, onClose }: { url: string; label: string; onClose: () => void }) {
  // The insets become padding inside the backdrop, so the dark colour still reaches the screen
  // edges while the bar keeps clear of them.
  const { top, bottom } = useSafeAreaInsets();
  return (
    <ModalWindow label={label} onClose={onClose}>
      <Animated.View entering={FadeIn} style={[styles.window, { paddingTop: top, paddingBottom: bottom }]}>
        <Row style={styles.bar}>
          <Txt kind="h1" color="#fff" grow lines={1}>
            {label}
          </Txt>
          <IconButton bare icon="close" label="Закрыть" color="#fff" size={48} onPress={onClose} />
        </Row>
        <Pressable role="button" aria-label="Закрыть просмотр" style={styles.fill} onPress={onClose}>
          <SmartImage uri={url} label={label} fit="contain" style={styles.fill} />
        </Pressable>
      </Animated.View>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: 'rgba(0,0,0,0.94)' },
  bar: { paddingLeft: 16, paddingRight: 4, paddingVertical: 4 },
  fill: { flex: 1 },
});
