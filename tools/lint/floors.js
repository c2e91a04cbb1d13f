// A folder of src/ imports only from folders below it, types included.
const path = require('node:path');

/** From the roof to the ground. */
const FLOORS = [
  'routes',
  'shell',
  'hubs',
  'mapTab',
  'organizer/tours',
  'organizer/race',
  'organizer/timing',
  'organizer/create',
  'marshal',
  'tours',
  'race',
  'activity',
  'passport',
  'social',
  'publish',
  'feed',
  'ride',
  'trails',
  'events',
  'chat',
  'shop',
  'service',
  'garage',
  'legal',
  'profile',
  'moderation',
  'people',
  'maps',
  'recording',
  'media',
  'ui',
  'geo',
  'core',
  'platform',
  'settings',
];
const SRC = path.resolve(__dirname, '../../src');

/** The floor's name; null outside src/, and for the entry files, which see everything. */
function floorOf(file) {
  const inside = path.relative(SRC, file).split(path.sep).join('/');
  // Two kinds of file get null and so are free of the rule: those outside src/, whose relative
  // path climbs with "..", and entry files such as entry.tsx.
  if (inside.startsWith('..') || /^entry\b/.test(inside)) return null;
  const stem = inside.replace(/\.tsx?$/, '');
  // The slash keeps a folder called rides out of the floor ride, and the equal case catches an
  // import of the folder itself, as in @/chat. Without a match the file's own folder is returned:
  // src/organizer/x.ts gives "organizer", which is no floor and is reported as unknown.
  return FLOORS.find((name) => stem === name || stem.startsWith(`${name}/`)) ?? path.posix.dirname(inside);
}

module.exports = {
  meta: {
    type: 'problem',
    schema: [],
    messages: {
      upwards:
        '"{{from}}" may not import from "{{to}}": imports point downwards (see tools/lint/floors.js). Lift the screen that composes into hubs, or move the type to the lower owner.',
      unknown: '"{{from}}" is no floor of the house: see tools/lint/floors.js.',
    },
  },
  create(context) {
    const from = floorOf(context.filename);
    if (!from) return {};
    if (!FLOORS.includes(from)) {
      return { Program: (node) => context.report({ node, messageId: 'unknown', data: { from } }) };
    }
    const check = (node) => {
      // Imports and re-exports carry a source, require() its first argument. A plain export has
      // neither, and a computed name has no string value: both end at the next line, as do
      // packages.
      const name = (node.source ?? node.arguments?.[0])?.value;
      if (typeof name !== 'string' || !/^(@\/|\.)/.test(name)) return;
      const to = floorOf(
        name.startsWith('@/')
          ? path.join(SRC, name.slice(2))
          : path.resolve(path.dirname(context.filename), name),
      );
      // A smaller index is a higher floor: ui (30) importing chat (19) is reported, chat importing
      // ui is not, and neighbours on one floor pass. A target that is no floor has index -1 and so
      // counts as upwards from everywhere.
      if (to && FLOORS.indexOf(to) < FLOORS.indexOf(from)) {
        context.report({ node, messageId: 'upwards', data: { from, to } });
      }
    };
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      'CallExpression[callee.name="require"]': check,
    };
  },
};
