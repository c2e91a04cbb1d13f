import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

/** A start list needs a name: the way to the profile for a rider without one. */
export const NameMissing = ({ text, link }: { text: string; link: string }) => (
  <Row style={styles.strip}>
    <Icon name="person-circle-outline" size={20} color={readable(C.gold)} />
    <Txt kind="bodySm" grow>
      {text}
    </Txt>
    <Button small look="link" color={C.gold} label={link} onPress={() => router.navigate('/profile')} />
  </Row>
);

const styles = StyleSheet.create({
  strip: {
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: T.radius.md,
    backgroundColor: C.gold + '18',
  },
});
