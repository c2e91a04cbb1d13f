/*
 * Builds the catalogue of spots and tracks. `LINES` says what is told about a trail, the valley
 * gives its shape by name, and `track` joins the two. Riders, authors, reviews and dates are
 * computed from the position in the table, so the variety is the same after a restart. The ids
 * come from that position as well, and `TRACK` relies on them: the order of the table is part of
 * the data.
 */
import { type LatLng } from '@/geo/distance';

import { riders } from './accounts';
import { photo, type PhotoName } from './media';
import { at } from './time';
import { placeAt, trail } from './valley';

export type SpotRow = {
  id: string;
  name: string;
  country: string;
  region: string;
  /**
   * May be empty, as may the description of a track.
   */
  description: string;
  center: LatLng;
};

export type TrackReviewRow = {
  userId: number;
  rating: number;
  /** 0 when the reviewer has named none. */
  difficulty: number;
  text: string;
  createdAt: string;
};

export type TrackRow = {
  id: string;
  authorId: number;
  /**
   * The type allows none, though the tracks seeded here all have a spot.
   */
  spotId: string | null;
  title: string;
  /**
   * From 1 to 4 in the table; a reviewer's own opinion is held to 4 as well.
   */
  difficulty: number;
  surface: string;
  vehicleType: 'moto' | 'quad';
  region: string;
  description: string;
  distanceM: number;
  durationS: number;
  photoUrls: string[];
  /** The pieces between the author's pauses. */
  route: LatLng[][];
  /** Accounts. */
  riddenBy: number[];
  favouredBy: number[];
  /** Oldest first. */
  reviews: TrackReviewRow[];
};

/**
 * `empty` has no track in the table, and `abroad` gets the one that is made apart.
 */
export const SPOT = { ford: '901', ridge: '902', lake: '903', empty: '904', abroad: '905' };

/** The tracks that other seeds and the walks name. Rider 1 has published `own`, and favours `favourite`. */
export const TRACK = { reviewed: '601', favourite: '602', own: '603', paused: '604', quad: '605' };

const HOME = 'Челябинская область';

/**
 * A function, so that `LINES`, declared further down, is read only when `newTrails` asks for the
 * spots.
 */
const spots = (): SpotRow[] => {
  // A spot is named after a village, and centred on the first of its trails.
  const centreOf = (id: string, name: string): LatLng => {
    // First in the order of the table: moving a line can move the centre of its spot on the map.
    const first = LINES.find(([, spotId]) => spotId === id);
    // With no trail to go by, the village itself is the centre.
    if (!first) return placeAt(name);
    const { lat, lng } = trail(first[0]).points[0]!;
    return { lat, lng };
  };
  const inValley = (id: string, name: string, description: string) => ({
    id,
    name,
    description,
    country: 'RU',
    region: HOME,
    center: centreOf(id, name),
  });
  return [
    inValley(
      SPOT.ford,
      'Каменный Брод',
      'Просеки, глина и броды в получасе от Таймаса. Сюда возят новичков: отовсюду недалеко до дороги.',
    ),
    inValley(
      SPOT.ridge,
      'Хребтовое',
      'Главный хребет долины: курумы, корни и затяжные подъёмы. Связь есть только на вершинах, в одиночку лучше не ехать.',
    ),
    inValley(SPOT.lake, 'Озёрный Лог', 'Сосновые боры и песок вокруг озёр. Сохнет первым после дождей.'),
    // South of its village: spread this far, the spots make a map open on the whole valley, not on the gap between them.
    { ...inValley(SPOT.empty, 'Устиново', ''), center: { lat: 54.84, lng: 59.97 } },
    {
      id: SPOT.abroad,
      name: 'Жаман-Тау',
      country: 'KZ',
      region: 'Костанайская область',
      center: { lat: 52.41, lng: 62.36 },
      description: 'Степные сопки: простор, ветер и ни капли воды.',
    },
  ];
};

/**
 * The name is also the key by which the valley finds the shape. Photos come last and may be none.
 */
type Line = [name: string, spotId: string, level: number, surface: string, about: string, ...PhotoName[]];

const { ford, ridge, lake } = SPOT;
/**
 * The ids count from 601 down this table: the third line is 603, which `TRACK` calls `own`, and
 * the fourth is 604, `paused`. A line put in above them would hand those roles to other trails.
 */
const LINES: Line[] = [
  [
    'Каменная река',
    ridge,
    3,
    'rock',
    'Спуск с вершины вдоль курума. Середина — живые камни, держитесь левого края. Внизу брод по ступицу, весной по бак.',
    'stones',
    'ford',
    'peaks',
    'climb',
  ],
  ['Просека Лысого', ford, 1, 'gravel', 'Широкая просека для разминки. Одна лужа, объезд справа.', 'trail'],
  ['Глиняная горка', ford, 2, 'mud', 'Посуху едется на второй, после дождя — только с разгона.', 'climb'],
  [
    'Хребтовая тропа',
    ridge,
    3,
    'mixed',
    'По самому гребню. На седловине пешая тропа: глушите мотор.',
    'peaks',
  ],
  ['Старая узкоколейка', ridge, 1, 'gravel', 'Насыпь без рельсов, квадроцикл проходит везде.', 'wood'],
  ['Чёртов трамплин', ridge, 4, 'rock', 'Три ступени по грудь. Без стропы и напарника делать нечего.'],
  ['Тихая сапа', ford, 1, 'forest', 'Мягкая лесная дорожка без сюрпризов.', 'meadow'],
  ['Разведка', lake, 2, 'sand', 'От вершины к озёрам, в конце глубокий песок.', 'sunset'],
  ['Тропа семи братьев', lake, 3, 'rock', 'Мимо семи останцев. Лучший вид — с четвёртого.'],
  ['Юрмашская кругосветка', lake, 2, 'mixed', 'Всего понемногу: хороша для первого дня.'],
  ['Беличий ход', lake, 2, 'forest', ''],
  ['Длинный корень', ridge, 3, 'forest', 'Корни поперёк склона, мокрые — как лёд.'],
  ['Сто поворотов', ridge, 2, 'forest', 'Узкий слалом между елями. Берегите рычаги.'],
  ['Тёщин язык', ridge, 4, 'mud', ''],
  ['Старый конный путь', ridge, 1, 'gravel', 'Пологий и широкий, годится для поездки с детьми.'],
  ['Брусничная', ridge, 2, 'forest', ''],
];
/**
 * Compared with the whole name, so a trail renamed in the table has to be renamed here.
 */
const QUAD_TRAILS = ['Старая узкоколейка', 'Старый конный путь'];

/**
 * The empty one makes a review that has a rating and no words.
 */
const REMARKS = [
  'Проехали вчетвером, сухо. Два свежих завала, оба объезжаются.',
  'После дождя на уровень сложнее. Давление лучше сбросить заранее.',
  '',
  'Виды стоят каждого падения. Вернусь осенью.',
];

/**
 * The speed falls by 5 km/h a level: 9 km/h at level 3, so 18 km take 7200 seconds, and 4 km/h at
 * level 4. A level of 5 would make the time negative. The paused track loses points 28 and 29,
 * which leaves a gap between its two pieces. At most 4 - i % 5 riders write a review, so every
 * fifth track has none. Reviews are 14 days apart and grow later with `k`, which keeps the oldest
 * first.
 */
function track([name, spotId, difficulty, surface, description, ...photos]: Line, i: number): TrackRow {
  const id = String(601 + i);
  const { points, distanceKm } = trail(name);
  const line = points.map(({ lat, lng }) => ({ lat, lng }));
  const riddenBy = riders(8 + i, 8 + i + ((20 + i * 7) % 13));
  return {
    id,
    spotId,
    title: name,
    difficulty,
    surface,
    description,
    region: HOME,
    riddenBy,
    authorId: id === TRACK.own ? 1 : 6 + (i % 9),
    vehicleType: QUAD_TRAILS.includes(name) ? 'quad' : 'moto',
    distanceM: distanceKm * 1000,
    durationS: Math.round((distanceKm / (24 - 5 * difficulty)) * 3600),
    photoUrls: photos.map((one) => photo(one).url),
    route: id === TRACK.paused ? [line.slice(0, 28), line.slice(30)] : [line],
    favouredBy: id === TRACK.favourite ? [1] : [],
    reviews: riddenBy.slice(0, 4 - (i % 5)).map((userId, k) => ({
      userId,
      rating: 5 - ((i + k) % 3),
      difficulty: k === 1 ? Math.min(4, difficulty + 1) : difficulty,
      text: REMARKS[(i + k) % REMARKS.length]!,
      createdAt: at(-60 + k * 14 + i),
    })),
  };
}

/** The valley's map ends at its rim: the track abroad borrows a trail's shape. */
function abroad(center: LatLng): TrackRow {
  // The name picks the shape and is replaced below. The index after the last line gives the next
  // free id, 617 with 16 lines.
  const row = track(
    ['Перекат', SPOT.abroad, 2, 'sand', 'По гребням сопок. Воду везите с собой.'],
    LINES.length,
  );
  const line = row.route.flat();
  // Shifts the line so that its first point lies on the centre; the others keep their distance
  // from it in degrees. Length and duration stay as they were worked out for the borrowed trail.
  const moved = line.map(({ lat, lng }) => ({
    lat: lat - line[0]!.lat + center.lat,
    lng: lng - line[0]!.lng + center.lng,
  }));
  return { ...row, title: 'Сопки Жаман-Тау', region: 'Костанайская область', route: [moved] };
}

export function newTrails() {
  const all = spots();
  // Takes the last spot for the centre abroad, so that one has to stay at the end of `spots`.
  return { spots: all, tracks: [...LINES.map(track), abroad(all.at(-1)!.center)] };
}
