/**
 * Shows a change of some fields at once, and sends it. When that fails, just these fields go back, and only where
 * nothing newer has changed them: another change made meanwhile stays. The failure is thrown on.
 */
export async function optimistic<Row extends object, Answer>(
  update: (change: (row: Row) => Row) => void,
  before: Row,
  fields: Partial<Row>,
  send: () => Promise<Answer>,
): Promise<Answer> {
  update((row) => ({ ...row, ...fields }));
  try {
    return await send();
  } catch (error) {
    update((row) => {
      const undone = { ...row };
      for (const name of Object.keys(fields) as (keyof Row)[]) {
        if (row[name] === fields[name]) undone[name] = before[name];
      }
      return undone;
    });
    throw error;
  }
}
