import { tokenFor } from '@server/world/auth';

let token: typeof import('./token');
let phone: typeof import('@/platform/storage/secureStore.memory');

beforeEach(() => {
  jest.resetModules(); // the app starts
  token = require('./token');
  phone = require('@/platform/storage/secureStore.memory');
});

const held = () => {
  let release!: () => void;
  const done = new Promise<void>((resolve) => (release = resolve));
  return { release, wait: () => done };
};

test('a token outlives the app, and a sign-out ends it', async () => {
  phone.stored.set('token', 'stored');
  expect(await token.getToken()).toBe('stored');
  await token.clearToken();
  expect([await token.getToken(), phone.stored.get('token')]).toEqual([null, undefined]);
});

test('a read during a sign-out does not bring the old token back', async () => {
  await token.persistToken('old');
  const slow = held();
  phone.trouble.remove = slow.wait;
  const leaving = token.clearToken();
  const read = token.getToken();
  slow.release();
  await leaving;
  expect([await read, await token.getToken()]).toEqual([null, null]);
});

test('nor does a read by whoever is told of the sign-out', async () => {
  await token.persistToken('old');
  token.onTokenChange(() => void token.getToken());
  await token.clearToken();
  expect(await token.getToken()).toBeNull();
});

test('of two reads side by side, one that fails signs nobody out', async () => {
  phone.stored.set('token', 'stored');
  let reads = 0;
  phone.trouble.read = () => (++reads === 2 ? Promise.reject(new Error('locked')) : undefined);
  expect(await Promise.all([token.getToken(), token.getToken()])).toEqual(['stored', 'stored']);
  expect(token.isCurrent('stored')).toBe(true);
});

test('a token that cannot be deleted signs nobody in at the next start', async () => {
  await token.persistToken('old');
  phone.trouble.remove = () => Promise.reject(new Error('locked'));
  await token.clearToken();
  expect(phone.stored.get('token')).toBe('');
  expect(await token.getToken()).toBeNull();
});

test('a token that could not be stored serves this start, and the caller hears of it', async () => {
  phone.trouble.write = () => Promise.reject(new Error('full'));
  const told = jest.fn();
  token.onTokenChange(told);
  await expect(token.persistToken('new')).rejects.toThrow('full');
  expect([await token.getToken(), told.mock.calls.length]).toEqual(['new', 1]);
});

describe('storing the token anew at the start', () => {
  test('never leaves the phone without it, even when overwriting fails', async () => {
    phone.stored.set('token', 'kept');
    let writes = 0;
    phone.trouble.write = () => (++writes === 1 ? Promise.reject(new Error('old entry')) : undefined);
    await token.migrateTokenAccessibility();
    expect([phone.stored.get('token'), writes]).toEqual(['kept', 2]);
  });

  test('does not bring back a token that was cleared meanwhile', async () => {
    phone.stored.set('token', 'old');
    const slow = held();
    phone.trouble.read = slow.wait;
    const migration = token.migrateTokenAccessibility();
    const leaving = token.clearToken();
    slow.release();
    await Promise.all([migration, leaving]);
    expect([phone.stored.get('token'), await token.getToken()]).toEqual([undefined, null]);
  });
});

const withPayload = (text: string) => `a.${Buffer.from(text).toString('base64url')}.c`;

test.each([
  [tokenFor({ id: 42 } as never), '42'],
  [withPayload('{"userId":"рейдер"}'), 'рейдер'],
  [withPayload('{"name":"?>~"}'), null],
  [withPayload('no json'), null],
  ['no-parts', null],
  [null, null],
])('the owner of %s is %s', (text, owner) => {
  expect(token.ownerOf(text)).toBe(owner);
});
