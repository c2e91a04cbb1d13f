import { StyleSheet, type ViewProps } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Txt } from '@/ui/Txt';

/** Under white texts and icons on a picture, in both appearances. */
export const overlayGround = { backgroundColor: 'rgba(0,0,0,0.58)' };

/** A few words over a picture. */
export const OverlayChip = ({
  icon,
  text,
  style,
  ...view
}: ViewProps & { icon?: IconName; text: string }) => (
  <Row gap={4} {...view} style={[styles.chip, style]}>
    {icon ? <Icon name={icon} size={11} color="#fff" /> : null}
    <Txt kind="micro" color="#fff" lines={1} maxFontSizeMultiplier={1.2} style={styles.text}>
      {text}
    </Txt>
  </Row>
);

const styles = StyleSheet.create({
  chip: { ...overlayGround, paddingHorizontal: 8, paddingVertical: 3, borderRadius: 10 },
  text: { fontSize: 11, lineHeight: 14 },
});
