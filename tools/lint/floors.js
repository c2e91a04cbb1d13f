// An import points downwards only: routes → shell → features → recording, maps → ui → core → platform.
// Floors with several folders (features; recording and maps) do not see each other, except that a feature
// may use another feature's `index`, where its public screen or function stands.
const path = require('node:path');

const RANK = { settings: 0, platform: 1, core: 2, ui: 3, recording: 4, maps: 4, shell: 6, routes: 7 };
const FEATURE_RANK = 5;
const SRC = path.resolve(__dirname, '../../src');

const floorOf = (file) => {
  const inside = path.relative(SRC, file);
  if (inside.startsWith('..') || path.isAbsolute(inside)) return null;
  const [top] = inside.split(path.sep);
  const name = top.replace(/\..*$/, '');
  if (!inside.includes(path.sep) && !(name in RANK)) return null; // the entry files see everything
  return { name, rank: RANK[name] ?? FEATURE_RANK, feature: !(name in RANK) };
};

module.exports = {
  meta: {
    type: 'problem',
    schema: [],
    messages: {
      upwards:
        '"{{from}}" may not import from "{{to}}": imports point downwards (routes → shell → features → recording, maps → ui → core → platform). Move what both need one floor lower, or register it from above.',
      neighbour:
        '"{{from}}" may use only the public screen or function of "{{to}}": import it from "@/{{to}}", or move what both need one floor lower.',
    },
  },
  create(context) {
    const here = floorOf(context.filename);
    if (!here) return {};
    const check = (node) => {
      const source = node.source ?? node.arguments?.[0];
      if (!source || typeof source.value !== 'string') return;
      const name = source.value;
      const target = name.startsWith('@/')
        ? path.join(SRC, name.slice(2))
        : name.startsWith('.')
          ? path.resolve(path.dirname(context.filename), name)
          : null;
      const there = target && floorOf(target);
      if (!there || there.name === here.name) return;
      const data = { from: here.name, to: there.name };
      if (there.rank > here.rank || (there.rank === here.rank && !there.feature)) {
        context.report({ node, messageId: 'upwards', data });
      } else if (there.feature && here.feature && target !== path.join(SRC, there.name)) {
        context.report({ node, messageId: 'neighbour', data });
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
