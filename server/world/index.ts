/*
 * Puts the local server's whole state into one object by calling a seeding function for each
 * subject. The seeds refer to one another by plain ids: friendships and vehicles name accounts,
 * and complaints name posts and tracks, so an id changed in one seed must be followed in the
 * others. `newGarage` calls `seedAccounts` itself and does not depend on the order of keys here.
 * Helpers such as `friendsOf` and `isBlocked` ask only for an object with the key they read, so
 * the names `friendships` and `blocks` are part of their contract.
 */
import { type VersionGateReply } from '@/shell/versionGate/versions';

import { seedAccounts } from './accounts';
import { newAuth } from './auth';
import { newAwards } from './badges';
import { newChats } from './chats';
import { newClubLife } from './clubLife';
import { seedClubs } from './clubs';
import { newConsents } from './consents';
import { newCourse } from './course';
import { seedDevices } from './devices';
import { seedDocuments } from './documents';
import { newEvents } from './events';
import { newFeed } from './feed';
import { newFilms } from './films';
import { newBlocks, newDismissals, seedFriendships } from './friends';
import { newGarage } from './garage';
import { newLive } from './live';
import { newModeration } from './moderation';
import { newPassports } from './passports';
import { newPosts, newStories } from './posts';
import { newProfile } from './profile';
import { newProviders } from './providers';
import { newReports } from './reports';
import { newCoachTalks, newRides } from './rides';
import { seedEarlierRides } from './rides/season';
import { newSosCalls } from './sos';
import { newTiming } from './timing';
import { newConformance } from './timing/conformance';
import { newTourDesk } from './tourDesk';
import { newTrails } from './trails';
import { newUploads } from './uploads';

export { signIn } from './auth';

/** Everything the local server knows, in memory, each subject under its key: what is written shows in the next read. */
export const newWorld = () => ({
  /** Answer of GET /app-config. */
  config: { chatDm: true, marketingPromptEnabled: false, unifiedMap: false, rideInMap: false } as Record<
    string,
    unknown
  >,
  /** Answer of GET /version-gate. */
  versionGate: { minVersion: '2.7.0' } as VersionGateReply,
  accounts: seedAccounts(),
  auth: newAuth(),
  awards: newAwards(),
  blocks: newBlocks(),
  dismissedRiders: newDismissals(),
  chats: newChats(),
  clubLife: newClubLife(),
  clubs: seedClubs(),
  coachTalks: newCoachTalks(),
  conformance: newConformance(),
  consents: newConsents(),
  devices: seedDevices(),
  documents: seedDocuments(),
  course: newCourse(),
  earlierRides: seedEarlierRides(),
  events: newEvents(),
  feed: newFeed(),
  films: newFilms(),
  friendships: seedFriendships(),
  garage: newGarage(),
  live: newLive(),
  passports: newPassports(),
  moderation: newModeration(),
  posts: newPosts(),
  profile: newProfile(),
  providers: newProviders(),
  reports: newReports(),
  rides: newRides(),
  sos: newSosCalls(),
  stories: newStories(),
  timing: newTiming(),
  tourDesk: newTourDesk(),
  trails: newTrails(),
  uploads: newUploads(),
});
/**
 * Inferred from `newWorld`, so a new key needs no second declaration. A seed that starts empty
 * must state its type, as `newBlocks` does, or its rows would have none.
 */
export type World = ReturnType<typeof newWorld>;
