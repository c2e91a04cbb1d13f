import { onOwnerChange } from '../api/token';
import { keptTexts } from './kept';
import { createStore, type Store } from './store';
import { holdUnsaved } from './unsaved';

const kept = keptTexts<unknown>('drafts');
const drafts = new Map<string, { draft: Store<unknown>; empty: string }>();
onOwnerChange(() => drafts.clear());
holdUnsaved(() => [...drafts.values()].some(({ draft, empty }) => JSON.stringify(draft.get()) !== empty));

/**
 * What is being written for the server at `path`. It outlives its field, the screen and the app, and waits there when
 * the rider comes back. Somebody else who signs in does not find it.
 */
export function unsent<Draft>(path: string, empty: Draft): Store<Draft> {
  const known = drafts.get(path);
  if (known) return known.draft as Store<Draft>;

  const draft = createStore<unknown>(empty);
  const nothing = JSON.stringify(empty);
  const isEmpty = () => JSON.stringify(draft.get()) === nothing;
  drafts.set(path, { draft, empty: nothing });

  const file = kept(path);
  const save = () => file.write(isEmpty() ? null : draft.get());
  void file.read().then((waiting) => {
    if (waiting !== null && isEmpty()) draft.set(waiting);
    draft.subscribe(save);
    save();
  });
  return draft as Store<Draft>;
}
