// The app's own native modules. A build without one has null in its place, and a module may offer only some of its
// methods: whoever calls them asks first (see recording/bridges.ts).

/** Keeps the app's work running after it has left the screen. */
export type BackgroundGuardModule = {
  /** Answers the id to give to `end`, 0 or more. */
  begin(name: string): number;
  end(id: number): void;
  remaining(): number;
  activityStart?(): boolean;
  activityStop?(): void;
};

/** `t` in ms, `spd` in m/s. */
export type NativeFix = {
  lat: number;
  lng: number;
  acc?: number | null;
  ele?: number | null;
  spd?: number | null;
  hdg?: number | null;
  t?: number | null;
};

/** Gathers fixes by itself, also in the background, until they are taken. */
export type LiveUpdatesProbeModule = {
  isSupported(): boolean;
  start(): boolean;
  stop(): void;
  /** What was gathered since the last call, oldest first. */
  drain(): NativeFix[] | null;
};

export type UplinkStats = {
  try?: number;
  ok?: number;
  fail?: number;
  err?: string | null;
  /** When it last reached the server, ms. */
  lastOk?: number;
  /** The server refuses this rider's positions. */
  revoked?: boolean;
};

/** How the collector fares: for the people who look into a lost track. */
export type CollectorStats = Partial<
  Record<
    'col' | 'colFix' | 'colErr' | 'colAge' | 'src' | 'colIdle' | 'colWd' | 'colWdWake' | 'wl' | 'ring',
    string | number | boolean | null
  >
>;

/** Sends live positions by itself, and collects them when asked. Records cross as JSON texts. */
export type LiveUplinkModule = {
  isSupported(): boolean;
  configure(url: string, token: string, device: string): boolean;
  setDevice(device: string): void;
  enqueue(positions: string): number;
  heartbeat(position: string): void;
  flush(): void;
  stats(): UplinkStats | null;
  stop(final: boolean): void;
  collectorStart(): boolean;
  collectorStop(): void;
  drain(): NativeFix[] | null;
  collectorStats(): CollectorStats | null;
};

export type NativeModules = {
  BackgroundGuard: BackgroundGuardModule | null;
  LiveUpdatesProbe: Partial<LiveUpdatesProbeModule> | null;
  LiveUplink: Partial<LiveUplinkModule> | null;
};
