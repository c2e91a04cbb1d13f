import createIconSet from '@expo/vector-icons/createIconSet';

// Glyphs that the general set lacks. The font beside holds these alone, cut out of Material Design Icons (Apache 2.0):
// the whole one weighs 1.3 MB.
const GLYPHS = {
  atv: 0xf1b70,
  bed: 0xf02e3,
  bike: 0xf00a3,
  'compass-outline': 0xf018c,
  'home-variant': 0xf02de,
  motorbike: 0xf037c,
  school: 0xf0474,
  walk: 0xf0583,
  wrench: 0xf05b7,
};

export type PlaceIconName = keyof typeof GLYPHS;

export const PlaceIcon = createIconSet(GLYPHS, 'place-icons', require('./PlaceIcons.ttf'));
