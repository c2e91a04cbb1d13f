// The map tab clusters its pins anew at every half step of zoom: the cost may grow with the pins, not with their square.
import { clusters } from '@/mapTab/layers/clusters';

import { against } from './fixes';
import { type Ratio } from './ratio';

const KINDS = ['base', 'lodging', 'service', 'guide'];

/** Evenly over the country's west, and the same at every run. */
function clustering(count: number, zoom: number) {
  const pins = Array.from({ length: count }, (_, item) => ({
    item,
    class: KINDS[item % KINDS.length],
    lat: 48 + ((item * 0.754877666) % 1) * 12,
    lng: 32 + ((item * 0.569840291) % 1) * 30,
  }));
  return () => {
    const started = performance.now();
    clusters(pins, zoom);
    return performance.now() - started;
  };
}

export async function measure(): Promise<Ratio[]> {
  const ratios: Ratio[] = [];
  // Far out the pins gather in few clusters; near, each is its own.
  for (const zoom of [5, 12]) {
    const ratio = await against(clustering(5000, zoom), clustering(500, zoom));
    ratios.push({ name: `clustering at zoom ${zoom}, 5 000 against 500 pins`, ratio, atMost: 15 });
  }
  return ratios;
}
