/** A file that another app has shared into this one, copied to where this app may read it. */
export type SharedFile = {
  /** "file://…"; empty when the share brought no file but a text. */
  path: string;
  mimeType: string | null;
  fileName: string | null;
};

export type ShareIntake = {
  /** What was shared last and is not cleared yet. null when there is nothing. */
  waiting(): Promise<SharedFile[] | null>;
  clear(): void;
};
