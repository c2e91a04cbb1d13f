const Runtime = require('jest-runtime').default;
const { resolve, sep } = require('node:path');

const APP = resolve(__dirname, '../../src') + sep;

/**
 * `jest.resetModules()` forgets the app and keeps the packages. Every case then starts an app with an empty memory,
 * and React Native, which takes seconds to load, is loaded once for a file.
 */
module.exports = class extends Runtime {
  resetModules() {
    for (const path of this._moduleRegistry.keys()) {
      if (path.startsWith(APP)) this._moduleRegistry.delete(path);
    }
  }

  teardown() {
    super.resetModules();
    super.teardown();
  }
};
