import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

const mockSaid: string[] = [];
jest.mock('expo-router', () => ({ router: {} }));
jest.mock('@/ui/sheets', () => ({
  openConfirm: ({ onConfirm }: { onConfirm: () => unknown }) => onConfirm(),
  openInfo: ({ title }: { title: string }) => mockSaid.push(title),
  showToast: ({ text }: { text: string }) => mockSaid.push(text),
}));

let server: LocalServer;
beforeAll(async () => void (server = await serveApp()));
afterAll(() => server.close());

test.each([
  ['is lost on its way there', 'before', 'sound', [/^Запрос не отправлен/]],
  ['has arrived, and its answer is lost', 'after', 'sound', ['requested']],
  ['leaves the phone as the network goes', 'after', 'gone', [/^Неизвестно, дошёл ли запрос/]],
] as const)(
  'when the wish to delete the account %s, the rider is told no lie',
  async (_, cut, then, said) => {
    const { persistToken }: typeof import('@/core/api/token') = require('@/core/api/token');
    const { deleteAccount }: typeof import('./accountActions') = require('./accountActions');
    const rider = server.world.accounts[0]!;
    await persistToken(signIn(server.world, rider));
    mockSaid.length = 0;
    server.trouble({ method: 'POST', cut, times: 1 });
    const back = then === 'gone' ? server.trouble({ method: 'GET', cut: 'before' }) : () => {};
    deleteAccount(async () => void mockSaid.push('requested'));
    while (!mockSaid.length) await new Promise((resolve) => setTimeout(resolve, 20));
    back();
    expect(mockSaid).toEqual(
      said.map((text) => (typeof text === 'string' ? text : expect.stringMatching(text))),
    );
  },
);
