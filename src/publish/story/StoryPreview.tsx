/*
 * Shows the chosen story medium in a box of fixed height and offers the actions on it as buttons.
 * It keeps no state: what is drawn follows from the selection and the disabled flag, and each
 * press goes straight to a callback of the parent. The picture, with any overlay stretched over
 * the same area, lies at the bottom, and the buttons and the length plate float above it. Which
 * tools appear depends on whether there is a picture to show and whether the medium is a video.
 */
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type StorySelection } from './selection';

/**
 * disabled dims and blocks all the buttons together. onDecorate can be reached only while a
 * picture is shown, onCrop only for a photo.
 */
type StoryPreviewProps = {
  selection: StorySelection;
  disabled: boolean;
  onRemove: () => void;
  onDecorate: () => void;
  onCrop: () => void;
  onReplace: () => void;
};

/**
 * Shared by the box and the frame of a decorated story, which is 400 * 9 / 16 = 225 wide, so that
 * the frame fills the box from top to bottom.
 */
const HEIGHT = 400;

export function StoryPreview({
  selection,
  disabled,
  onRemove,
  onDecorate,
  onCrop,
  onReplace,
}: StoryPreviewProps) {
  const { isVideo, durationSec, overlayUri, layersDoc } = selection;
  // A video is represented by its poster. If it has none, the camera icon takes its place and the
  // decorating tool is left out, while removing and replacing still work.
  const picture = isVideo ? selection.thumbUri : selection.uri;
  return (
    <View style={styles.box}>
      {picture ? (
        <View style={layersDoc ? styles.whole : StyleSheet.absoluteFill}>
          <SmartImage uri={picture} label="История" style={StyleSheet.absoluteFill} />
          {overlayUri ? (
            <SmartImage uri={overlayUri} label="Оформление" style={StyleSheet.absoluteFill} />
          ) : null}
        </View>
      ) : (
        <Icon name="videocam-outline" size={44} color={C_DARK.mu2} />
      )}
      <IconButton
        bare
        icon="close"
        label="Убрать медиа"
        color="#fff"
        disabled={disabled}
        onPress={onRemove}
        style={[styles.plate, styles.remove]}
      />
      {isVideo ? (
        <Row gap={4} style={[styles.plate, styles.length]}>
          <Icon name="play" size={12} color="#fff" />
          {durationSec == null ? null : <Txt kind="caption" color="#fff">{`${durationSec}с`}</Txt>}
        </Row>
      ) : null}
      <Row wrap gap={6} style={styles.tools}>
        {picture ? (
          <Tool
            icon="sparkles"
            label="Оформить"
            spoken="Оформить историю"
            disabled={disabled}
            onPress={onDecorate}
          />
        ) : null}
        {isVideo ? null : <Tool icon="crop" label="Обрезать" disabled={disabled} onPress={onCrop} />}
        <View style={styles.last}>
          <Tool icon="swap-horizontal" label="Заменить" disabled={disabled} onPress={onReplace} />
        </View>
      </Row>
    </View>
  );
}

/**
 * spoken is for a label too short to make sense when read aloud; without it the visible label is
 * read.
 */
type ToolProps = { icon: IconName; label: string; spoken?: string; disabled: boolean; onPress: () => void };

/**
 * The callback is called without the press event, so it can't take the event for an argument of
 * its own. The hit slop stretches the 40 high plate to a touch height of 48.
 */
const Tool = ({ icon, label, spoken = label, disabled, onPress }: ToolProps) => (
  <Pressable
    role="button"
    aria-label={spoken}
    disabled={disabled}
    hitSlop={{ top: 4, bottom: 4 }}
    onPress={() => onPress()}
    style={({ pressed }) => [styles.plate, styles.tool, (pressed || disabled) && styles.dim]}
  >
    <Icon name={icon} size={14} color="#fff" />
    <Txt kind="caption" weight="700" color="#fff">
      {label}
    </Txt>
  </Pressable>
);

/**
 * The length plate stands at 56 because a row of tools starts at 8 and is 40 high, which leaves a
 * gap of 8 above it.
 */
const styles = StyleSheet.create({
  box: {
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: T.radius.lg,
    backgroundColor: '#111',
  },
  // A decorated story is shown whole: words near its top or bottom must not look cut off.
  whole: { width: (HEIGHT * 9) / 16, height: HEIGHT },
  plate: { borderRadius: 20, backgroundColor: 'rgba(0,0,0,0.66)' },
  remove: { position: 'absolute', top: 8, right: 8 },
  length: { position: 'absolute', left: 8, bottom: 56, height: 26, paddingHorizontal: 9 },
  tools: { position: 'absolute', left: 8, right: 8, bottom: 8 },
  tool: { flexDirection: 'row', alignItems: 'center', gap: 5, height: 40, paddingHorizontal: 10 },
  last: { marginLeft: 'auto' },
  dim: { opacity: 0.6 },
});
