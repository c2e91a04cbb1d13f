/**
 * Files that outlive the app. Paths start at the root of the store: "tracks/active/meta.json".
 * What a call has promised is still there after the app was killed.
 */
export type FileStore = {
  /** The address under which other packages and apps find the file. */
  uri(path: string): string;
  /** null when there is no such file; throws when there is one that cannot be read. */
  read(path: string): Promise<string | null>;
  /** Makes missing folders. A kill in mid-write can leave half a text: see writeJson of core/jsonFile. */
  write(path: string, text: string): Promise<void>;
  /** Replaces an existing file in one step: either the old or the new one is there, whenever the app dies. */
  move(from: string, to: string): Promise<void>;
  /** A file, or a folder with all it holds. What is not there is removed already. */
  remove(path: string): Promise<void>;
  /** The names in a folder, none when there is no such folder. */
  list(folder: string): Promise<string[]>;
  /** When the file was written, in ms since the epoch; null when there is none. */
  modifiedAt(path: string): Promise<number | null>;
  /**
   * Fetches an address straight into a file, making missing folders. Fails on any answer but a success, and may then
   * leave a piece under the name: download under a temporary one.
   */
  download(url: string, path: string): Promise<void>;
};

/** The `code` of a write or a move that failed because its folder could not be made. */
export const NO_FOLDER = 'NO_FOLDER';

export const downloadRefused = (status = 0): Error =>
  Object.assign(new Error(`Файл не скачался (${status})`), { status });

/** Whether a write has failed for want of room, in the words of Android or of a browser. */
export const isStorageFull = (error: unknown): boolean =>
  (error as { code?: string } | null)?.code === NO_FOLDER ||
  /ENOSPC|No space left|QuotaExceeded/.test(String(error));
