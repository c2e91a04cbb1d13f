/** Leads the rider to where the app is freed from the battery optimisation. Never throws. */
export type OpenBatterySettings = () => Promise<void>;
