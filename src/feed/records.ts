import { listOf, type Sent } from '@/core/api/record';
import { type AppConfig } from '@/core/session/appConfig';

export type Visibility = 'ALL' | 'FRIENDS' | 'CLUB';

/** The marking that the law asks of an advertisement. `inn` is a taxpayer's number, `erid` its place in the register. */
export type Ad = Sent<{ campaignId: string; advertiser: string; inn: string; erid: string }>;

export type PostMedia = { id: string; url: string } & Sent<{
  /** Anything but "VIDEO" is a photo. */
  kind: 'PHOTO' | 'VIDEO';
  hlsUrl: string;
  /** A video's poster. */
  thumbUrl: string;
  thumbhash: string;
  durationSec: number;
  width: number;
  height: number;
}>;

export type CommentPreview = Pick<PostComment, 'id' | 'userName' | 'text'>;

export type Post = { id: string; userId: string } & Sent<{
  userName: string;
  avatarUrl: string;
  createdAt: string;
  placeName: string;
  caption: string;
  media: PostMedia[];
  likes: number;
  liked: boolean;
  /** Replies included. */
  comments: number;
  commentsPreview: CommentPreview[];
  /** Only false offers to follow. */
  followed: boolean;
  isOwner: boolean;
  isOfficial: boolean;
  isAmbassador: boolean;
  newsId: string;
  event: { id: string; title?: string | null };
  visibility: Visibility;
  clubName: string;
  clubLogoUrls: (string | null | undefined)[];
  clubTeamId: string;
  clubTeamIds: string[];
  ad: Ad;
  /** The whole video, on an outside service. */
  externalUrl: string;
  externalKind: string;
  views: number;
  uniqueViews: number;
}>;

export type PostComment = { id: string; userId: string } & Sent<{
  parentId: string;
  userName: string;
  avatarUrl: string;
  text: string;
  createdAt: string;
  likes: number;
  liked: boolean;
  isMine: boolean;
  canDelete: boolean;
  isPostAuthor: boolean;
}>;

/** A comment of a news item or a story: no threads, no likes. */
export type PlainComment = { id: string } & Sent<{
  user_name: string;
  bike: string;
  avatarUrl: string;
  text: string;
  canDelete: boolean;
}>;

/** An outside article, retold. */
export type NewsItem = { id: string } & Sent<{
  title: string;
  summary: string;
  fullText: string;
  images: string[];
  imageUrl: string;
  sourceName: string;
  sourceUrl: string;
  publishedAt: string;
  liked: boolean;
  likes: number;
  comments: number;
  /** These three only while it awaits approval. */
  origImageUrl: string;
  useOrigImage: boolean;
  extraImages: string[];
}>;

export type Story = { id: string } & Sent<{
  mediaType: 'IMAGE' | 'VIDEO';
  mediaUrl: string;
  thumbUrl: string;
  caption: string;
  /** The rest only when it is read alone. */
  likes: number;
  liked: boolean;
  views: number;
  comments: number;
  isOwner: boolean;
}>;

/** The stories of one author, in playing order. */
export type StoryGroup = { userId: string } & Sent<{
  name: string;
  isMe: boolean;
  allSeen: boolean;
  stories: Story[];
}>;

export type CarouselEvent = { id: string } & Sent<{
  type: string;
  title: string;
  startDate: string;
  city: string;
  classes: string[];
  lat: number;
  lng: number;
}>;

export type CarouselTeam = { id: string } & Sent<{
  name: string;
  label: string;
  logoUrl: string;
  city: string;
  members: number;
  faces: Sent<{ avatarUrl: string; name: string }>[];
  open: boolean;
}>;

export type CarouselRider = { id: string } & Sent<{
  name: string;
  avatarUrl: string;
  number: string | number;
  city: string;
  bike: string;
  followers: number;
  posts: number;
  likes: number;
}>;

/** Which fields an item has is told by the carousel's kind. */
export type CarouselItem = CarouselEvent & CarouselTeam & CarouselRider;

export type Carousel = { key: string } & Sent<{
  /** "EVENTS", "TEAMS" or "RIDERS". Any other is drawn as events. */
  kind: string;
  title: string;
  items: CarouselItem[];
}>;

export type TeamFeedPost = { id: string; teamId: string } & Sent<{
  teamName: string;
  logoUrl: string;
  text: string;
  likes: number;
  comments: number;
}>;

export type PostItem = { type: 'post'; post: Post };
export type FeedItem = PostItem | { type: 'carousel'; carousel?: Carousel | null };

export type FeedMeta = Sent<{
  /** Only whether there is one matters. */
  defaultMoto: unknown;
  /** null: never asked. */
  marketingConsent: boolean;
  prompts: AppConfig;
  teamFeed: TeamFeedPost[];
  friendRequests: number;
  stories: StoryGroup[];
}>;

/** Carousels and `meta` come on the first page only. */
export type FeedPage = Sent<{ items: FeedItem[]; nextBefore: string; meta: FeedMeta }>;

/** Without an item that lacks its post: it would take the whole feed down. */
export const itemsOf = ({ items }: FeedPage): FeedItem[] =>
  listOf(items).filter((item) => item.type !== 'post' || Boolean(item.post));

export const isPostItem = (item: { type: string }): item is PostItem => item.type === 'post';

export const postsOf = (items: readonly { type: string }[]): Post[] =>
  items.filter(isPostItem).map(({ post }) => post);
