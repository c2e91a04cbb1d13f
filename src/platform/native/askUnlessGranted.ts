type Read = () => Promise<{ granted: boolean }> | undefined;

/**
 * Android opens its permission window also for what is granted already. Nothing of it is seen, but the app pauses for
 * a moment: its players stop, and a finger that holds a button can be lost.
 */
export const askUnlessGranted = async (read: Read, request: Read): Promise<boolean> =>
  Boolean((await read())?.granted || (await request())?.granted);
