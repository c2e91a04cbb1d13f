/*
 * Frames one line of context above the composer's field, with an icon, the caller's content and a
 * close button; what closing means is left to `onClose`.
 */
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { IconButton } from '@/ui/controls/IconButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C } from '@/ui/theme';

/**
 * `closeLabel` is the close button's only wording, as it shows just an icon, so it should say what
 * is cancelled.
 */
type DraftLineProps = { icon: IconName; closeLabel: string; onClose: () => void; children: ReactNode };

/** A line above the field: what the message answers, edits or will show. */
export const DraftLine = ({ icon, closeLabel, onClose, children }: DraftLineProps) => (
  <Row gap={12} style={styles.line}>
    <Icon name={icon} size={18} color={C.accTxt} />
    <Row grow>{children}</Row>
    <IconButton bare icon="close" label={closeLabel} size={36} color={C.mu} onPress={onClose} />
  </Row>
);

const styles = StyleSheet.create({ line: { paddingLeft: 20, paddingRight: 14 } });
