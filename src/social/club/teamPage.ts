import { api, type ApiError } from '@/core/api/client';
import { mayHaveArrived, noConnection } from '@/core/api/error';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { newestWins } from '@/core/load/newestWins';
import { createStore } from '@/core/state/store';
import { type Post } from '@/feed/records';

import { FINANCE_SUMMARY } from '../account/balance';
import { type MemberFinance } from '../account/records';
import { type ClubBarrier, type TeamRecord, type TeamStandings } from '../records';
import { FRESH_MS, teamPath } from '../team';
import { type ClubChatPreview, type ClubRide, type TeamPost } from './records';

export type PageState = {
  /** "gone": the community has been disbanded, or never was. */
  team: TeamRecord | 'gone' | null;
  /** Why the last load has brought no record. */
  failure: ApiError | null;
  preview: ClubChatPreview | null;
  standings: TeamStandings;
  rides: ClubRide[];
  fin: MemberFinance | null;
  barriers: ClubBarrier[];
  newOrders: number;
  /** Null until they have come. */
  publications: Post[] | null;
  feed: TeamPost[];
};

type Field = keyof PageState;
type Section = Exclude<Field, 'team' | 'failure' | 'preview'>;
type Reply = Record<string, any> | null;
type Sources = { [Key in Section]: [path: string, read: (reply: Reply) => PageState[Key]] };

/** Where each section comes from. Given no reply, `read` makes the section empty. */
const sourcesOf = (id: string): Sources => ({
  standings: [teamPath(id, '/standings'), (reply) => reply ?? {}],
  rides: [teamPath(id, '/rides'), (reply) => listOf(reply?.rides)],
  fin: [FINANCE_SUMMARY, (reply) => reply],
  barriers: [teamPath(id, '/barriers'), (reply) => listOf(reply?.barriers)],
  newOrders: [teamPath(id, '/merch'), (reply) => Number(reply?.pendingOrders) || 0],
  publications: [teamPath(id, '/club-posts'), (reply) => listOf(reply?.posts)],
  feed: [teamPath(id, '/feed'), (reply) => listOf(reply?.posts)],
});

const FOR_ALL = ['standings', 'rides'] as const;
const FOR_MEMBERS = ['fin', 'barriers', 'newOrders', 'publications', 'feed'] as const;

/** Everything that one community's page shows, and how it is loaded. A section that fails is empty. */
export function createTeamPage(id: string) {
  const sources = sourcesOf(id);
  const state = createStore<PageState>({
    team: null,
    failure: null,
    preview: null,
    standings: {},
    rides: [],
    fin: null,
    barriers: [],
    newOrders: 0,
    publications: null,
    feed: [],
  });
  const answers = new Map<Field, ReturnType<typeof newestWins>>();

  /** Gives the way to show what is asked for now. That tells whether it was still news. */
  function asking<Key extends Field>(key: Key) {
    if (!answers.has(key)) answers.set(key, newestWins());
    const counts = answers.get(key)!.ticket();
    return (value: PageState[Key]): boolean => {
      if (!counts()) return false;
      state.set((now) => ({ ...now, [key]: value }));
      return true;
    };
  }

  function loadSection<Key extends Section>(key: Key, maxAgeMs: number) {
    const [path, read] = sources[key];
    const show = asking(key);
    api
      .swr<Reply>(path, maxAgeMs, (reply) => reply && show(read(reply)))
      // Without an answer what is shown stays: a comment may be half written under it.
      .catch((error) => show((mayHaveArrived(error) && state.get()[key]) || read(null)));
  }

  function loadSections(isMember: boolean, maxAgeMs: number) {
    if (isMember) api.post(teamPath(id, '/seen')).catch(() => {}); // the next visit will say it again
    for (const key of FOR_ALL) loadSection(key, maxAgeMs);
    for (const key of FOR_MEMBERS) {
      if (isMember) loadSection(key, maxAgeMs);
      else asking(key)(sources[key][1](null));
    }
  }

  /** Rejects without the record. */
  async function read(force: boolean): Promise<void> {
    const maxAgeMs = force ? 0 : FRESH_MS;
    const showPreview = asking('preview');
    readFresh<ClubChatPreview>(teamPath(id, '/chat-preview'))
      .then(showPreview)
      .catch((error) => showPreview((mayHaveArrived(error) && state.get().preview) || { disabled: true }));

    const showTeam = asking('team');
    const showFailure = asking('failure');
    showFailure(null);
    let wasMember: boolean | undefined;
    const onAnswer = (team: TeamRecord | null) => {
      if (!team || !showTeam(team)) return;
      // The cached answer and the fresh one ask for the sections once between them.
      const isMember = Boolean(team.myRole);
      if (isMember !== wasMember) loadSections(isMember, maxAgeMs);
      wasMember = isMember;
    };
    try {
      if (!(await api.swr(teamPath(id), maxAgeMs, onAnswer))) throw noConnection();
    } catch (error) {
      if ((error as ApiError).status === 404) showTeam('gone');
      else showFailure(error as ApiError); // the page keeps what it has
      throw error;
    }
  }

  /** After an action on one of its rows. A failure leaves the list as it was. */
  async function reloadList<Key extends 'rides' | 'feed'>(key: Key): Promise<void> {
    const [path, read] = sources[key];
    const show = asking(key);
    const reply = await api.get<Reply>(path).catch(() => null);
    if (reply) show(read(reply));
  }

  function changePost(postId: TeamPost['id'], change: (post: TeamPost) => TeamPost) {
    state.set((now) => ({
      ...now,
      feed: now.feed.map((post) => (post.id === postId ? change(post) : post)),
    }));
  }

  const load = (force: boolean) => read(force).catch(() => {});
  return { id, state, read, load, reloadList, changePost };
}

export type TeamPage = ReturnType<typeof createTeamPage>;
