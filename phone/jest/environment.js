const UnitEnvironment = require('../../tools/jest/environment');

/** Brings what lays the screens out. Loaded in here, it is loaded once for all files of a worker. */
module.exports = class extends UnitEnvironment {
  async setup() {
    await super.setup();
    const { loadYoga } = await import('yoga-layout/load');
    this.global.layout = { Yoga: await loadYoga(), fontkit: require('fontkit') };
  }
};
