/** Travels with a notice, and comes back when it is tapped. */
export type NoticeData = {
  type: 'route-guide';
  /** The screen that a tap opens: "/ride". */
  url: string;
};

export type Notice = {
  title: string;
  body: string;
  /** Without it a tap only brings the app to the front. */
  data?: NoticeData;
};

/** Notifications that the app shows by itself, without a server. */
export type Notices = {
  /** "askable": not granted, but the system would still show its question. */
  permission(): Promise<'granted' | 'askable' | 'refused'>;
  /** Shows the system's question where it still can be asked. True when notifications are allowed now. */
  askPermission(): Promise<boolean>;
  /**
   * Shows it at once and returns the function that takes it away again. Neither throws: without a permission
   * nothing is seen.
   */
  show(notice: Notice): () => void;
};
