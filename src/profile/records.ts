import { type Id, type Sent } from '@/core/api/record';

/** The signed-in rider: the reply of GET /profile. */
export type ProfileRecord = Sent<{
  id: Id;
  /** First name, then surname. */
  name: string;
  phone: string;
  ostraId: string;
  avatarUrl: string;
  city: string;
  team: string;
  bike: string;
  preferredNumber: number;
  /** YYYY-MM-DD */
  birthDate: string;
  /** "M", "F", or empty. */
  gender: string;
  /** Where receipts go. */
  email: string;
  documents: unknown[];
  /** Whether others find the rider by number and name. Missing counts as true. */
  discoverable: boolean;
  deletionRequestedAt: string;
  isAdmin: boolean;
}>;

/** Who sees the passport's statistics: the reply of GET /profile/stats-privacy. */
export type StatsPrivacy = Sent<{ privacy: 'all' | 'friends' | 'none' }>;

/** Category of pushes → whether it is wanted. A missing key means yes. */
export type PushPrefs = Record<string, boolean>;

export type SocialLink = {
  /** A key of the table of networks; the server may know more of them than this app. */
  platform: string;
  /** What the rider typed. Null when the link was saved from an address alone. */
  handle?: string | null;
  url: string;
  /** False hides it from the passport. Missing counts as true. */
  isPublic?: boolean;
};

/** What it takes to create a race, a tour, a training. */
export type RoleName = 'ORGANIZER' | 'GUIDE' | 'TRAINER';

export type RoleApplication = Sent<{
  status: 'pending' | 'approved' | 'rejected';
  orgName: string;
  city: string;
  contact: string;
  experience: string;
  rejectReason: string;
}>;

/** The reply of GET /roles/my. */
export type RoleApplications = Sent<{
  granted: RoleName[];
  applications: Partial<Record<RoleName, RoleApplication>>;
}>;
