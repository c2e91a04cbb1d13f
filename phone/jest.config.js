// The app as Android runs it: the real routes, the phone's platform files and the packages' own JavaScript, against
// the local server, laid out by the phone's own engine with the widths of its letters. Only what is written in Kotlin
// has a stand-in. Blind to real fingers and native code.
const { transform } = require('jest-expo/android/jest-preset');

const unit = require('../jest.config');

const SCRIPTS = '\\.[jt]sx?$';
const [babel, options] = transform[SCRIPTS];

module.exports = {
  ...unit,
  rootDir: '..',
  testTimeout: 120_000, // a file's first case also compiles the app
  testEnvironment: '<rootDir>/phone/jest/environment.js',
  runtime: require.resolve('./jest/runtime'),
  setupFiles: [...unit.setupFiles, '<rootDir>/phone/jest/setup.ts'],
  testMatch: ['<rootDir>/phone/routes/*.ts', '<rootDir>/phone/*.test.{ts,tsx}'],
  transform: { [SCRIPTS]: [babel, { ...options, plugins: [require.resolve('./jest/importAsRequire')] }] },
  // The app's time passes when a case lets it; requests are real and need Node's own turns.
  fakeTimers: { doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate', 'clearImmediate', 'hrtime'] },
};
