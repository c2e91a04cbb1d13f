const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env.js');

const NAMES = ['fetch', 'Headers', 'Request', 'Response', 'FormData', 'Blob', 'File'];

/** Keeps Node's own network objects within reach: React Native's test preset puts stand-ins in their place. */
module.exports = class extends ReactNativeEnvironment {
  constructor(...args) {
    super(...args);
    this.global.nodeNetwork = Object.fromEntries(NAMES.map((name) => [name, globalThis[name]]));
  }
};
