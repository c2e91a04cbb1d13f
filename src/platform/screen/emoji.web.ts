import { type ColourEmoji } from './emoji.types';

/**
 * On Linux the letters' font may have faces of its own, in black and white, which come first. The name is the one of
 * the system's letters that only a Mac knows, and there nothing changes.
 */
export function emojiStyle(): HTMLStyleElement {
  const style = document.createElement('style');
  style.textContent = `@font-face {
    font-family: BlinkMacSystemFont; src: local('Noto Color Emoji'); unicode-range: U+1F300-1FAFF;
  }`;
  return style;
}

export const colourEmoji: ColourEmoji = () => document.head.append(emojiStyle());
