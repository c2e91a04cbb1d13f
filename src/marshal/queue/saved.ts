import { own } from '@/core/ownKey';
import { readJson, writeJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { documents } from '@/platform/storage/files';

import { type Checkpoint, type MarshalParticipant, type Post } from '../records';

// What a scanner goes by where there is no network, as last heard from the server.

const pathOf = (what: 'regs' | 'posts', eventId: string) =>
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

/** What stands at each post of an event: a start takes other marks than a checkpoint. */
type SavedPosts = Record<string, Checkpoint>;
const keyOf = ({ mode, checkpointId }: Post) => `${mode} ${checkpointId}`;

const loadPosts = (eventId: string): Promise<SavedPosts | null> =>
  readJson<SavedPosts>(documents, pathOf('posts', eventId)).catch(() => null);

export const savePosts = (eventId: string, posts: (Post & { checkpoint: Checkpoint })[]): Promise<void> =>
  save(async () => {
    const heard = Object.fromEntries(posts.map((post) => [keyOf(post), post.checkpoint]));
    await writeJson(documents, pathOf('posts', eventId), { ...(await loadPosts(eventId)), ...heard });
  });

export const loadPost = async (post: Post): Promise<Checkpoint | null> =>
  own((await loadPosts(post.eventId)) ?? {}, keyOf(post)) ?? null;
