// Draws screens as the phone lays them out, for `npm run look -- --phone`.
module.exports = { ...require('./jest.config'), testMatch: ['<rootDir>/phone/look.ts'] };
