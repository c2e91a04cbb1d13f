import { own } from '@/core/ownKey';
import { readJson, writeJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { type EventRecord } from '@/events/records/event';
import { documents } from '@/platform/storage/files';

import {
  type Checkpoint,
  type HeldLines,
  type MarshalAssignment,
  type MarshalParticipant,
  type Post,
} from '../records';

// What a scanner goes by where there is no network, as last heard from the server.

const pathOf = (what: 'regs' | 'places' | 'posts' | 'lines', eventId: string) =>
  `marshal/${what}-${eventId.replace(/[^\w-]/g, '')}.json`;
const inOrder = serial();
const save = (work: () => Promise<void>) =>
  inOrder(work).catch((error) => swallow(error, 'marshal saved lists'));

/** The riders of an event, in whom start numbers are looked up. */
export type MarshalRegsCache = { at: number; list: MarshalParticipant[] };

export const saveRegs = (eventId: string, list: MarshalParticipant[]): Promise<void> =>
  save(() => writeJson(documents, pathOf('regs', eventId), { at: Date.now(), list }));

export const loadRegs = (eventId: string): Promise<MarshalRegsCache | null> =>
  readJson<MarshalRegsCache>(documents, pathOf('regs', eventId)).catch(() => null);

/** What the list of a marshal's posts shows. */
export type SavedPlaces = {
  event?: EventRecord & { event?: EventRecord };
  checkpoints?: MarshalAssignment[];
};

export const savePlaces = (eventId: string, heard: SavedPlaces): Promise<void> =>
  save(async () =>
    writeJson(documents, pathOf('places', eventId), { ...(await loadPlaces(eventId)), ...heard }),
  );

export const loadPlaces = (eventId: string): Promise<SavedPlaces | null> =>
  readJson<SavedPlaces>(documents, pathOf('places', eventId)).catch(() => null);

/** A file of what was heard piece by piece: of each post, of each day. */
function table<T>(what: 'posts' | 'lines') {
  const load = (eventId: string) =>
    readJson<Record<string, T>>(documents, pathOf(what, eventId)).catch(() => null);
  return {
    get: async (eventId: string, key: string): Promise<T | null> =>
      own((await load(eventId)) ?? {}, key) ?? null,
    put: (eventId: string, heard: Record<string, T>): Promise<void> =>
      save(async () => writeJson(documents, pathOf(what, eventId), { ...(await load(eventId)), ...heard })),
  };
}

/** What stands at each post of an event: a start takes other marks than a checkpoint. */
const posts = table<Checkpoint>('posts');
const keyOf = ({ mode, checkpointId }: Post) => `${mode} ${checkpointId}`;

export const savePosts = (eventId: string, heard: (Post & { checkpoint: Checkpoint })[]): Promise<void> =>
  posts.put(eventId, Object.fromEntries(heard.map((post) => [keyOf(post), post.checkpoint])));

export const loadPost = (post: Post): Promise<Checkpoint | null> => posts.get(post.eventId, keyOf(post));

/** The start lines of a day, with the starts that this phone knows of. */
const lines = table<HeldLines | null>('lines');

export const saveLines = (eventId: string, day: number, held: HeldLines | null): Promise<void> =>
  lines.put(eventId, { [day]: held });

export const loadSavedLines = (eventId: string, day: number): Promise<HeldLines | null> =>
  lines.get(eventId, String(day));
