import { type ChildProcess, execFile } from 'node:child_process';
import { resolve as absolute } from 'node:path';

const running = new Set<ChildProcess>();
// Some tools finish their work before they heed a polite signal.
process.on('exit', () => running.forEach((child) => child.kill('SIGKILL')));

/** Runs a package's command line tool ("jest/bin/jest.js") and gives what it printed. It ends when this process does. */
export function runTool(tool: string, args: string[], { cwd, env }: { cwd?: string; env?: object } = {}) {
  return new Promise<string>((resolve, reject) => {
    const child = execFile(
      process.execPath,
      [absolute('node_modules', tool), ...args],
      { cwd, env: { ...process.env, ...env }, maxBuffer: 256 * 1024 * 1024 },
      (error, stdout, stderr) => {
        running.delete(child);
        if (error) reject(new Error(`${stdout}\n${stderr}`.trim().slice(-12_000) || error.message));
        else resolve(stdout);
      },
    );
    running.add(child);
  });
}

/** Expo's tool, without questions, reports or a network. */
export const expo = (args: string[], { cwd, env }: { cwd?: string; env?: object } = {}) =>
  runTool('expo/bin/cli', args, {
    cwd,
    env: { CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', SENTRY_DISABLE_AUTO_UPLOAD: 'true', ...env },
  });

export const TYPE_PROJECTS = {
  'the phone': 'tsconfig.json',
  'the browser': 'tsconfig.web.json',
  'the routes on a phone': 'phone',
  'the tools': 'tools/map',
};

/** The native compiler: the same checks as tsc, several times as fast. */
export const checkTypes = (project: string) =>
  runTool('@typescript/native-preview/bin/tsgo', ['--noEmit', '-p', project]);
