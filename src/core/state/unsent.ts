import { createStore, type Store } from './store';
import { onOwnerChange } from '../api/token';

const drafts = new Map<string, Store<unknown>>();
onOwnerChange(() => drafts.clear());

/**
 * What is being written for the server at `path`. It outlives its field, the sheet and the screen, and waits there when
 * the rider comes back. Somebody else who signs in does not find it.
 */
export function unsent<Draft>(path: string, empty: Draft): Store<Draft> {
  if (!drafts.has(path)) drafts.set(path, createStore<unknown>(empty));
  return drafts.get(path) as Store<Draft>;
}
