import { createStore, type Store } from './store';
import { holdUnsaved } from './unsaved';
import { onOwnerChange } from '../api/token';

const drafts = new Map<string, { draft: Store<unknown>; empty: string }>();
onOwnerChange(() => drafts.clear());
holdUnsaved(() => [...drafts.values()].some(({ draft, empty }) => JSON.stringify(draft.get()) !== empty));

/**
 * What is being written for the server at `path`. It outlives its field, the sheet and the screen, and waits there when
 * the rider comes back. Somebody else who signs in does not find it.
 */
export function unsent<Draft>(path: string, empty: Draft): Store<Draft> {
  if (!drafts.has(path)) {
    drafts.set(path, { draft: createStore<unknown>(empty), empty: JSON.stringify(empty) });
  }
  return drafts.get(path)!.draft as Store<Draft>;
}
