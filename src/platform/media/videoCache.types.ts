/** Frees the disk of the videos that players have kept. Never throws. */
export type ClearVideoCache = () => void;
