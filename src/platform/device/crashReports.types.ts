export type CrashReport = {
  request?: unknown;
  user?: unknown;
  breadcrumbs?: unknown;
  contexts?: Record<string, unknown>;
  exception?: { values?: { value?: string }[] };
};

export type CrashReports = {
  /** `scrub` sees every report before it leaves; null drops it. */
  start(address: string, scrub: (report: CrashReport) => CrashReport | null): void;
  tag(name: string, value: string): void;
  warn(message: string): void;
  crash(error: unknown): void;
};
