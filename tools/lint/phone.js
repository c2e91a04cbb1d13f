// What Node and a browser have, and a phone has not. The types know nothing of it, and tests run in Node.

const member = (object, names) => `MemberExpression[object.name='${object}'][property.name=/^(${names})$/]`;
const HELPERS = 'map|filter|flatMap|reduce|forEach|some|every|find|take|drop|toArray';
/**
 * Matches the inner call, the one whose result the helper is taken from: in new
 * Map().values().map(String) that is new Map().values(). Syntax alone decides, since the type of
 * the object is not known here. That is why keys, values and entries count only without arguments:
 * Object.values(list).map(…) works on an array.
 */
const onIterator = (call) =>
  `MemberExpression[property.name=/^(${HELPERS})$/] > CallExpression.object${call}`;

/**
 * Each key is a selector and becomes a listener of its own; each value ends the sentence "The
 * phone's JavaScript engine has no …", so it has to read on from there.
 */
const LACKING = {
  "MemberExpression[property.name='toSorted']": 'toSorted: write [...list].sort(…)',
  [member('Object', 'groupBy')]: 'Object.groupBy: fill a Map in a loop',
  [member('Map', 'groupBy')]: 'Map.groupBy: fill a Map in a loop',
  [member('Promise', 'withResolvers')]: 'Promise.withResolvers: use new Promise',
  [member('Array', 'fromAsync')]: 'Array.fromAsync: use Promise.all',
  [member('Intl', 'PluralRules|RelativeTimeFormat|ListFormat|DisplayNames')]:
    'such Intl object: use plural or the formatters of @/core/text',
  [onIterator('[arguments.length=0][callee.property.name=/^(keys|values|entries)$/]')]:
    'helpers on iterators: spread it into a list first',
  [onIterator("[callee.property.name='matchAll']")]: 'helpers on iterators: spread it into a list first',
  [member('Iterator', 'from')]: 'Iterator.from: spread it into a list',
  'Literal[regex.flags=/v/]': 'regex flag v: use u',
};

const OF_THE_BROWSER = new Set(
  `window document navigator location history screen localStorage sessionStorage indexedDB caches crypto matchMedia
  getComputedStyle addEventListener removeEventListener open close name event top self DOMParser ResizeObserver
  IntersectionObserver MutationObserver BroadcastChannel Worker Image Audio Notification HTMLElement`.split(
    /\s+/,
  ),
);

module.exports = {
  meta: { type: 'problem', schema: [] },
  create: (context) => ({
    ...Object.fromEntries(
      Object.entries(LACKING).map(([selector, what]) => [
        selector,
        (node) => context.report({ node, message: `The phone's JavaScript engine has no ${what}.` }),
      ]),
    ),
    'Program:exit'(program) {
      const scope = context.sourceCode.getScope(program);
      // A global that the lint configuration declares is resolved to a variable without
      // definitions; one that it does not know stays in `through`. Both lists are needed to find
      // browser names under either setting. A parameter or import called location or name has a
      // definition and is left alone.
      const globals = [
        ...scope.through,
        ...scope.variables.flatMap((v) => (v.defs.length ? [] : v.references)),
      ];
      // TypeScript's scope analysis marks references that are types only, and those vanish before
      // the code runs. Other parsers set no such mark, so a missing one counts as a value.
      for (const { identifier: node, isValueReference = true } of globals) {
        if (isValueReference && OF_THE_BROWSER.has(node.name)) {
          context.report({
            node,
            message: `Only a browser has ${node.name}: it belongs in a .web file of src/platform.`,
          });
        }
      }
    },
  }),
};
