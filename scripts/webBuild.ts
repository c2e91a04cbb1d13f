import { existsSync, readdirSync, renameSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { expo } from './tool';

export const WEB_ROOT = 'dist';
const STAMP = join(WEB_ROOT, '.complete');
const SOURCES = [
  'src',
  'catalogue',
  'assets',
  'public',
  'index.ts',
  'app.json',
  'app.config.js',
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

/** Makes the browser build, app and catalogue, unless it is newer than all sources. True when there was something to do. */
export async function buildWeb(): Promise<boolean> {
  if (existsSync(STAMP) && Math.max(...SOURCES.map(newest)) < statSync(STAMP).mtimeMs) return false;
  const began = new Date();
  const made = '.cache/web';
  rmSync(made, { recursive: true, force: true });
  // It is served from this machine only: minifying would cost every build time and every stack trace its names.
  await expo(['export', '--platform', 'web', '--no-minify', '--output-dir', made]);
  rmSync(WEB_ROOT, { recursive: true, force: true });
  renameSync(made, WEB_ROOT);
  writeFileSync(STAMP, '');
  utimesSync(STAMP, began, began); // what was saved during the build counts as newer
  return true;
}
