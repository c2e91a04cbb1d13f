import { type Draft, EMPTY_DRAFT } from '@/chat/composer/draft';

let mockOwner: string;
const mockDisk = new Map<string, string>();
jest.mock('@/platform/storage/files', () => ({
  documents: jest.requireActual('@/platform/storage/files.memory').memoryFiles({ disk: mockDisk }),
}));
jest.mock('../api/token', () => ({
  ...jest.requireActual('../api/token'),
  getOwnerId: async () => mockOwner,
}));

const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

beforeEach(() => {
  jest.resetModules();
  mockOwner = '1';
  mockDisk.clear();
});

test('a half-written comment outlives the app, for its own rider only, until it is sent', async () => {
  async function comment(post: number) {
    const { unsent }: typeof import('./unsent') = require('./unsent');
    const draft = unsent(`/posts/${post}/comments`, '');
    await settled();
    return draft;
  }
  (await comment(1)).set('Где старт?');
  (await comment(11)).set('Беру!');
  await settled();

  jest.resetModules();
  mockOwner = '2';
  expect((await comment(1)).get()).toBe('');

  jest.resetModules();
  mockOwner = '1';
  const first = await comment(1);
  expect([first.get(), (await comment(11)).get()]).toEqual(['Где старт?', 'Беру!']);
  first.set('');
  await settled();
  expect([...mockDisk.values()]).toEqual(['"Беру!"']);
});

test('what the app has kept before each text had its own file is still there', async () => {
  const draft: Draft = { ...EMPTY_DRAFT, text: 'Выезжаем в 7' };
  const message = { clientMsgId: 'c1', text: 'Я с вами', assets: [], createdAt: '' };
  mockDisk.set(
    'chat-unsent.json',
    JSON.stringify({ '1/40': { draft, pending: [message] }, '2/40': { draft: EMPTY_DRAFT, pending: [] } }),
  );
  mockDisk.set(
    'typed-forms.json',
    JSON.stringify({
      owner: '1',
      forms: { 'work of 101': { title: 'Масло' }, 'sale of 101': { price: '9' } },
    }),
  );
  // A full disk had broken the move off, and the rider has typed on since.
  const sale = 'unsent/forms/1/sale_0020of_0020101.json';
  mockDisk.set(sale, '{"price":"12"}');
  const {
    act,
    renderHook,
  }: typeof import('@testing-library/react-native/pure') = require('@testing-library/react-native/pure');
  const { chatOf }: typeof import('@/chat/conversation/unsent') = require('@/chat/conversation/unsent');
  const { useKeptForm }: typeof import('@/ui/form/keptForm') = require('@/ui/form/keptForm');
  const chat = chatOf('40');
  const form = renderHook(() => useKeptForm('work of 101', { visible: true, onClose: () => {} }));
  await act(settled);
  expect(chat.draft.get()).toMatchObject({ text: 'Выезжаем в 7' });
  expect(chat.thread.get().pending).toMatchObject([{ text: 'Я с вами', failed: true }]);
  expect(form.result.current.touched).toEqual({ title: 'Масло' });
  expect(mockDisk.get(sale)).toBe('{"price":"12"}');
  expect([mockDisk.size, mockDisk.has('chat-unsent.json'), mockDisk.has('typed-forms.json')]).toEqual([
    4,
    false,
    false,
  ]);
});
