/*
 * Runs the whole proof of the project: builds, walks, formatting, lint, types, imports, paths,
 * unit tests and the Android checks. After making sure of a browser, it starts the rest side by
 * side, with a few chained where one has to wait for another. Each check adds its counts to a
 * shared total, which is printed at the end. The first failure prints its message and a hint and
 * ends the process with code 1, so code 0 means that every check passed.
 */
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';

import { checkAndroidBundle } from './androidBundle';
import { checkAndroidProject } from './androidProject';
import { ensureBrowser } from './browser';
import { checkCycles } from './cycles';
import { checkPaths } from './paths';
import { checkTypes, runTool, TYPE_PROJECTS } from './tool';
import { buildWeb } from './webBuild';

/** What a check reports: counted tests, or nothing when it is one question with one answer. */
type Tally = { passed: number; failed: number };
/**
 * Carries the counts of a failed run along with its message, so that tests which passed before the
 * failure still reach the total.
 */
class CheckFailed extends Error {
  constructor(
    message: string,
    readonly tally: Tally = { passed: 0, failed: 0 },
  ) {
    super(message);
  }
}

const REPORTS = '.cache/tests';

async function jestTests(name: string, config: string): Promise<Tally> {
  const file = `${REPORTS}/${name}.json`;
  const tally = (): Tally => {
    const report = JSON.parse(readFileSync(file, 'utf8'));
    return {
      passed: report.numPassedTests,
      failed: report.numFailedTests + report.numRuntimeErrorTestSuites,
    };
  };
  try {
    await runTool('jest/bin/jest.js', [
      `--config=${config}`,
      '--json',
      `--outputFile=${file}`,
      '--maxWorkers=50%',
      '--forceExit',
      '--silent',
    ]);
    return tally();
  } catch (error) {
    // A failing run usually still leaves a report, and its counts are used. Without one,
    // `undefined` brings in the default tally of zeros.
    throw new CheckFailed((error as Error).message, existsSync(file) ? tally() : undefined);
  }
}

async function walks(): Promise<Tally> {
  const file = `${REPORTS}/walks.json`;
  const tally = (): Tally => {
    const { expected, unexpected, flaky } = JSON.parse(readFileSync(file, 'utf8')).stats;
    // A flaky walk failed at first and passed on a retry, so it counts as passed: 40 expected, 2
    // flaky and 1 unexpected give 42 passed, 1 failed.
    return { passed: expected + flaky, failed: unexpected };
  };
  try {
    await runTool('@playwright/test/cli.js', ['test', '--reporter=dot,json'], {
      env: { PLAYWRIGHT_JSON_OUTPUT_NAME: file },
    });
    return tally();
  } catch (error) {
    throw new CheckFailed((error as Error).message, existsSync(file) ? tally() : undefined);
  }
}

/**
 * Shared by the checks that run side by side; on a failure it holds only those that have finished
 * by then.
 */
const total: Tally = { passed: 0, failed: 0 };
const add = ({ passed, failed }: Tally) => {
  total.passed += passed;
  total.failed += failed;
};

function end(code: number): never {
  console.log(`${total.passed} passed, ${total.failed} failed`);
  process.exit(code);
}

/** Runs one check and says how it went. The first failure ends everything: its message is the last thing to read. */
async function check(name: string, hint: string, work: () => Promise<Tally | void>): Promise<void> {
  const began = Date.now();
  try {
    const tally = await work();
    if (tally) add(tally);
    const counted = tally ? `, ${tally.passed} tests` : '';
    console.log(`✓ ${name} (${Math.round((Date.now() - began) / 1000)} s${counted})`);
  } catch (error) {
    const { passed, failed } = error instanceof CheckFailed ? error.tally : { passed: 0, failed: 0 };
    // A lint error or a crash has no failed tests, so its 0 becomes 1 and the last line never
    // reads "0 failed" after a failure.
    add({ passed, failed: failed || 1 }); // what could not even begin has failed too
    console.error(`\n✗ ${name}\n\n${(error as Error).message}\n\n${hint}\n`);
    // Exiting here also cuts short the checks still running, so their output cannot bury the
    // message.
    end(1);
  }
}

async function test() {
  // Old reports must go: a tool that dies before writing its own would otherwise be counted by the
  // last run's numbers.
  rmSync(REPORTS, { recursive: true, force: true });
  mkdirSync(REPORTS, { recursive: true });
  await check('a browser', 'Set BROWSER_PATH to the browser’s program.', async () => void ensureBrowser());

  // The walks wait for the build they are to use. A failed build exits inside `check`, so `then`
  // is reached only after success.
  const inBrowser = check('browser build', 'Try it alone: npm run build:web', async () => {
    await buildWeb();
  }).then(() => check('walks in the browser', 'One alone: npx playwright test -g "its name"', walks));
  await Promise.all([
    inBrowser,
    check('formatting', 'npm run format mends it.', async () => {
      await runTool('prettier/bin/prettier.cjs', [
        '--check',
        '--log-level=warn',
        '--cache',
        '--cache-location=.cache/prettier',
        '.',
      ]);
    }),
    check('lint', 'Each message names the right tool; npx eslint --fix mends the small ones.', async () => {
      await runTool('eslint/bin/eslint.js', [
        '--max-warnings=0',
        '--cache',
        '--cache-location=.cache/eslint',
        '.',
      ]);
    }),
    ...Object.entries(TYPE_PROJECTS).map(([name, project]) =>
      check(`types, for ${name}`, `Alone: npx tsgo --noEmit -p ${project}`, async () => {
        await checkTypes(project);
      }),
    ),
    check('no import cycles', 'Move what both files need into a third one.', async () => checkCycles()),
    check('paths', 'Each must be a screen of src/routes or an endpoint of server/api.', async () =>
      checkPaths(),
    ),
    check('unit tests', 'One file alone: npx jest path/to/it.test.ts', () =>
      jestTests('unit', 'jest.config.js'),
    ).then(() =>
      check('every route on a phone', 'One folder’s alone: npm run phone -- garage', () =>
        jestTests('phone', 'phone/jest.config.js'),
      ),
    ),
    check('Android bundle', 'Alone: npx expo export --platform android', checkAndroidBundle),
    check('Android project', 'Its permissions and plugins stand in app.json.', async () => {
      const missing = await checkAndroidProject();
      // The check returns what is missing instead of throwing, so a list that is not empty is made
      // a failure here.
      if (missing.length) throw new Error(`The generated manifest lacks: ${missing.join(', ')}`);
    }),
  ]);
  end(0);
}

void test();
