import { execFile } from 'node:child_process';
import { readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';

import { expo } from './tool';

const MADE = '.cache/bundle';
const COMPILERS: Partial<Record<NodeJS.Platform, string>> = {
  darwin: 'osx-bin/hermesc',
  win32: 'win64-bin/hermesc.exe',
};

/** Makes the Android bundle, and lets the phone's own compiler read it: syntax that the engine lacks fails here. */
export async function checkAndroidBundle(): Promise<void> {
  rmSync(MADE, { recursive: true, force: true });
  await expo(['export', '--platform', 'android', '--no-bytecode', '--output-dir', MADE]);
  const scripts = join(MADE, '_expo/static/js/android');
  const hermesc = join(
    'node_modules/hermes-compiler/hermesc',
    COMPILERS[process.platform] ?? 'linux64-bin/hermesc',
  );
  for (const script of readdirSync(scripts)) {
    // Optimising would take many times as long and find nothing more.
    await promisify(execFile)(hermesc, [
      '-O0',
      '-w',
      '-emit-binary',
      '-out',
      join(MADE, 'app.hbc'),
      join(scripts, script),
    ]);
  }
  rmSync(MADE, { recursive: true, force: true });
}
