/*
 * Renders laid-out boxes as one static HTML page. pageOf writes the fonts and a plain style sheet,
 * then a View for each window; View places itself absolutely and repeats this for the boxes
 * inside. The looks come from the phone's styles by way of react-native-web, while positions and
 * sizes come from the boxes alone. FILLINGS adds drawings, images and gradients, and Print writes
 * the lines exactly as they were already broken.
 */
import { type CSSProperties, type ReactNode } from 'react';

import { type Box } from './boxes';
import { drawingOf } from './drawing';
import { FACES, PHONE_FACES } from './letters';
import { scrolledBy } from './scrolling';

// What the phone shows, as a page for a browser: every view lies where the phone's layout has put it.

const { renderToStaticMarkup } = require('react-dom/server');
const STYLES = 'react-native-web/dist/cjs/exports/StyleSheet';
const { preprocess } = require(`${STYLES}/preprocess`);
const { inline } = require(`${STYLES}/compiler`);

/**
 * Margins, flex and sizes are left out on purpose: the layout has already used them, and the
 * browser would apply them a second time. Padding stays, since it moves the text within its box.
 */
const VIEW_LOOKS = /^(background|border|opacity|overflow|transform|zIndex|display|shadow|padding)/;
const TEXT_LOOKS = /^(font|letterSpacing|color|textDecoration|textShadow)/;

function cssOf(style: object, looks: RegExp): CSSProperties {
  const chosen = Object.fromEntries(Object.entries(style).filter(([name]) => looks.test(name)));
  return inline(preprocess(chosen, { shadow: true, textShadow: true }));
}

/** Colours come as the phone's numbers. */
const cssColor = (argb: number) =>
  `rgba(${[16, 8, 0].map((by) => (argb >> by) & 255)},${(argb >>> 24) / 255})`;

/** What fills the views that are more than a ground with a border. */
const FILLINGS: [type: RegExp, fill: (box: Box) => ReactNode][] = [
  [/^RNSVGSvgView/, ({ view }) => drawingOf(view)],
  [
    /Image$/,
    ({ view: { props }, style }) => {
      // A source may be one object or a list, of which the first entry counts. A source that is
      // undefined gives neither address, and so no image.
      const [{ uri, testUri } = {}] = [props.source].flat();
      const fit = props.contentFit ?? props.resizeMode ?? style.objectFit ?? 'cover';
      const src = uri ?? (testUri && new URL(testUri, `file://${__filename}`).href);
      return src ? (
        <img src={src} style={{ width: '100%', height: '100%', objectFit: fit, borderRadius: 'inherit' }} />
      ) : null;
    },
  ],
  [
    /LinearGradient$/,
    ({ view: { props }, width, height }) => {
      const [fromX, fromY] = props.startPoint ?? [0.5, 0];
      const [toX, toY] = props.endPoint ?? [0.5, 1];
      // atan2 counts from the right and CSS from the top, both clockwise on a screen whose y grows
      // downwards, hence the quarter turn. The default, from top to bottom, gives half a turn from
      // atan2 and the addition together, which is downwards in CSS.
      const angle = Math.atan2((toY - fromY) * height, (toX - fromX) * width) + Math.PI / 2;
      // Without locations a stop is only a colour, and the browser spaces the stops evenly.
      const stops = props.colors.map((color: number, i: number) =>
        [cssColor(color), props.locations && `${props.locations[i] * 100}%`].join(' '),
      );
      return (
        <div style={{ height: '100%', backgroundImage: `linear-gradient(${angle}rad, ${stops.join()})` }} />
      );
    },
  ],
];

function Print({ view, style, text }: Box) {
  const { value, defaultValue, placeholderTextColor } = view.props;
  // An empty field shows its placeholder, whose colour must override that of the run.
  const isHint = view.type === 'TextInput' && !value && !defaultValue;
  return text!.lines.map(({ runs, height }, i) => (
    <div
      key={i}
      style={{
        ...(runs[0] && cssOf(runs[0].style, TEXT_LOOKS)), // an ellipsis looks like the line
        height,
        lineHeight: `${height}px`,
        whiteSpace: 'pre',
        textAlign: style.textAlign,
        ...(text!.isCut && { overflow: 'hidden', textOverflow: 'ellipsis' }),
      }}
    >
      {runs.map((run, j) => (
        <span
          key={j}
          style={{ ...cssOf(run.style, TEXT_LOOKS), ...(isHint && { color: placeholderTextColor }) }}
        >
          {run.text}
        </span>
      ))}
    </div>
  ));
}

type Corner = { left: number; top: number };

/** `from` is the corner from which a browser places what lies inside: within the border, and scrolled. */
function View({ box, from }: { box: Box; from: Corner }) {
  const { view, style, x, y, width, height, inside, text } = box;
  // A side without a width of its own takes the common one.
  const { borderWidth = 0, borderLeftWidth = borderWidth, borderTopWidth = borderWidth } = style;
  const isScroller = /ScrollView$/.test(view.type);
  const isWindow = isScroller || view.type === 'TextInput';
  // The layout counts from the outer edge of a box, a browser from inside its border. With a
  // border of 2, a child at x 12 gets left 10; in a scroller moved by 300, a child at y 500 gets
  // top 200 if there is no border.
  const corner = { left: borderLeftWidth, top: borderTopWidth + (isScroller ? scrolledBy(view) : 0) };
  return (
    <div
      style={{
        ...cssOf(style, VIEW_LOOKS),
        ...(isWindow && { overflow: 'hidden' }),
        ...(text && { display: 'flex', flexDirection: 'column', justifyContent: 'safe center' }),
        position: 'absolute',
        left: x - from.left,
        top: y - from.top,
        width,
        height,
      }}
    >
      {FILLINGS.find(([type]) => type.test(view.type))?.[1](box)}
      {text ? <Print {...box} /> : null}
      {inside.map((child, i) => (
        <View key={i} box={child} from={corner} />
      ))}
    </div>
  );
}

const fontFace = (family: string, file: string, weight = 'normal') =>
  `@font-face{font-family:'${family}';font-weight:${weight};src:url(file://${require.resolve(file)})}`;
/**
 * Each cut covers the weights above the one before it, as faceOf chooses them: 1 to 300, 301 to
 * 400 and so on. Otherwise the browser could draw a face other than the one measured.
 */
const FONTS = [
  ...Object.entries(FACES).map(([family, file]) => fontFace(family, file)),
  ...PHONE_FACES.map(({ upTo, file }, i) =>
    fontFace('Roboto', file, `${(PHONE_FACES[i - 1]?.upTo ?? 0) + 1} ${upTo}`),
  ),
].join('');
/**
 * With border-box, width and height include border and padding, as the layout's do. The solid
 * border of no width lets a style that gives only a width show its border.
 */
const PLAIN = `${FONTS}*{margin:0;border:0 solid;box-sizing:border-box}body{background:#000;font:14px Roboto}`;

/**
 * Windows all start at the same corner, so a modal, which comes later in the list, covers the app.
 */
export const pageOf = (windows: Box[]): string =>
  '<!doctype html>' +
  renderToStaticMarkup(
    <html>
      <meta charSet="utf-8" />
      <style dangerouslySetInnerHTML={{ __html: PLAIN }} />
      {windows.map((window, i) => (
        <View key={i} box={window} from={{ left: 0, top: 0 }} />
      ))}
    </html>,
  );
