// Build settings: everything that differs from one installation of the platform to the next.

// The local server writes its address into the page that it serves, and tests set it before they load the app,
// so that one build works against the local server and against the real one. A phone's build is told: see the README.
const local =
  (globalThis as { ostraLocalServer?: string }).ostraLocalServer ??
  (process.env.EXPO_PUBLIC_LOCAL_SERVER?.replace(/\/+$/, '') || undefined);

/** The web site, which also serves the map's styles and tiles. No trailing slash. */
export const WEB_ORIGIN = local ?? 'https://ostra.example';

/** The JSON API. No trailing slash. */
export const API_URL = local ? `${local}/api` : 'https://ostra.example';

/** The same API on a second host, for when the first one stalls. No trailing slash. */
export const FALLBACK_API_URL = local ? `${local}/fallback` : 'https://api2.ostra.example';

/** Media and map files: the delivery hosts, and the hosts behind them. Each ends in a slash. */
export const CDN = local ? `${local}/cdn/` : 'https://cdn.ostra.example/';
export const DIRECT = local ? `${local}/storage/` : 'https://storage.ostra.example/media/';
export const MAP_CDN = local ? `${local}/mapcdn/maptiles/` : 'https://maps.ostra.example/maptiles/';
export const MAP_DIRECT = `${WEB_ORIGIN}/maptiles/`;
/** The satellite pictures' storage, with the archives under "maptiles/". Ends in a slash. */
export const SATELLITE_STORAGE = local ? `${local}/` : 'https://storage.ostra.example/imagery/';

/** Where crash reports go. Empty: nowhere. */
export const CRASH_REPORTS_DSN = '';

/** The project's id at the push service (a UUID). Empty: phones tell the server that they have no push token. */
export const PUSH_PROJECT_ID = '';

/** Who runs the service, as the legal documents name them. Made up: an operator puts their own details here. */
export const OPERATOR = {
  name: 'ООО «Пример»',
  /** State registration number (ОГРН) and tax number (ИНН). */
  ogrn: '0000000000000',
  inn: '0000000000',
  address: '000000, г. Примерск, ул. Вымышленная, д. 1',
  email: 'privacy@ostra.example',
  site: 'ostra.example',
};

/** Where a rider's links to the social networks lead. */
export const SOCIAL_HOSTS = {
  telegram: 't.me',
  max: 'max.ru',
  whatsapp: 'wa.me',
  vk: 'vk.com',
  ok: 'ok.ru',
  youtube: 'www.youtube.com',
  rutube: 'rutube.ru',
  vkvideo: 'vkvideo.ru',
  dzen: 'dzen.ru',
  tiktok: 'www.tiktok.com',
  instagram: 'www.instagram.com',
};

/** For the way by road to a point: the host in the maps app's own links, and the web map that stands in for it. */
export const ROUTE_HOSTS = { app: 'maps.yandex.ru', web: 'yandex.ru' };

/** Where a rider takes out an accident insurance, and a racing licence. */
export const INSURANCE_URL = 'https://insurer.example/motorsport';
export const LICENCE_URL = 'https://federation.example/licences';

/** The store's page of our data field for Garmin watches. */
export const WATCH_FIELD_STORE_URL = 'https://watch-store.example/apps/ov-live';

/** Finds the place of an event that has only a town, for its weather. No trailing slash. */
export const GEOCODER_URL = local ? `${local}/api/geocoder` : 'https://nominatim.openstreetmap.org';

/** The club's venue whose rental accounting the member's account shows. */
export const RENTAL_VENUE_NAME = 'Эндуро-парк «Таганай»';

/** The catalogue of the supplier of the communities' merchandise. */
export const MERCH_SUPPLIER_URL = 'https://merch.example/';

/** The web map that shows an organiser where a call for help came from. */
export const MAP_SEARCH_URL = 'https://www.google.com/maps/search/';
/** Stands before each number of the phone book when it is hashed. The server hashes its riders' numbers with the same. */
export const CONTACT_HASH_PREFIX = 'ostra_contacts_v1_';
