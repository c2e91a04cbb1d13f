const Sequencer = require('@jest/test-sequencer').default;

const isLong = ({ path }) => /[\\/]any[A-Z]\w+\.test\.ts$/.test(path);

/** The walks through every moment go first. Jest takes small files for quick ones until it has timed them once. */
module.exports = class extends Sequencer {
  sort(tests) {
    const sorted = super.sort(tests);
    return [...sorted.filter(isLong), ...sorted.filter((test) => !isLong(test))];
  }
};
