/* global test, expect */
const { spawnSync } = require('node:child_process');

const FORBIDDEN = [
  '[2, 1].toSorted()',
  'Object.groupBy([], String)',
  'Promise.withResolvers()',
  'new Map().values().map(String)',
  "'a'.matchAll(/a/g).toArray()",
  '/[a]/v',
  "new Intl.PluralRules('ru')",
  'window.innerWidth',
  'localStorage.length',
];
/**
 * Near misses of the rule: Object.values has an argument, and location is a parameter here, not
 * the browser's global.
 */
const ALLOWED = [
  'Object.values({}).map(String)',
  '[1].toReversed()',
  '(location: string) => location.length',
];

/** The expressions that the project's lint refuses for the phone's sake, in a file of that name. */
function refusedIn(file) {
  const lines = [...FORBIDDEN, ...ALLOWED];
  const input = lines.map((line, i) => `export const a${i} = ${line};`).join('\n');
  const asked = ['node_modules/eslint/bin/eslint.js', '--format=json', '--stdin', `--stdin-filename=${file}`];
  // ESLint ends with a failing exit code when it finds errors; spawnSync does not throw on that,
  // and the JSON is still on stdout.
  const [{ messages }] = JSON.parse(spawnSync(process.execPath, asked, { input, encoding: 'utf8' }).stdout);
  return messages.filter(({ ruleId }) => ruleId === 'house/phone').map(({ line }) => lines[line - 1]);
}

test.each([
  ['src/core/planted.ts', FORBIDDEN],
  ['src/platform/planted.web.ts', []],
])('what a phone lacks, in %s', (file, refused) => {
  // Order and number count too: an expression reported twice would fail the test.
  expect(refusedIn(file)).toEqual(refused);
});
