// What every command of package.json starts with: nothing but Node and npm is needed, the rest is installed here.
const { execFileSync } = require('node:child_process');
const { existsSync, statSync } = require('node:fs');
const { join } = require('node:path');

const root = join(__dirname, '..');
process.chdir(root);

if (Number(process.versions.node.split('.')[0]) < 20) {
  console.error(
    `Node ${process.versions.node} is too old: this project needs Node 20 or newer (https://nodejs.org).`,
  );
  process.exit(1);
}

/**
 * A missing file counts as time 0: without node_modules the lock file is newer and the packages
 * are installed.
 */
const changed = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0);
if (changed('node_modules/.package-lock.json') < changed('package-lock.json')) {
  console.log('Installing packages…');
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
  try {
    execFileSync(npm, ['ci', '--no-audit', '--no-fund', '--prefer-offline', '--loglevel=error'], {
      stdio: 'inherit',
    });
  } catch {
    console.error('\nThe packages could not be installed: see npm’s message above. Is there a network?');
    process.exit(1);
  }
}

// This must follow the installation, as tsx is itself a package. Once loaded, it lets `require`
// read TypeScript. The command's name is argument 2, so the scripts find their own arguments from
// index 3 on.
require('tsx/cjs');
require(`./${process.argv[2]}.ts`);
