import { onOwnerChange } from '@/core/api/token';
import { keptTexts } from '@/core/state/kept';

// What a composer holds, and what is on its way from one that was left, outlives the app: Android ends it when it wants
// the room. The next composer takes it up.

export type Kind = 'post' | 'story';

export type Unpublished<Draft> = {
  draft: Draft;
  /** When it was first sent, in ms since the epoch. */
  triedAt?: number;
  /** The ids of what was public before that. One that is not among them may be this one, arrived. */
  before?: string[];
  /** What each try held, as it would be read from what is public. */
  tries?: string[];
};

const kept = keptTexts<Unpublished<any>[]>('publications');

function newShelf(kind: Kind) {
  const file = kept(kind);
  const shelf = {
    all: [] as Unpublished<any>[],
    /** What a composer holds, or has sent on its way. */
    held: new Set<Unpublished<any> | null>(),
    found: file.read().then((before) => void (shelf.all = [...(before ?? []), ...shelf.all])),
    save: () => void shelf.found.then(() => file.write(shelf.all.length ? shelf.all : null)),
  };
  return shelf;
}

const shelves = new Map<Kind, ReturnType<typeof newShelf>>();
onOwnerChange(() => shelves.clear());

/** A composer's place among them. */
export function newPlace<Draft>(kind: Kind) {
  const shelf = shelves.get(kind) ?? newShelf(kind);
  shelves.set(kind, shelf);
  let own: Unpublished<Draft> | null = null;
  let isOver = false;
  /** From an earlier composer, whose tries this one does not know. */
  let isTakenUp = false;

  function put(next: typeof own) {
    if (!own && !next) return;
    shelf.all = [...shelf.all.filter((one) => one !== own), ...(next ? [next] : [])];
    shelf.held.delete(own);
    shelf.held.add((own = next));
    isTakenUp &&= next !== null;
    shelf.save();
  }

  return {
    /** What nobody holds, if any of it belongs into this composer: the newest first. */
    async find(fits: (draft: Draft) => boolean): Promise<Unpublished<Draft> | undefined> {
      await shelf.found;
      return shelf.all.findLast((one) => !shelf.held.has(one) && fits(one.draft));
    },
    /** False when another composer was faster. */
    take(found: Unpublished<Draft>): boolean {
      if (shelf.held.has(found)) return false;
      shelf.held.add((own = found));
      isTakenUp = true;
      return true;
    },
    hold(draft: Draft | null): void {
      if (!isOver) put(draft && { ...own, draft });
    },
    noteTry(): void {
      if (own) put({ triedAt: Date.now(), ...own });
    },
    noteBefore(ids: string[]): void {
      // Nothing has come of the tries that have failed before this one: what is new from here on is none of theirs.
      for (const one of shelf.all) {
        if (!shelf.held.has(one) && ids.every((id) => one.before?.includes(id))) delete one.before;
      }
      if (own && !own.before) put({ ...own, before: ids });
    },
    noteSent(held: string): void {
      if (own && !own.tries?.includes(held)) put({ ...own, tries: [...(own.tries ?? []), held] });
    },
    /** The tries of an earlier composer, if there were any, and what was public before them. */
    earlier: () => (isTakenUp && own?.before ? { known: own.before, tries: own.tries } : {}),
    /** Whether it goes on waiting when it is left: it waited before this composer was opened. */
    hasWaited: (): boolean => isTakenUp,
    /** Publishing writes into the draft itself. */
    save: shelf.save,
    /** The composer has gone, and its draft waits for the next one. False when there is none. */
    leave(): boolean {
      shelf.held.delete(own);
      return own !== null;
    },
    /** It is published, or given up. The composer may still be sliding away. */
    end(): void {
      put(null);
      isOver = true;
    },
    /** Whether its rider is still signed in. Who has lost his sign-in has given up nothing. */
    isOwn: (): boolean => shelves.get(kind) === shelf,
  };
}
