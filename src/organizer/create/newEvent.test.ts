import { act, renderHook } from '@testing-library/react-native';

import { isAnythingUnsaved } from '@/core/state/unsaved';
import { setToastListener, type ToastMessage } from '@/ui/sheets/toasts';

import { letGo, useNewEvent } from './newEvent';
import { emptyTour } from './tour/form';

let mockStatus = 'DRAFT';
jest.mock('@/core/api/readFresh', () => ({ readFresh: async () => ({ status: mockStatus }) }));
jest.mock('@/core/api/write', () => ({ write: { post: async () => ({ id: '300', title: 'Тур' }) } }));
jest.mock('@/core/api/token', () => ({
  ...jest.requireActual('@/core/api/token'),
  getOwnerId: async () => '1',
}));
jest.mock('@/platform/storage/files', () => ({
  documents: jest.requireActual('@/platform/storage/files.memory').memoryFiles(),
}));
jest.mock('expo-router', () => ({ router: {} }));

let toast: ToastMessage | undefined;
beforeAll(() => void setToastListener((shown) => (toast = shown)));

const settled = () => act(() => new Promise((resolve) => setTimeout(resolve, 50)));

async function open(name = 'create-tour') {
  toast = undefined;
  const { result, unmount } = renderHook(() => useNewEvent(name, emptyTour));
  await settled();
  return {
    form: () => result.current.v,
    creation: result.current.creation,
    saved: () => act(() => result.current.saved()),
    async type(fields: Partial<ReturnType<typeof emptyTour>>) {
      act(() => result.current.set(fields));
      await settled();
    },
    leave: unmount,
  };
}

test('what was typed is there again, until it is given up or saved; a picked file is not', async () => {
  const first = await open();
  expect([toast, isAnythingUnsaved()]).toEqual([undefined, false]);
  await first.type({ title: 'Пять перевалов', pendingFile: { uri: 'a', fileName: 'a', mimeType: null } });
  expect(isAnythingUnsaved()).toBe(true);
  first.leave();
  expect((await open('create-tour of a chat')).form().title).toBe('');

  const second = await open();
  expect(second.form()).toEqual({ ...emptyTour(), title: 'Пять перевалов' });
  await act(async () => toast!.action!.onPress());
  expect(second.form()).toEqual(emptyTour());
  await second.type({ title: 'Шесть' });
  await second.saved();
  second.leave();

  const third = await open();
  expect(third.form()).toEqual(emptyTour());
  await third.type({ title: 'Семь' });
  third.leave();
  (await open()).leave();
  await act(async () => toast!.action!.onPress());
  expect((await open()).form()).toEqual(emptyTour());
});

test('a half-made event is taken up with its form, and let go once it is no draft', async () => {
  const first = await open();
  await first.type({ title: 'Тур' });
  await act(() => first.creation.create({ title: 'Тур' }));
  await settled();
  first.leave();

  const second = await open();
  expect(second.creation.progress.state.event).toMatchObject({ id: '300' });
  second.leave();
  await letGo('301');
  mockStatus = 'PUBLISHED';
  const third = await open();
  expect([third.form(), third.creation.progress.state.event, toast]).toEqual([emptyTour(), null, undefined]);
});

test('a draft that was saved from its console is not written over by the form in which it was begun', async () => {
  mockStatus = 'DRAFT';
  const first = await open('create-race');
  await first.type({ title: 'Кубок' });
  await act(() => first.creation.create({ title: 'Кубок' }));
  await settled();
  first.leave();
  await letGo('300');
  const second = await open('create-race');
  expect([second.form().title, second.creation.progress.state.event]).toEqual(['', null]);
});
