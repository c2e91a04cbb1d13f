/**
 * Defines complaints about content or accounts; `kind` tells what `targetId` refers to. A world
 * starts without any.
 */
export type ReportKind =
  'post' | 'user' | 'provider' | 'track' | 'postComment' | 'comment' | 'message' | 'story' | 'storyComment';

export type ReportRow = {
  id: number;
  reporterId: number;
  kind: ReportKind;
  targetId: string;
  reason: string;
  createdAt: string;
};

export const newReports = (): ReportRow[] => [];
