import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

/** The browser for the tests: the one that BROWSER_PATH names, else the first of its kind on PATH. */
export function findBrowser(): string | undefined {
  if (process.env.BROWSER_PATH) return process.env.BROWSER_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders
    .flatMap((folder: string) => NAMES.map((name) => join(folder, name)))
    .find((path: string) => existsSync(path));
}

/** Installs one from the system's packages where that is allowed; else says how to get one. */
export function ensureBrowser(): string {
  const found = findBrowser();
  if (found && existsSync(found)) return found;
  if (found) throw new Error(`There is no browser at BROWSER_PATH=${found}.`);
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing a browser for the tests…');
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    execFileSync('apt-get', ['update', '-qq'], { env });
    execFileSync(
      'apt-get',
      [
        'install',
        '-y',
        '-qq',
        '--no-install-recommends',
        'chromium',
        'fonts-dejavu-core',
        'fonts-roboto',
        'fonts-noto-color-emoji',
      ],
      { env },
    );
  }
  const installed = findBrowser();
  if (installed) return installed;
  throw new Error(
    'The tests need a browser. Install Chromium or Chrome, or name one: BROWSER_PATH=/path/to/chrome npm test',
  );
}

/** Without a graphics card: maps are drawn by its stand-in, and everything else, at a fraction of the cost, without it. */
export const BROWSER_ARGS = [
  '--use-gl=angle',
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--disable-gpu-compositing',
  '--disable-gpu-rasterization',
];
