// The quick look at a change, for everyday work; `npm test` is the whole proof.
//   npm run check                   types, cycles, paths, and lint, formatting and unit tests of what has changed,
//                                   and the changed files of phone/routes
//   npm run check -- garage dock    also the walks e2e/garage*.walk.ts and e2e/dock*.walk.ts
import { execFileSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { dirname, join } from 'node:path';

import { checkCycles } from './cycles';
import { checkPaths } from './paths';
import { checkTypes, runTool, TYPE_PROJECTS } from './tool';
import { buildWeb } from './webBuild';

/**
 * Runs git and gives its output as lines, with blank ones dropped, so that an empty answer becomes
 * an empty list. A git command that fails throws.
 */
const git = (...args: string[]) =>
  execFileSync('git', args, { encoding: 'utf8', stdio: 'pipe' }).split('\n').filter(Boolean);

/** What differs from the branch that this one follows, or else from the last commit. */
function changedFiles(): string[] {
  // On a branch without an upstream the answer is a blank line, and on a detached HEAD no ref
  // matches; both leave `upstream` undefined, and HEAD is compared with itself.
  const [upstream] = git(
    'for-each-ref',
    '--format=%(upstream)',
    ...git('rev-parse', '--symbolic-full-name', 'HEAD'),
  );
  // Starting at the fork point keeps out what others have since added to the upstream branch.
  const [base] = git('merge-base', 'HEAD', upstream ?? 'HEAD');
  // The diff runs from the base to the working tree, so commits, staged and unstaged edits all
  // count; untracked files are added. Deleted files are dropped, since the tools below could not
  // open them.
  return [...git('diff', '--name-only', base!), ...git('ls-files', '--others', '--exclude-standard')].filter(
    existsSync,
  );
}

/**
 * Picks tests by folder, not by name: a change to src/garage/list.ts brings in the test files
 * directly in src/garage, but none from its subfolders.
 */
const testsBeside = (files: string[]) =>
  [...new Set(files.map(dirname))]
    .filter((folder) => /^(src|server|tools)\b/.test(folder))
    .flatMap((folder) => readdirSync(folder).map((name) => join(folder, name)))
    .filter((file) => /\.test\.[jt]sx?$/.test(file));

/**
 * A failed step sets the exit code and lets the next ones run, so one call shows all that is
 * wrong.
 */
async function step(name: string, work: () => unknown) {
  try {
    await work();
    console.log(`✓ ${name}`);
  } catch (error) {
    console.error(`✗ ${name}\n${(error as Error).message}\n`);
    process.exitCode = 1;
  }
}

async function check() {
  const walks = process.argv.slice(3);
  const changed = changedFiles();
  const code = changed.filter((file) => /\.[jt]sx?$/.test(file));
  const tests = testsBeside(code);

  await step('types', async () => {
    for (const project of Object.values(TYPE_PROJECTS)) await checkTypes(project);
  });
  await step('no cycles', checkCycles);
  await step('paths', checkPaths);
  // Lint comes before formatting because `--fix` may rewrite code that Prettier then has to lay
  // out.
  if (code.length) {
    await step('lint', () =>
      runTool('eslint/bin/eslint.js', [
        '--fix',
        '--max-warnings=0',
        '--no-warn-ignored',
        '--cache',
        '--cache-location=.cache/eslint',
        ...code,
      ]),
    );
  }
  if (changed.length) {
    await step('formatting', () =>
      runTool('prettier/bin/prettier.cjs', [
        '--write',
        '--ignore-unknown',
        '--log-level=warn',
        '--cache',
        '--cache-location=.cache/prettier',
        ...changed,
      ]),
    );
  }
  if (tests.length) {
    await step(`unit tests, ${tests.length} files`, () =>
      runTool('jest/bin/jest.js', [
        '--maxWorkers=2',
        '--forceExit',
        '--silent',
        '--runTestsByPath',
        ...tests,
      ]),
    );
  }
  if (code.some((file) => /^(phone|src)\/routes\//.test(file))) {
    await step('routes on a phone', () =>
      runTool('jest/bin/jest.js', [
        '--config=phone/jest.config.js',
        '--maxWorkers=2',
        '--forceExit',
        '--runTestsByPath',
        'phone/everyRoute.test.ts',
        ...code.filter((file) => file.startsWith('phone/routes/')),
      ]),
    );
  }
  // The walks need a current browser build, so it is made first, within the same step: if it
  // fails, no walk starts.
  if (walks.length) {
    await step('walks', async () => {
      await buildWeb();
      await runTool('@playwright/test/cli.js', [
        'test',
        '--workers=2',
        '--reporter=line',
        ...walks.map((name) => `e2e/${name}`),
      ]);
    });
  }
}

void check();
