import { act, fireEvent, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { type ReactTestInstance } from 'react-test-renderer';

import { pass } from './app';
import { scrollDown } from './layout/scrolling';

/** A text, a label or a placeholder. A string is the whole of it. */
export type Name = string | RegExp;

export type Step =
  | { see: Name }
  | { press: Name }
  | { longPress: Name }
  /** For what acts only after it has been held. */
  | { hold: Name }
  /** A screen reader's double tap. */
  | { activate: Name }
  | { type: string; into: Name }
  /** Down, by so many points: a list draws only what is in sight. */
  | { scroll: number }
  /** Milliseconds. */
  | { wait: number }
  /** Anything else, such as an event of a native module. */
  | (() => unknown);

const PATIENCE_MS = 8000;
const HOLD_MS = 3250;

/** A list hides its rows until it has measured them, and lets every touch through. A disabled button takes none. */
function takesTouch(view: ReactTestInstance): boolean {
  for (let at: ReactTestInstance | null = view; at; at = at.parent) {
    const { pointerEvents, style, accessibilityState } = at.props;
    if ((pointerEvents ?? StyleSheet.flatten(style)?.pointerEvents) === 'none') return false;
    if (accessibilityState?.disabled) return false;
  }
  return true;
}

/** Waits for it. Of several the last, as a sheet lies over its screen. */
async function find(name: Name, isWanted: (view: ReactTestInstance) => boolean = takesTouch) {
  for (let waited = 0; waited <= PATIENCE_MS; waited += 500) {
    const named = new Set([
      ...screen.queryAllByText(name),
      ...screen.queryAllByLabelText(name),
      ...screen.queryAllByPlaceholderText(name),
    ]);
    const found = named.size && screen.UNSAFE_root.findAll((view) => named.has(view)).findLast(isWanted);
    if (found) return found;
    await pass(500);
  }
  const shown = screen
    .queryAllByText(/[\p{L}\d]/u)
    .map(({ children }) => children.filter((c) => typeof c === 'string').join(''));
  const labels = screen
    .queryAllByLabelText(/./)
    .map(({ props }) => props.accessibilityLabel ?? props['aria-label']);
  throw new Error(`Not on the screen: ${name}\nTexts: ${shown.join(' | ')}\nLabels: ${labels.join(' | ')}`);
}

/** From the screen reader. On Android a modal view hides nothing by itself. */
export function isHidden(name: Name): boolean {
  const all = { includeHiddenElements: true };
  let view = screen.queryByLabelText(name, all) ?? screen.getByText(name, all);
  const hides = ({ props }: typeof view) =>
    props['aria-hidden'] || props.importantForAccessibility === 'no-hide-descendants';
  while (!hides(view) && view.parent) view = view.parent;
  return hides(view);
}

/** Android hands the double tap to the action of that name, and only without one to the press. */
async function activate(name: Name) {
  let view = await find(name);
  while (!view.props.accessible && view.parent) view = view.parent;
  const { accessibilityActions, onAccessibilityAction, onClick } = view.props;
  const acts = accessibilityActions?.some((action: { name: string }) => action.name === 'activate');
  act(() => (acts ? onAccessibilityAction({ nativeEvent: { actionName: 'activate' } }) : onClick()));
}

async function take(step: Step): Promise<void> {
  if (typeof step === 'function') await act(async () => void (await step()));
  else if ('see' in step) return void (await find(step.see, () => true));
  else if ('wait' in step) return pass(step.wait);
  else if ('activate' in step) await activate(step.activate);
  else if ('press' in step) fireEvent.press(await find(step.press));
  else if ('scroll' in step) await act(async () => scrollDown(step.scroll));
  else if ('longPress' in step) fireEvent(await find(step.longPress), 'longPress');
  else if ('type' in step) fireEvent.changeText(await find(step.into), step.type);
  else {
    const button = await find(step.hold);
    fireEvent(button, 'pressIn');
    await pass(HOLD_MS);
    if (screen.UNSAFE_root.findAll((view) => view === button).length) fireEvent(button, 'pressOut');
  }
  await pass(750);
}

export async function walk(...steps: Step[]): Promise<void> {
  for (const step of steps) await take(step);
}
