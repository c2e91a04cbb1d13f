import { type ComponentType, type Ref } from 'react';

export type WebPageHandle = {
  /** Calls a global function of the page with one JSON value. What fails there stays there. */
  call(name: string, value: unknown): void;
};

export type WebPageProps = {
  ref?: Ref<WebPageHandle>;
  /** Nothing but this address's own site is loaded, or listened to. */
  url: string;
  /** What a screen reader calls it. */
  label: string;
  onMessage: (text: string) => void;
  onLoaded: () => void;
  onFailed: () => void;
};

/** A page of our web site that fills its parent; null in a build that cannot show one. */
export type GetWebPage = () => ComponentType<WebPageProps> | null;
