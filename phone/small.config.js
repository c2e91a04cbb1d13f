// The same on a small phone, with the letters as large as many riders set them.
module.exports = {
  ...require('./jest.config'),
  globals: { phoneSettings: { size: { width: 360, height: 740 }, fontScale: 1.3 } },
};
