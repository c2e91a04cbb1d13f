import createIconSet from '@expo/vector-icons/createIconSet';

import GLYPHS from './glyphs.json';

export type ExtraIconName = keyof typeof GLYPHS;

/** The second icon font, made by tools/icons/cut.py. Views use `Icon`, unless they want this font's drawing of a name that both have. */
export const ExtraIcon = createIconSet(GLYPHS, 'extra-icons', require('./ExtraIcons.ttf'));
