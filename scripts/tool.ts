import { type ChildProcess, execFile } from 'node:child_process';

const running = new Set<ChildProcess>();
process.on('exit', () => running.forEach((child) => child.kill()));

/** Runs a package's command line tool and gives what it printed. It ends when this process does. */
export function runTool(tool: string, args: string[], { cwd, env }: { cwd?: string; env?: object } = {}) {
  return new Promise<string>((resolve, reject) => {
    const child = execFile(
      process.execPath,
      [require.resolve(tool), ...args],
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
export const expo = (args: string[], cwd?: string) =>
  runTool('expo/bin/cli', args, {
    cwd,
    env: { CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', SENTRY_DISABLE_AUTO_UPLOAD: 'true' },
  });
