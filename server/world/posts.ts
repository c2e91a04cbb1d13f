/*
 * Builds the posts and stories that a new world starts with. Short seed tuples are widened into
 * full rows by `newPosts` and `newStories`: an id comes from the position in the list, a time is
 * reckoned back from now, and likes are made up from ranges of riders. Slides are written once
 * without ids and copied into the rows. Both builders read the clock on each call, so two worlds
 * made at different moments differ in their times.
 */
import { type Post, type PostMedia, type Story, type Visibility } from '@/feed/records';

import { riders } from './accounts';
import { EVENT } from './events';
import { CLIP, photo, type PhotoName } from './media';
import { minutesAgo } from './time';

export type PostRow = Pick<Post, 'id' | 'caption' | 'placeName' | 'ad' | 'newsId' | 'externalUrl'> & {
  ownerId: number;
  createdAt: string;
  media: PostMedia[];
  visibility: Visibility;
  /**
   * In the seed only the posts with the visibility "CLUB" name any teams.
   */
  clubTeamIds: string[];
  eventId?: string;
  /** By an administrator: only its author still sees it. */
  isHidden?: boolean;
  likedBy: number[];
  /** An account for each opening. */
  viewedBy: number[];
  /** The files that it was published from. The seed's posts have none. */
  uploads: number[];
};

export type StoryRow = Pick<Story, 'id' | 'mediaType' | 'mediaUrl' | 'thumbUrl' | 'caption'> & {
  ownerId: number;
  createdAt: string;
  seenBy: number[];
  likedBy: number[];
};

/** The account of the platform itself, which is nobody of the cast. */
export const OFFICIAL = 0;

/** The posts that other seeds and the walks name. */
export const POST = { photo: '1', video: '2', mixed: '3', own: '4', news: '5', ad: '6', club: '7' } as const;

/**
 * It has no id, since that depends on the post and on the place within it, which only `newPosts`
 * knows.
 */
type Slide = Omit<PostMedia, 'id'>;
const shot = (name: PhotoName): Slide => ({ kind: 'PHOTO', ...photo(name) });
/**
 * Renamed to what a slide calls them. `url` and `thumbUrl` serve the video stories below as well.
 */
const { url, hlsUrl, posterUrl: thumbUrl, width, height, seconds: durationSec } = CLIP;
/**
 * The same clip as `STREAM`, which differs only by its `hlsUrl`.
 */
const FILE: Slide = { kind: 'VIDEO', url, thumbUrl, width, height, durationSec };
const STREAM: Slide = { ...FILE, hlsUrl };

/**
 * `rest` is spread over the defaults last, so whatever it names wins, such as the visibility.
 */
type Seed = [ownerId: number, media: Slide[], caption: string | null, rest?: Partial<PostRow>];

/** Newest first. */
const SEED: Seed[] = [
  [
    2,
    [shot('trail')],
    'Разметили кольцо к субботе. После дождей второй брод по пояс — берите правее.',
    { placeName: 'Каменный Брод', eventId: EVENT.race.ahead },
  ],
  [
    15,
    [STREAM],
    'Подъём, который я не мог взять два сезона. С четвёртой попытки!',
    { placeName: 'Хребтовое', externalUrl: 'https://vkvideo.ru/video-1_456239017' },
  ],
  [
    9,
    [shot('wood'), FILE, shot('ford'), shot('sunset')],
    'Сто сорок километров за выходные. В первый день шли старой лесовозной дорогой и трижды пилили завалы, во второй поднялись на хребет и спускались по курумнику почти час. Из потерь — рычаг сцепления и один термос. Трек выложу на карту, кому надо — пишите.',
    { placeName: 'Озёрный Лог', externalUrl: 'https://rutube.ru/video/5f1c/' },
  ],
  [1, [shot('meadow')], 'Первый выезд на новой резине. Держит даже по мокрой траве.', { placeName: 'Миасс' }],
  [
    OFFICIAL,
    [shot('peaks')],
    'Кубок Урала по эндуро пройдёт в пять этапов: опубликован календарь сезона.',
    { newsId: '1' },
  ],
  [
    4,
    [shot('stones')],
    'Обслужим вилку и амортизатор за два дня. До конца месяца масло в подарок.',
    {
      ad: {
        campaignId: 'fork-service',
        advertiser: 'ООО «Мотосервис Урал»',
        inn: '7415000000',
        erid: '2VtzqxDemo1',
      },
    },
  ],
  [
    6,
    [shot('ford')],
    'В воскресенье чистим клубную трассу. Сбор в десять у шлагбаума, пилы и перчатки с собой.',
    { visibility: 'CLUB', clubTeamIds: ['11'] },
  ],
  [8, [shot('climb')], 'Год назад я здесь шла пешком.', { visibility: 'FRIENDS' }],
  [
    7,
    [STREAM],
    'Разбор: как проходить бревно на первой передаче.',
    { externalUrl: 'https://youtu.be/enduro-log' },
  ],
  [11, [FILE], null],
  [13, [{ kind: 'PHOTO', url: photo('sunset').url }], 'Закат догнал на перевале.'],
  [
    3,
    [],
    'Ищем двух маршалов на третий КП.\nОбед и рация наши.',
    { visibility: 'CLUB', clubTeamIds: ['11', '12'] },
  ],
];

const PHOTOS: PhotoName[] = ['climb', 'peaks', 'wood', 'ford', 'stones', 'sunset', 'trail'];
const CAPTIONS = [
  'Утро, туман и ни одного следа впереди.',
  'Доехали до вершины всем составом. Редкий случай.',
  'Поменял цепь и звёзды — будто другой мотоцикл.',
  'Брод оказался глубже, чем на карте. Сушимся.',
  'Каменная река: двести метров за сорок минут.',
  'Вечерний круг после работы.',
];
/**
 * 7 and 24 share no factor, so 24 numbers in a row reach 24 different owners, from 1 to 24 and
 * never `OFFICIAL`. When 6 divides n the post is a video: n = 6 gives owner 19, the stream and the
 * first caption.
 */
const OLDER = riders(1, 26).map((n): Seed => [
  ((n * 7) % 24) + 1,
  [n % 6 ? shot(PHOTOS[n % PHOTOS.length]!) : STREAM],
  CAPTIONS[n % CAPTIONS.length]!,
]);

/**
 * The index makes the id, so `POST` holds only while the first seven seeds keep their places. The
 * gaps widen with age: i = 0, 1 and 2 give 14, 64 and 164 minutes ago. The upper bound of the
 * likes moves between 33 and 10, so it never falls below the lower one.
 */
export const newPosts = (): PostRow[] =>
  [...SEED, ...OLDER].map(([ownerId, slides, caption, rest], i) => ({
    id: String(i + 1),
    ownerId,
    caption,
    createdAt: minutesAgo(14 + 25 * i * (i + 1)),
    media: slides.map((slide, k) => ({ id: `${i + 1}-${k + 1}`, ...slide })),
    visibility: 'ALL',
    clubTeamIds: [],
    uploads: [],
    likedBy: riders(10, 33 - ((i * 5) % 24)),
    viewedBy: [...riders(5, 40), ...riders(10, 30)],
    ...rest,
  }));

/**
 * Oldest first, unlike the posts. Without `seenBy` nobody has seen the story yet.
 */
const STORIES: [ownerId: number, picture: PhotoName | 'clip', caption: string, seenBy?: number[]][] = [
  [2, 'stones', 'Трасса готова'],
  [2, 'clip', 'Так выглядит финишный подъём'],
  [9, 'wood', ''],
  [8, 'clip', 'Тренировка'],
  [6, 'sunset', 'До завтра', [1]],
];

/**
 * The first is 300 minutes old and the fifth 140; a ninth would land in the future. `seenBy` is
 * copied because `STORIES` outlives any one world: an account added to the shared list would turn
 * up in later worlds too.
 */
export const newStories = (): StoryRow[] =>
  STORIES.map(([ownerId, picture, caption, seenBy = []], i) => ({
    id: String(i + 1),
    ownerId,
    caption,
    seenBy: [...seenBy],
    createdAt: minutesAgo(300 - 40 * i),
    likedBy: riders(10, 14 - i),
    ...(picture === 'clip'
      ? { mediaType: 'VIDEO', mediaUrl: url, thumbUrl }
      : { mediaType: 'IMAGE', mediaUrl: photo(picture).url }),
  }));
