export type Device = {
  /** "android" */
  osName: string;
  /** "android 34" */
  os: string;
  /** "34" */
  osVersion: string;
  /** "Redmi Note 12"; empty when the phone does not say. */
  model: string;
  /** "Xiaomi"; null when the phone does not say. */
  maker: string | null;
  /** Per cent, null when the phone does not say. */
  batteryLevel(): Promise<number | null>;
  lowPowerMode(): Promise<boolean>;
  /** The system may put the app to sleep to spare the battery. */
  batteryOptimised(): Promise<boolean>;
};
