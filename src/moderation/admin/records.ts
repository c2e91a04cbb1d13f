import { type Id, type Sent } from '@/core/api/record';

/** One complaint. */
export type ReportEntry = { id: Id } & Sent<{ reason: string; reporter: string; createdAt: string }>;

/** All complaints about one thing. `reports` may hold only the latest. */
export type Complaints = Sent<{ reportsCount: number; reports: ReportEntry[] }>;

/** A story, a comment, an announcement or a message. */
export type ContentReportGroup = { kind: string; targetId: Id } & Complaints &
  Sent<{
    author: string;
    authorId: Id;
    authorPhone: string;
    createdAt: string;
    /** Where it stands, in a few words. */
    context: string;
    /** Of a story: when it leaves the feed. */
    expiresAt: string;
    text: string;
    mediaUrl: string;
    thumbUrl: string;
    /** Anything but "VIDEO" is a photo. */
    mediaType: string;
    deleted: boolean;
  }>;

export type PostReportGroup = { postId: Id } & Complaints &
  Sent<{
    author: string;
    authorId: Id;
    /** By an administrator. */
    isHidden: boolean;
    visibility: string;
    createdAt: string;
    placeName: string;
    likes: number;
    comments: number;
    views: number;
    media: ({ id: Id } & Sent<{ thumbUrl: string; kind: string }>)[];
    caption: string;
  }>;

export type TrackStatus = 'PUBLISHED' | 'HIDDEN' | 'REMOVED';
export type TrackVerdict = 'hide' | 'restore' | 'remove' | 'dismiss';

export type TrackReportGroup = { trackId: Id } & Complaints &
  Sent<{
    title: string;
    status: TrackStatus;
    author: string;
    region: string;
    difficulty: number;
    distanceM: number;
    surface: string;
  }>;

export type UserReportGroup = { userId: Id } & Complaints &
  Sent<{ name: string; deleted: boolean; phone: string; city: string; ostraId: string }>;
