import { type Text, type View } from 'react-native';

/** What a view that is laid over the others asks of the system. */
export type Overlay = {
  /** Hears the phone's back button. A browser's own button belongs to its history. */
  onBackButton(listener: () => void): () => void;
  /** Hears the phone's back button or the browser's Escape key. The newest listener gets it alone. */
  onDismissKey(listener: () => void): () => void;
  /** Moves the browser's keyboard focus into the view. The returned function gives it back. */
  takeFocus(view: View): () => void;
  /** Keeps a browser's keyboard and screen reader out of a view that others lie over. The returned function ends it. */
  shut(view: View): () => void;
  /** Has the phone's screen reader go on from this text. */
  readFrom(text: Text): void;
  /** The least time, in milliseconds, that the phone's settings ask for whatever can be pressed and goes by itself. */
  timeToAct(): Promise<number>;
  /**
   * Lets a drag down in a list that stands at its top reach the view's own gestures: a browser would take it for
   * scrolling, or for reloading the page. Returns the function that ends it.
   */
  keepPullDown(view: View): () => void;
  /** Called when a drag begins: a mouse that lets the dragged view go over a button does not press it. */
  dropClick(): void;
};
