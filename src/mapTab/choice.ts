/*
 * Keeps the map's layer switches and vehicle filter in secureStore as one JSON text. Reading
 * checks each stored value on its own and fills gaps with defaults; saving writes the whole choice
 * through one shared writer.
 */
import { newestWriter } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { secureStore } from '@/platform/storage/secureStore';
import { isWideTrail } from '@/ride/map/content';

// What the rider wants to see on the map. The phone keeps it.

const KEY = 'map_layers';
const DEFAULTS = { trails: true, bases: true, lodging: true, service: true, guides: false, events: false };
const VEHICLES = ['all', 'moto', 'quad'] as const;

export type MapLayers = typeof DEFAULTS;
export type LayerKey = keyof MapLayers;
export type Vehicle = (typeof VEHICLES)[number];
export type Choice = { layers: MapLayers; vehicle: Vehicle };

export const LAYER_KEYS = Object.keys(DEFAULTS) as LayerKey[];

/**
 * Two booleans are compared: 'quad' fits when isWideTrail is true, 'moto' when it is false, and
 * 'all' skips the test.
 */
export const vehOk = (vehicle: Vehicle, vehicleType: string | null | undefined): boolean =>
  vehicle === 'all' || (vehicle === 'quad') === isWideTrail(vehicleType);

/**
 * True for the defaults as well, since guides and events start switched off.
 */
export const hidesSomething = ({ layers, vehicle }: Choice): boolean =>
  vehicle !== 'all' || LAYER_KEYS.some((key) => !layers[key]);

/**
 * Nothing stored parses as 'null' and returns null; a failed read or broken JSON ends the same
 * way.
 */
function stored(): { layers?: Record<string, unknown> | null; vehicle?: unknown } | null {
  try {
    return JSON.parse(secureStore.readNow(KEY) ?? 'null');
  } catch {
    return null;
  }
}

/** Known before the first drawing: a late read would undo a switch that the rider has just made. */
export function readChoice(): Choice {
  const kept = stored();
  // A copy, so that the loop does not alter DEFAULTS. Unknown stored keys are dropped, and values
  // that are not booleans leave the default.
  const layers = { ...DEFAULTS };
  for (const key of LAYER_KEYS) {
    const isOn = kept?.layers?.[key];
    if (typeof isOn === 'boolean') layers[key] = isOn;
  }
  return { layers, vehicle: VEHICLES.find((one) => one === kept?.vehicle) ?? 'all' };
}

const write = newestWriter((text: string) => secureStore.write(KEY, text));

export function saveLayers(layers: MapLayers, vehicle: Vehicle): void {
  write(JSON.stringify({ layers, vehicle })).catch((error) => swallow(error, 'map layers'));
}
