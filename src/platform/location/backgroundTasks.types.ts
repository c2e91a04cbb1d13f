import { type Accuracy, type Fix } from './location.types';

export type LocationTaskOptions = {
  accuracy: Accuracy;
  everyMs: number;
  /** Android shows it for as long as the task runs: a service with a notice is not put to sleep. */
  notice: { title: string; body: string; color: string };
};

/**
 * Work that the system starts by itself, also when it has to start the app for it. Such a start has no screens, so
 * tasks are defined while the app's code loads: one that is called and not yet defined is thrown away for good.
 */
export type BackgroundTasks = {
  /** While the returned promise is open, an app that was started without a screen is kept alive. */
  defineLocation(name: string, run: (fixes: Fix[], error: string | null) => Promise<unknown> | void): void;
  startLocation(name: string, options: LocationTaskOptions): Promise<void>;
  stopLocation(name: string): Promise<void>;
  /** Also true when the system has kept the task over the end of the app. */
  locationRuns(name: string): Promise<boolean>;
  /** `run` gets the pushes that come while the app is not in front. */
  definePush(name: string, run: (error: string | null) => Promise<unknown> | void): void;
  /** Tells the `type` in the data of each push that comes while the app runs. */
  onPushType(listener: (type: unknown) => void): void;
};
