export type SharedFile = {
  uri: string;
  /** What a browser calls the download. On the phone the file's own name counts. */
  name: string;
  /** "video/mp4"; else it is guessed from the name. */
  type?: string;
  /** Of the share sheet. */
  title?: string;
};

/** Files in the cache, and the ways out of the app. A `path` is ready for use: "folder/name", without ".." */
export type LocalCopies = {
  /** Resolves with the server's status. Only with 200 is there a file, and then a whole one. Rejects when cut off. */
  download(url: string, path: string): Promise<{ status: number; uri: string }>;
  /** The address of what was downloaded to that path, or null. */
  find(path: string): Promise<string | null>;
  writeText(path: string, text: string): Promise<string>;
  /** Of a picked file too. */
  readText(uri: string): Promise<string>;
  canShare(): Promise<boolean>;
  /** The share sheet; in a browser, a download. */
  share(file: SharedFile): Promise<void>;
  /** Asks the rider for the right to add to the gallery, unless it is already settled. */
  askGallery(): Promise<boolean>;
  /** In a browser, a download. */
  addToGallery(file: SharedFile): Promise<void>;
  /**
   * Removes what was copied, picked, recorded or made smaller before that moment, in ms since the epoch. A page leaves
   * nothing behind.
   */
  removeOlder(moment: number, isNeeded: (name: string) => Promise<boolean>): Promise<void>;
};
