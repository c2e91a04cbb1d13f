/*
 * Checks which versions may scan and how large a symbol a text gets. The mocks read mockBuild at
 * each access, so one import serves every row.
 */
import { canScanQr } from './scanning';
import { qrSymbol } from './symbol';

const mockBuild = { runtimeVersion: null as string | null, hasCamera: true };
jest.mock('@/platform/camera/camera', () => ({ camera: { isThere: () => mockBuild.hasCamera } }));
jest.mock('@/platform/device/appInfo', () => ({
  get runtimeVersion() {
    return mockBuild.runtimeVersion;
  },
}));

// 2.10 counts as later than 2.5: the parts are compared as numbers, not as a decimal.
test.each([
  [['2.5', '2.5.1', '2.10', '3'], true, true],
  [['2.4', '2', '1.9', 'exposdk', null], true, false],
  [['3'], false, false],
])('builds %j, with a camera: %s, scan: %s', (versions, hasCamera, scans) => {
  for (const runtimeVersion of versions) {
    Object.assign(mockBuild, { runtimeVersion, hasCamera });
    expect(canScanQr()).toBe(scans);
  }
});

// Fourteen bytes fit 21 modules, and 21 + 2 * 2 = 25; one more needs 25 modules, hence 29. Eight
// 'я' are 16 bytes in UTF-8.
test.each([
  ['', 25],
  ['a'.repeat(14), 25],
  ['a'.repeat(15), 29],
  ['я'.repeat(8), 29],
])('"%s" takes the smallest symbol that holds its bytes, inside a margin of two', (value, side) => {
  expect(qrSymbol(value)).toEqual({ side, path: expect.stringMatching(/^M2 2h1v1h-1z/) });
});
