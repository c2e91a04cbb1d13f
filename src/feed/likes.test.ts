import { api } from '@/core/api/client';

import { toggleLike } from './likes';

jest.mock('@/core/api/client', () => {
  const send = jest.fn();
  return { api: { post: send, delete: send } };
});

test.each([
  [false, 5, [true], true, 6],
  [false, 5, [false], false, 5],
  [true, 0, [true], false, 0],
  [false, 5, [false, false], false, 5],
  [false, 5, [true, false], true, 6],
  [false, 5, [false, true], false, 5],
])(
  'liked %s with %i, quick taps that arrive %j leave %s with %i',
  async (liked, likes, arrivals, ...left) => {
    let row = { liked, likes };
    const taps = arrivals.map((arrives) => {
      jest
        .mocked(api.post)
        .mockReturnValueOnce(arrives ? Promise.resolve(null) : Promise.reject(new Error()));
      const was = row.liked;
      const tap = toggleLike('/posts/1/like', row, (change) => (row = change(row)));
      expect(row.liked).toBe(!was);
      return tap;
    });
    await Promise.all(taps);
    expect([row.liked, row.likes]).toEqual(left);
  },
);
