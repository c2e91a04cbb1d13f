import { useState } from 'react';

import { newestWriter } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { haptic } from '@/platform/device/haptics';
import { secureStore } from '@/platform/storage/secureStore';

import { type ChosenTiles, DEFAULT_TILES, parseTiles, type TileKind } from './tiles';

const KEY = 'ride_tiles';

const store = newestWriter((tiles: ChosenTiles) => secureStore.write(KEY, JSON.stringify(tiles)));

function storedTiles(): ChosenTiles {
  try {
    return parseTiles(secureStore.readNow(KEY));
  } catch {
    return DEFAULT_TILES;
  }
}

/** The four figures that the rider wants to see, and the way to change one of them. */
export function useChosenTiles() {
  const [tiles, setTiles] = useState(storedTiles);
  const pickTile = (position: number, kind: TileKind) => {
    const next = tiles.map((shown, n) => (n === position ? kind : shown)) as ChosenTiles;
    setTiles(next);
    haptic('selection');
    store(next).catch((error) => swallow(error, 'ride-tiles')); // it still holds for this ride
  };
  return { tiles, pickTile };
}
