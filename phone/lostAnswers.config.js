// The visits of phone/routes once more, losing the answer to each of their writes.
const phone = require('./jest.config');

module.exports = {
  ...phone,
  testMatch: ['<rootDir>/phone/routes/*.ts'],
  moduleNameMapper: { ...phone.moduleNameMapper, '^\\.\\./openRoutes$': '<rootDir>/phone/lostAnswers' },
  // So high that a list draws all of its rows: whether one is there must not depend on those above it.
  globals: { ...phone.globals, phoneSettings: { size: { width: 390, height: 6000 }, fontScale: 1 } },
};
