import {
  cpSync,
  existsSync,
  readdirSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';

import { expo } from './tool';

export const WEB_ROOT = 'dist';
const STAMP = join(WEB_ROOT, '.complete');
const CATALOGUE = join(WEB_ROOT, 'catalogue.html');
const SOURCES = [
  'src',
  'catalogue',
  'assets',
  'public',
  'index.ts',
  'app.json',
  'package-lock.json',
  'babel.config.js',
  'metro.config.js',
];

const newest = (path: string): number => {
  if (!existsSync(path)) return 0;
  const { mtimeMs } = statSync(path);
  if (!statSync(path).isDirectory()) return mtimeMs;
  return readdirSync(path).reduce((latest, name) => Math.max(latest, newest(join(path, name))), mtimeMs);
};

/** Runs a build unless its file is newer than all sources. What is saved during the build counts as newer. */
async function unlessFresh(file: string, build: (made: string) => Promise<void>): Promise<boolean> {
  if (existsSync(file) && Math.max(...SOURCES.map(newest)) < statSync(file).mtimeMs) return false;
  const began = new Date();
  const made = '.cache/web';
  rmSync(made, { recursive: true, force: true });
  await build(made);
  cpSync(made, WEB_ROOT, { recursive: true });
  rmSync(made, { recursive: true, force: true });
  utimesSync(file, began, began);
  return true;
}

/** Makes the browser build when its sources are newer than the last one. True when there was something to do. */
export const buildWeb = () =>
  unlessFresh(STAMP, async (made) => {
    await expo(['export', '--platform', 'web', '--output-dir', made], { env: { WITHOUT_CATALOGUE: '1' } });
    writeFileSync(join(made, '.complete'), '');
    rmSync(WEB_ROOT, { recursive: true, force: true });
  });

/** The same for the catalogue of the kit's views, a page beside the app: /catalogue. */
export const buildCatalogue = () =>
  unlessFresh(CATALOGUE, async (made) => {
    await expo(['export', '--platform', 'web', '--output-dir', made]);
    renameSync(join(made, 'index.html'), join(made, 'catalogue.html'));
  });
