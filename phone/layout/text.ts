import { type TextStyle } from 'react-native';
import type { Node } from 'yoga-layout/load';

import { phone } from '../phone';
import { faceOf } from './letters';
import { type Line, linesOf, type Run, wordsOf } from './lines';
import { type NativeView, styleOf } from './nativeViews';
import { Yoga } from './yoga';

/** What a `Text` or a `TextInput` shows. */
export type Printed = {
  lines: Line[];
  /** Its lines are limited, and there would be more. */
  isCut: boolean;
  /** Words that are wider than the whole text. */
  broken: string[];
};

type Inherited = TextStyle & { allowFontScaling?: boolean; maxFontSizeMultiplier?: number };

/** As large as the rider has set the phone's letters, where the text lets him. */
function enlarged({ allowFontScaling = true, maxFontSizeMultiplier, ...style }: Inherited): TextStyle {
  const by = allowFontScaling ? Math.min(phone.fontScale, maxFontSizeMultiplier || Infinity) : 1;
  if (by === 1) return style;
  const { fontSize = 14, lineHeight, letterSpacing } = style;
  return {
    ...style,
    fontSize: fontSize * by,
    lineHeight: lineHeight && lineHeight * by,
    letterSpacing: letterSpacing && letterSpacing * by,
  };
}

function runsOf(view: NativeView, inherited: Inherited = {}): Run[] {
  const { allowFontScaling, maxFontSizeMultiplier } = view.props;
  const style: Inherited = {
    ...inherited,
    ...styleOf(view),
    ...(allowFontScaling !== undefined && { allowFontScaling }),
    ...(maxFontSizeMultiplier && { maxFontSizeMultiplier }),
  };
  const shown = enlarged(style);
  const cased = (text: string) => (style.textTransform === 'uppercase' ? text.toUpperCase() : text);
  if (view.type === 'TextInput') {
    const { value, defaultValue, placeholder = '' } = view.props;
    return [{ text: value || defaultValue || placeholder, style: shown }];
  }
  return view.children.flatMap((child) =>
    child.tag === 'TEXT' ? [{ text: cased(child.text), style: shown }] : runsOf(child, style),
  );
}

/** Android's room above the first line and below the last one, unless the lines have a height of their own. */
function roomAround(style: TextStyle): number {
  if (style.lineHeight || style.includeFontPadding === false) return 0;
  return faceOf(style).room * (style.fontSize ?? 14);
}

/** Tells the layout how large a text is, and later what it shows on the width that it was given. */
export function measureText(node: Node, view: NativeView): (width: number) => Printed {
  const runs = runsOf(view);
  const words = wordsOf(runs);
  const isField = view.type === 'TextInput';
  const wraps = !isField || view.props.multiline;
  const limit = (!isField && view.props.numberOfLines) || Infinity;

  function print(maxWidth: number): Printed {
    const { lines, broken } = linesOf(words, wraps ? maxWidth : Infinity);
    const isCut = lines.length > limit;
    const rest = lines.splice(limit);
    if (isCut) lines.at(-1)!.runs.push(...rest.flatMap((line) => line.runs)); // as far as there is room
    return { lines, isCut, broken };
  }

  node.setMeasureFunc((width, widthMode, height, heightMode) => {
    const onOneLine = Math.max(...print(Infinity).lines.map((line) => line.width));
    const isBound = widthMode !== Yoga.MEASURE_MODE_UNDEFINED;
    const { lines } = print(isBound ? width : Infinity);
    const high = lines.reduce((sum, line) => sum + line.height, runs[0] ? roomAround(runs[0].style) : 0);
    return {
      width:
        widthMode === Yoga.MEASURE_MODE_EXACTLY ? width : Math.min(onOneLine, isBound ? width : Infinity),
      height: heightMode === Yoga.MEASURE_MODE_AT_MOST ? Math.min(high, height) : high,
    };
  });
  return print;
}
