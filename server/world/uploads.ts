/** A file that has arrived. `path` is its place on the media host. */
export type Upload = {
  id: number;
  ownerId: number;
  field: string;
  name: string;
  type: string;
  size: number;
  path: string;
  bytes: Uint8Array;
  /** Of a video that came with its poster. */
  posterPath?: string;
};

export const newUploads = (): Upload[] => [];
