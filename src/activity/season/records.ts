import { type Id, type Sent } from '@/core/api/record';
import { type Badge } from '@/passport/badges/badge';

/** A personal ride, or a day at an event. */
export type ActivityOuting = {
  /** The local day, YYYY-MM-DD. */
  day: string;
  /** The moment. */
  date: string;
} & Sent<{
  /** An event's type, or "RIDE". */
  type: string;
  title: string;
  km: number;
  noTrack: boolean;
  durationSec: number;
  finished: boolean;
  resultSec: number;
  rideId: Id;
  eventId: Id;
  /** One day of an event of several. */
  perDay: boolean;
  vehicleType: string;
  source: string;
  withWatch: boolean;
}>;

/** The reply of GET /profile/activity?season=2026, or =all. */
export type SeasonActivity = Sent<{
  seasons: string[];
  days: ActivityOuting[];
  totals: { outings: number };
  records: Sent<{ mostActiveMonth: { month: string; count: number } }>;
}>;

export type LegacyAchievement = { key: string } & Sent<{
  label: string;
  earned: boolean;
  value: number;
  goal: number;
}>;

/** The reply of GET /profile/achievements. An older server sends `achievements` in place of `badges`. */
export type AchievementsOverview = Sent<{
  badges: Badge[];
  achievements: LegacyAchievement[];
  earnedCount: number;
  total: number;
}>;

export const ALL_TIME = 'all';
