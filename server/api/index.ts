import { rideBinding } from './activity/binding';
import { coach } from './activity/coach';
import { films } from './activity/film';
import { trackImport } from './activity/import';
import { outings } from './activity/outings';
import { season } from './activity/season';
import { shareCard } from './activity/shareCard';
import { type Family } from './ask';
import { chatCards } from './chat/cards';
import { chats } from './chat/chats';
import { chatGuests } from './chat/guests';
import { chatInfo } from './chat/info';
import { chatMedia } from './chat/media';
import { messages } from './chat/messages';
import { chatSeats } from './chat/seats';
import { calendar } from './events/calendar';
import { events } from './events/events';
import { invitations } from './events/invitations';
import { joining } from './events/joining';
import { organizing } from './events/organizing';
import { weather } from './events/weather';
import { comments } from './feed/comments';
import { feed } from './feed/feed';
import { montages } from './feed/montages';
import { news } from './feed/news';
import { newsDrafts } from './feed/newsDrafts';
import { posts } from './feed/posts';
import { maintenancePlan } from './garage/plan';
import { requests } from './garage/requests';
import { sale } from './garage/sale';
import { serviceBook } from './garage/serviceBook';
import { vehicles } from './garage/vehicles';
import { areaLayer } from './maps/areaLayer';
import { packs } from './maps/packs';
import { mapCatalogue } from './mapTab/catalogue';
import { marks } from './marshal/marks';
import { scanner } from './marshal/scanner';
import { secondFactor } from './moderation/access';
import { queues } from './moderation/queues';
import { reports } from './moderation/reports';
import { admission } from './organizer/admission';
import { announcement } from './organizer/announcement';
import { bookings } from './organizer/bookings';
import { conformance } from './organizer/conformance';
import { course } from './organizer/course';
import { eventLife } from './organizer/life';
import { monitors } from './organizer/monitors';
import { protocol } from './organizer/protocol';
import { qualificationCourse } from './organizer/qualification';
import { rooming } from './organizer/rooming';
import { staff } from './organizer/staff';
import { startLists } from './organizer/startLists';
import { waitlist } from './organizer/waitlist';
import { badges } from './passport/badges';
import { passport } from './passport/passport';
import { rating } from './passport/rating';
import { people } from './people/people';
import { account } from './profile/account';
import { consents } from './profile/consents';
import { devices } from './profile/devices';
import { documents } from './profile/documents';
import { profile } from './profile/profile';
import { roles } from './profile/roles';
import { publishing } from './publish/publishing';
import { stories } from './publish/stories';
import { announcedRaces } from './race/announcements';
import { resultCorrections } from './race/corrections';
import { raceEntries } from './race/entries';
import { raceResults } from './race/results';
import { live } from './recording/live';
import { rides } from './recording/rides';
import { company } from './ride/company';
import { routesToFollow } from './ride/routes';
import { sos } from './ride/sos';
import { serviceAccess } from './service/access';
import { providers } from './service/providers';
import { requestMoves } from './service/requests';
import { app } from './shell/app';
import { auth } from './shell/auth';
import { catalogue } from './shop/catalogue';
import { clubPage } from './social/clubPage';
import { clubs } from './social/clubs';
import { clubSeason } from './social/clubSeason';
import { findRiders } from './social/findRiders';
import { friendship } from './social/friendship';
import { membership } from './social/membership';
import { merch } from './social/merch';
import { rental } from './social/rental';
import { trackPublishing } from './trails/publishing';
import { spots } from './trails/spots';
import { communityTracks } from './trails/tracks';

/** One file a family of endpoints, in the folder of the screens that ask for them. */
export const FAMILIES: Family[] = [
  // shell
  app,
  auth,
  // recording
  live,
  rides,
  // maps
  areaLayer,
  packs,
  // mapTab
  mapCatalogue,
  // trails
  communityTracks,
  trackPublishing,
  spots,
  // ride
  company,
  routesToFollow,
  sos,
  // activity
  coach,
  shareCard,
  outings,
  rideBinding,
  trackImport,
  films,
  season,
  // social
  findRiders,
  friendship,
  // passport
  badges,
  passport,
  rating,
  // events
  events,
  calendar,
  weather,
  organizing,
  admission,
  joining,
  invitations,
  // organizer
  course,
  qualificationCourse,
  conformance,
  monitors,
  // organizer
  announcement,
  bookings,
  eventLife,
  rooming,
  staff,
  waitlist,
  // race, marshal
  raceEntries,
  announcedRaces,
  raceResults,
  startLists,
  protocol,
  resultCorrections,
  marks,
  scanner,
  // chat
  chats,
  chatSeats,
  chatInfo,
  chatGuests,
  chatCards,
  chatMedia,
  messages,
  // feed
  feed,
  posts,
  comments,
  news,
  // social
  clubs,
  membership,
  clubPage,
  clubSeason,
  merch,
  rental,
  newsDrafts,
  montages,
  // garage
  vehicles,
  serviceBook,
  maintenancePlan,
  requests,
  sale,
  // service
  providers,
  // moderation
  reports,
  queues,
  secondFactor,
  // people
  people,
  // profile
  account,
  profile,
  roles,
  // profile
  consents,
  devices,
  documents,
  // service, shop
  catalogue,
  requestMoves,
  serviceAccess,
  // publish
  publishing,
  stories,
];
