import { type ProfileRecord } from '@/profile/records';

import { type EventRecord, type InviteStatus } from '../records/event';
import { type Registration } from '../records/registration';
import { type EventWeatherDay, type ForecastDay } from '../weather/eventDays';

export type MapPack = { status: 'none' | 'downloading' | 'done'; pct: number };

/** What the page of an event is given, whatever the event's type. */
export type EventScreenContext = {
  id: string;
  event: EventRecord;
  myReg: Registration | null;
  setMyReg(registration: Registration | null): void;
  /** In capitals: "ORGANIZER", "GUIDE". */
  myRole: string | null;
  canEdit: boolean;
  profile: ProfileRecord | null;
  /** False for a profile without a name. */
  profileComplete: boolean;
  myRsvp: InviteStatus | null;
  setMyRsvp(answer: InviteStatus | null): void;

  weather: EventWeatherDay[] | null;
  forecastDay: ForecastDay | null;
  setForecastDay(day: ForecastDay | null): void;
  mapPack: MapPack;
  onDownloadMap(): void;

  /** A booking or its withdrawal is on its way. */
  regLoading: boolean;
  setRegLoading(busy: boolean): void;
  uploadingPayment: boolean;

  /** Settles when the page shows what was read. Never rejects: a failure is told, and the page stays. */
  loadData(): Promise<void>;
  payRegistration(): void;
  cancelReg(): void;
  openMaps(): void;
  /** True once the rider has accepted the risks. */
  ensureWaiver(): Promise<boolean>;
  regError(error: unknown): void;
};

export type PageProps = { ctx: EventScreenContext };
