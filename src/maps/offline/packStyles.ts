// What a phone without offline packs answers. The map asks whenever it is given a pack's key.

/** The style of a pack, when the phone is offline and holds it. */
export const offlineStyleIfNeeded = async (_key: string): Promise<object | null> => null;

/** The PMTiles address of a pack's satellite pictures. */
export const offlineSatUrl = async (_key: string): Promise<string | null> => null;
