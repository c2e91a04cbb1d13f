/** Lets the map's renderer read a folder of the file store: archives by ranges, glyphs whole. */
export type TileServer = {
  /** Takes the folder's address, and answers with the origin under which its files are read. No trailing slash. */
  start(root: string): Promise<string>;
};
