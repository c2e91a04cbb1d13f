import { cpSync, existsSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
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
  'package-lock.json',
  'metro.config.js',
];

const newest = (path: string): number => {
  if (!existsSync(path)) return 0;
  const { mtimeMs } = statSync(path);
  if (!statSync(path).isDirectory()) return mtimeMs;
  return readdirSync(path).reduce((latest, name) => Math.max(latest, newest(join(path, name))), mtimeMs);
};

/** Makes the browser build when its sources are newer than the last one. True when there was something to do. */
export async function buildWeb(): Promise<boolean> {
  if (existsSync(STAMP) && Math.max(...SOURCES.map(newest)) < statSync(STAMP).mtimeMs) return false;
  const began = new Date();
  const made = '.cache/web';
  await expo(['export', '--platform', 'web', '--output-dir', made]);
  rmSync(WEB_ROOT, { recursive: true, force: true });
  cpSync(made, WEB_ROOT, { recursive: true });
  rmSync(made, { recursive: true, force: true });
  writeFileSync(STAMP, began.toISOString());
  return true;
}
