/** A vehicle of the rider's garage, as far as more than one feature reads it. Any field but the id may be absent. */
export type VehicleRecord = {
  id: string;
  brand?: string | null;
  model?: string | null;
  publicName?: string | null;
  /** "SOLD" for one that the rider has no more. */
  status?: string | null;
  is_default?: boolean | null;
  /** The last reading of the engine-hours counter. */
  totalHours?: number | null;
};

/** The answer of `GET /garage`. */
export type GarageSummary = { motorcycles?: VehicleRecord[] };
