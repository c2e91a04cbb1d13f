/*
 * Checks how an edited record behaves when its reads and writes overlap, fail or are cut off by a
 * sign-out. A fake server holds every request open until the test answers it, which lets each test
 * choose the order of events.
 */
import { clearToken } from '@/core/api/token';

import { editedRecord } from './editedRecord';

type Row = Record<string, string>;

const aTurn = () => new Promise((resolve) => setTimeout(resolve));

/** A record whose server answers each request when the test says so. */
function slowServer() {
  const server = { holds: { name: 'Артём', city: 'Миасс' } as Row, got: [] as Row[] };
  // Requests that await an answer, oldest first. Reads and writes share this list.
  const asked: ((accepts: boolean) => void)[] = [];
  const verdict = () => new Promise<boolean>((resolve) => asked.push(resolve));
  const record = editedRecord<Row>({}, async () => {
    // Taken before the wait, so a read answered late returns what the server held when it was
    // asked.
    const read = server.holds;
    await verdict();
    return read;
  });
  const save = (fields: Row) =>
    record.save(
      (row) => ({ ...row, ...fields }),
      async (row) => {
        // Noted before the verdict, so refused writes are counted as well.
        server.got.push(row);
        if (!(await verdict())) throw new Error('refused');
        return (server.holds = row);
      },
    );
  async function answer(accepts = true, which = 0) {
    // The turn before lets queued work reach the server, or there would be nothing to answer. The
    // turn after lets the result settle into the record.
    await aTurn();
    asked.splice(which, 1)[0]!(accepts);
    await aTurn();
  }
  // The load cannot finish until it is answered, so both have to run together.
  const ready = Promise.all([record.load(), answer()]);
  return ready.then(() => ({ server, record, save, answer, shown: () => record.state.get().shown }));
}

test('two changes show at once and are written in turn; a refused one goes, and is not sent again', async () => {
  const { server, save, answer, shown } = await slowServer();
  // The expectation is attached before the refusal, so the rejection already has a handler when it
  // comes.
  const refused = expect(save({ name: 'Тёма' })).rejects.toThrow('refused');
  void save({ city: 'Сатка' });
  expect(shown()).toEqual({ name: 'Тёма', city: 'Сатка' });
  await aTurn();
  expect(server.got).toEqual([{ name: 'Тёма', city: 'Миасс' }]);

  await answer(false);
  await refused;
  expect(shown()).toEqual({ name: 'Артём', city: 'Сатка' });
  await answer();
  expect(server.holds).toEqual({ name: 'Артём', city: 'Сатка' });
});

test('a load that was overtaken by a save is repeated, and puts no old value back', async () => {
  const { server, record, save, answer, shown } = await slowServer();
  const load = record.load();
  await aTurn();
  void save({ city: 'Сатка' });
  // Index 1 is the save, since the older read still waits at index 0.
  await answer(true, 1);
  server.holds = { ...server.holds, avatarUrl: 'new' };
  await answer();
  expect(shown().city).toBe('Сатка');
  await answer();
  await load;
  expect(shown()).toEqual({ name: 'Артём', city: 'Сатка', avatarUrl: 'new' });
});

test('after a sign-out nothing of the account is shown or sent', async () => {
  const { server, save, answer, shown } = await slowServer();
  void save({ name: 'Тёма' });
  void save({ city: 'Сатка' });
  await aTurn();
  await clearToken();
  await answer();
  // The second save was still queued at the sign-out, so the server got only the first one.
  expect([shown(), server.got.length]).toEqual([{}, 1]);
});
