// The visits of phone/routes once more, each losing the answer to each of their writes.
const phone = require('./jest.config');

module.exports = {
  ...phone,
  testMatch: ['<rootDir>/phone/routes/*.ts'],
  moduleNameMapper: { ...phone.moduleNameMapper, '^\\.\\./openRoutes$': '<rootDir>/phone/lostAnswers' },
};
