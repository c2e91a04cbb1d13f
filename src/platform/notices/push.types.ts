/** What every notification carries, whether the server sent it or the app. */
export type PushData = {
  /** Where a tap leads: a path of the app, or an address of our web site. Without it a tap opens nothing. */
  url?: string;
  /** On messages of a chat. */
  chatId?: string | number;
  /** The wakes make no sound and show nothing: they ask a phone that records to send what it holds. */
  type?: 'rec-wake' | 'live-wake' | 'diag-wake' | 'route-guide';
};

export type TappedNotice = { id: string | null; data: PushData };

export type Push = {
  /** False on an emulator and in a browser. */
  available: boolean;
  /** Once, at the start: without this rule, what comes while the app is in front is thrown away. */
  showWhileInFront(): void;
  /** The channel of all notifications, as the phone's settings name it. Rejects where there are none. */
  openChannel(): Promise<unknown>;
  /** The address of this installation at the push service. Rejects when the phone cannot have one. */
  token(): Promise<string>;
  /** Ends that address: nothing sent to it arrives any more. Rejects without a network. */
  leave(): Promise<unknown>;
  /** Takes back whatever the app has shown in the phone's shade and on its lock screen. */
  clearShade(): Promise<unknown>;
  /** The number on the app's icon. */
  setBadge(count: number): Promise<unknown>;
  /** While the app runs. */
  onReceived(listener: (data: PushData) => void): void;
  onTapped(listener: (notice: TappedNotice) => void): void;
  /** The tap that has started the app, until it is forgotten. */
  lastTapped(): TappedNotice | null;
  forgetLastTapped(): void;
};
