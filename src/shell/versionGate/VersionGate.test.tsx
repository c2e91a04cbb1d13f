/*
 * Checks when the update screen appears and gives way, with a server that demands version 99 of an
 * installed 2.7.0. Recording and scanning are plain flags here, and a return to the app is played
 * by calling the captured AppState listener.
 */
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';

import { VersionGate } from './VersionGate';

let mockRiding = false;
let mockScanning = false;
jest.mock('@/recording', () => ({ isLiveActive: () => mockRiding }));
jest.mock('@/marshal/atWork', () => ({ isScannerOpen: () => mockScanning }));
jest.mock('./installed', () => ({ binaryVersion: '2.7.0' }));
jest.mock('./askServer', () => ({ askServer: async () => ({ minVersion: '99' }) }));

test('nobody is blocked who records or stands at a scanner, and who was blocked is let in', async () => {
  // Set when the gate's effect subscribes, so comeBack works only after render.
  let changeTo!: (state: AppStateStatus) => void;
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    changeTo = listener;
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
  const comeBack = () => act(async () => changeTo('active'));
  const blocked = () => screen.queryByText('Нужно обновление') !== null;

  render(<VersionGate />);
  await comeBack();
  expect(blocked()).toBe(true);
  mockRiding = true;
  await comeBack();
  expect(blocked()).toBe(false);
  mockRiding = false;
  await comeBack();
  expect(blocked()).toBe(true);
  // No return to the app follows, so only the gate's timer can lift the block.
  mockScanning = true; // it opens by itself, with the app
  await waitFor(() => expect(blocked()).toBe(false));
});
