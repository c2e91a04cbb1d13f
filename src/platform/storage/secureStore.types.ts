/**
 * Small values that outlive the app: the sign-in token and preferences. Everything is readable while the phone is
 * locked, once it has been unlocked after its start: a recording goes on in a pocket.
 */
export type SecureStore = {
  /** For what must be known before the first drawing. Throws when the store cannot be read. */
  readNow(key: string): string | null;
  read(key: string): Promise<string | null>;
  write(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
};
