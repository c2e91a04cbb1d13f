// Builds the release app and installs it on the connected phone. It needs no account anywhere.
import { spawnSync } from 'node:child_process';

// The crash reporter's upload of source maps fails the build unless it has an account to upload to.
const env = process.env.SENTRY_AUTH_TOKEN
  ? process.env
  : { ...process.env, SENTRY_DISABLE_AUTO_UPLOAD: 'true' };

const STEPS = [
  // Anew each time: Gradle would keep a manifest and a bundle that were made for another server.
  ['prebuild', '--platform', 'android', '--clean', '--no-install'],
  ['run:android', '--variant', 'release', '--no-bundler', ...process.argv.slice(3)],
];

for (const step of STEPS) {
  const { status } = spawnSync(process.execPath, ['node_modules/expo/bin/cli', ...step], {
    env,
    stdio: 'inherit',
  });
  if (status !== 0) process.exit(status ?? 1);
}
