import { type ColourEmoji } from './emoji.types';

export const colourEmoji: ColourEmoji = () => {}; // a phone always does
