/*
 * Edits a draft of one text with its style and colour, and hands it over when Done is pressed.
 * Plain and pill texts are saved at once. Neon and arc take a detour: a hidden ruler measures
 * their pieces, the widths are laid out into an image, and only then is the text saved together
 * with it. The draft lives here, so the story's layers don't change while typing.
 */
import { useState } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { growing } from '@/platform/screen/growing';
import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { Icon, type IconName } from '@/ui/Icon';
import { useKeyboardInset } from '@/ui/keyboard';
import { Row } from '@/ui/layout';
import { showToast } from '@/ui/sheets';
import { C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DoneButton, useWindowTop } from '../DarkWindow';
import { Palette } from './choosers';
import { type StoryTextEntry, type TextLook, typedInto } from './layers';
import { layOutSticker, piecesOf, type StickerImage } from './lettering';
import { glow, LETTERS, pillLook, plainLook } from './letterStyles';
import { Ruler } from './Ruler';

/**
 * preview dresses the input field itself, so the text is typed in roughly the look it will have.
 */
type Look = { label: string; icon: IconName; next: TextLook; preview: (color: string) => TextStyle };

/**
 * The next fields form a ring, plain, pill, neon, arc and plain again, which the one style button
 * walks through. A new look must be linked into it, or it can't be reached.
 */
const LOOKS: Record<TextLook, Look> = {
  plain: { label: 'Обычный', icon: 'text', next: 'pill', preview: plainLook },
  pill: { label: 'Пилюля', icon: 'square', next: 'neon', preview: (color) => pillLook(color, 12) },
  neon: {
    label: 'Неон',
    icon: 'flash',
    next: 'arc',
    preview: (color) => ({ color: '#fff', ...glow(color, 14) }),
  },
  arc: { label: 'Дуга', icon: 'sync', next: 'plain', preview: plainLook },
};

/**
 * img comes only with a neon or arc text that has been measured.
 */
type TextSheetProps = {
  initial: StoryTextEntry;
  onSave: (entry: StoryTextEntry, img?: StickerImage) => void;
};

/** Where a text is written, over the dimmed story. */
export function TextSheet({ initial, onSave }: TextSheetProps) {
  // Read when the sheet opens; a later change of initial would not reach the draft.
  const [entry, setEntry] = useState(initial);
  const [measuring, setMeasuring] = useState(false);
  const paddingTop = useWindowTop();
  const { bottom } = useSafeAreaInsets();
  // With a bottom inset of 34 this gives 42 while the keyboard is closed and 8 while it is open.
  const paddingBottom = (useKeyboardInset() > 0 ? 0 : bottom) + 8; // the window itself ends at the keyboard
  const { value, color, style } = entry;
  const look = LOOKS[style];
  // Blank text needs no measuring: two spaces in neon give null here and are saved without an
  // image.
  const lettered = value.trim() && (style === 'neon' || style === 'arc') ? style : null;

  // Any edit stops a measurement under way. This removes the ruler, so widths of the old text
  // can't be saved with the new one.
  function edit(part: Partial<StoryTextEntry>) {
    setMeasuring(false);
    setEntry({ ...entry, ...part });
  }
  // For lettered styles this only mounts the ruler; the saving follows in measured.
  const saveText = () => (lettered ? setMeasuring(true) : onSave(entry));
  // Clearing the flag removes the ruler, which reports only once in its life. After a failed
  // layout the sheet stays open with its text, and the next press on Done mounts a fresh ruler.
  function measured(img: StickerImage | null) {
    setMeasuring(false);
    if (img) onSave(entry, img);
    else showToast({ text: 'Этот стиль недоступен на устройстве', tone: 'danger' });
  }

  return (
    <View style={[StyleSheet.absoluteFill, styles.veil, { paddingTop, paddingBottom }]}>
      <Row style={styles.top}>
        <Pressable
          role="button"
          aria-label={`Стиль текста: ${look.label}`}
          onPress={() => edit({ style: look.next })}
          style={styles.look}
        >
          <Icon name={look.icon} size={16} color="#fff" />
          <Txt weight="700" color="#fff">
            {look.label}
          </Txt>
        </Pressable>
        <DoneButton onDone={saveText} />
      </Row>
      <View style={styles.middle}>
        <AppTextInput
          key={String(style === 'arc')} // a field cannot change between one line and several
          autoFocus
          allowFontScaling={false}
          aria-label="Ваш текст"
          placeholder="Ваш текст"
          placeholderTextColor="rgba(255,255,255,0.4)"
          multiline={style !== 'arc'}
          value={value}
          onChangeText={(typed) => edit({ value: typedInto(entry, typed) })}
          style={[styles.input, growing, look.preview(color)]}
        />
        {style === 'arc' ? (
          <Txt kind="caption" color={C_DARK.mu}>
            Дуга — одна строка, до 40 знаков
          </Txt>
        ) : null}
      </View>
      <Palette value={color} onChange={(chosen) => edit({ color: chosen })} />
      {measuring && lettered ? (
        <Ruler
          pieces={piecesOf(value, lettered)}
          onMeasured={(widths) => measured(layOutSticker(value, lettered, widths))}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  veil: { backgroundColor: 'rgba(0,0,0,0.75)' },
  top: { justifyContent: 'space-between', paddingLeft: 16, paddingRight: 6 },
  look: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 44,
    paddingHorizontal: 14,
    borderRadius: 22,
    backgroundColor: 'rgba(255,255,255,0.16)',
  },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 10, padding: 20 },
  input: {
    ...LETTERS,
    minWidth: 80,
    maxWidth: '100%',
    flexShrink: 1,
    padding: 10,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
});
