// Makes the map of the local server, below assets/map: a valley that exists nowhere, with all that a rider looks for.
//
//   npx tsx tools/map/make.ts            everything, in about ten minutes
//   npx tsx tools/map/make.ts styles     only how it looks
//
// Needs a Chromium (found as the tests find it) and the font Noto Sans, of Debian's package fonts-noto-core.
