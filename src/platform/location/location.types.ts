/** A position as the phone measured it. */
export type Fix = {
  coords: {
    /** Degrees. */
    latitude: number;
    longitude: number;
    /** Radius in metres. */
    accuracy?: number | null;
    altitude?: number | null;
    /** Metres per second; negative when unknown. */
    speed?: number | null;
    /** Degrees; negative when unknown. */
    heading?: number | null;
  };
  /** Milliseconds since the epoch. */
  timestamp?: number | null;
};

/** "best" is the GPS at its best, "balanced" answers sooner and spares the battery. */
export type Accuracy = 'best' | 'balanced';

export type Place = { city: string | null; subregion: string | null; region: string | null };

export type Permission = {
  granted(): Promise<boolean>;
  /** Asks the rider, unless it is already settled. */
  ask(): Promise<boolean>;
};

export type LocationService = {
  /** While the app is in front. */
  inUse: Permission;
  /** The same, with the exact position: of the approximate one that Android offers beside it no track can be made. */
  exact: Permission;
  /** With the phone in a pocket. */
  always: Permission;
  /** Whether the phone's location is switched on at all. */
  switchedOn(): Promise<boolean>;
  /** Told when the rider switches it on without leaving the app. */
  onSwitchedOn(listener: () => void): void;
  current(accuracy: Accuracy): Promise<Fix>;
  /** null when the phone remembers no position, or only older ones. */
  lastKnown(maxAgeMs?: number): Promise<Fix | null>;
  /** Fixes at best accuracy, about every `everyMs`. Resolves with the function that ends it. */
  watch(everyMs: number, onFix: (fix: Fix) => void): Promise<() => void>;
  /** The compass, in degrees from the north. Resolves with the function that ends it. */
  watchHeading(onHeading: (degrees: number) => void): Promise<() => void>;
  placeOf(position: { lat: number; lng: number }): Promise<Place | null>;
  /** Where an address is. A browser does not know. */
  find(address: string): Promise<{ lat: number; lng: number } | null>;
};
