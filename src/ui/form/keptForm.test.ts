/*
 * Tests that a form's typed text outlives the view that held it. Each `open()` mounts the hook
 * anew, while the files in memory last for the whole test, so mounting again plays the part of a
 * new start.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useKeptForm } from './keptForm';

/**
 * Jest lifts `jest.mock` above the other code and lets its factory use outer variables only if
 * their names begin with `mock`. It is read at each call, so assigning another id switches the
 * rider.
 */
let mockOwner = '1';
jest.mock('@/core/api/token', () => ({
  ...jest.requireActual('@/core/api/token'),
  getOwnerId: async () => mockOwner,
}));
jest.mock('@/platform/storage/files', () => ({
  documents: jest.requireActual('@/platform/storage/files.memory').memoryFiles(),
}));

type Entry = { title: string; cost: string };
/**
 * Real time for the reads and writes of the store and the renders they cause.
 */
const settled = () => act(() => new Promise((resolve) => setTimeout(resolve, 50)));

async function open() {
  const sheet = { visible: true, onClose: () => (sheet.visible = false) };
  // The copy is made at each render, so `leave` has to render again before the hook sees the sheet
  // closed.
  const form = renderHook(() => useKeptForm<Entry>('entry', { ...sheet }));
  await settled();
  return {
    typed: () => form.result.current.touched,
    async type(part: Partial<Entry>) {
      act(() => form.result.current.change(part));
      await settled();
    },
    async save(work: () => Promise<void>) {
      await act(() => form.result.current.save(work));
    },
    async leave() {
      act(() => form.result.current.leave());
      form.rerender({});
      await settled();
    },
    end: () => form.unmount(),
  };
}

test('what was typed is there again after the app’s end and after a failed save, for its own rider only', async () => {
  const interrupted = await open();
  await interrupted.type({ title: 'Масло' });
  await interrupted.type({ cost: '900' });
  // Unmounted while the sheet is still visible, so nothing tells the form to forget its text.
  interrupted.end();

  mockOwner = '2';
  expect((await open()).typed()).toEqual({});

  mockOwner = '1';
  const offline = await open();
  expect(offline.typed()).toEqual({ title: 'Масло', cost: '900' });
  await offline.save(async () => {
    throw new Error('Нет соединения с сервером');
  });
  await offline.leave();

  const again = await open();
  expect(again.typed()).toEqual({ title: 'Масло', cost: '900' });
  await again.save(async () => {});
  await again.leave();
  expect((await open()).typed()).toEqual({});

  const givenUp = await open();
  await givenUp.type({ title: 'Цепь' });
  // Closed without a failed save before it, which counts as giving up: the kept text is erased.
  await givenUp.leave();
  expect((await open()).typed()).toEqual({});
});
