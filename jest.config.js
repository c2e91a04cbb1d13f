// Unit tests run the phone's files. The browser's twins are tested by the walks in e2e/.
const esm = [
  'react-native',
  '@react-native',
  'expo',
  '@expo',
  '@sentry/react-native',
  'standard-navigation',
  '@maplibre',
  'pmtiles',
  '@legendapp',
].join('|');

module.exports = {
  preset: 'jest-expo/android',
  testTimeout: 90_000, // a file's first case also compiles what it asks for, on a busy machine
  testEnvironment: '<rootDir>/tools/jest/environment.js',
  resolver: 'react-native-worklets/jest/resolver.js',
  testSequencer: '<rootDir>/tools/jest/sequencer.js',
  setupFiles: ['<rootDir>/jest.setup.js'],
  testMatch: [
    '<rootDir>/src/**/*.test.{ts,tsx}',
    '<rootDir>/server/**/*.test.ts',
    '<rootDir>/tools/**/*.test.js',
  ],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1', '^@server/(.*)$': '<rootDir>/server/$1' },
  transformIgnorePatterns: [
    `/node_modules/(?!(${esm}))`,
    '/node_modules/react-native-reanimated/plugin/',
    '/node_modules/@react-native/babel-preset/',
  ],
};
