/*
 * Checks how a draft is built from a post, sent, and laid back over it. The tests start from a
 * post in club B and change parts of its draft; those about saving pass `savedChanges` into
 * `withChanges`, as the post's page does.
 */
import { type Post } from '../records';
import { draftFault, draftOf, editBody, type PostDraft, savedChanges, withChanges } from './edit';

const TEAMS = [
  { id: 'A', name: 'Таганай' },
  { id: 'B', name: 'Лешие' },
];
/**
 * `clubTeamIds` is left out, so `draftOf` falls back to `clubTeamId` and ticks B alone.
 */
const POST: Post = {
  id: '1',
  userId: '1',
  visibility: 'CLUB',
  clubTeamId: 'B',
  clubName: 'Лешие',
  externalUrl: 'https://vk.com/v',
};
const draft = (part: Partial<PostDraft>) => ({ ...draftOf(POST), ...part });

test('clubs are sent as they were ticked, and shown as they are listed', () => {
  // Ticked as B, A but listed as A, B, so the two orders can be told apart.
  const both = draft({ teamIds: ['B', 'A'], caption: '  ', link: '' });
  expect(editBody(both)).toEqual({
    caption: '',
    visibility: 'CLUB',
    clubTeamId: 'B',
    clubTeamIds: ['B', 'A'],
    externalUrl: '',
  });
  expect(withChanges(POST, savedChanges(both, TEAMS))).toMatchObject({
    caption: null,
    externalUrl: null,
    externalKind: null,
    clubTeamId: 'A',
    clubTeamIds: ['A', 'B'],
    clubName: 'Таганай, Лешие',
  });
});

test('a post for friends has no club', () => {
  const friends = draft({ audience: 'FRIENDS' });
  expect(editBody(friends)).not.toHaveProperty('clubTeamIds');
  expect(withChanges(POST, savedChanges(friends, TEAMS))).toMatchObject({
    clubTeamId: null,
    clubName: null,
    externalKind: 'VK',
  });
});

test('saved while the list of clubs has failed, a post stays in its club', () => {
  // With no teams, `savedChanges` yields an empty `clubTeamIds`, and `withChanges` then leaves the
  // club fields alone.
  const saved = withChanges(POST, savedChanges(draft({ caption: 'Новое' }), []));
  expect([saved.caption, saved.clubName, draftOf(saved).teamIds]).toEqual(['Новое', 'Лешие', ['B']]);
});

test('neither another service nor a club post without a club is sent', () => {
  // The empty part is the control: the unchanged draft has no fault.
  const faults = [{}, { link: 'https://example.com' }, { teamIds: [] }].map((part) =>
    draftFault(draft(part)),
  );
  expect(faults).toEqual([null, expect.stringMatching(/^Ссылка на видео/), expect.stringMatching(/^Клуб/)]);
});
