// Which point of a long line is nearest? A fix must not cost more on a long route than on a short one, so the
// segments lie in a tree: a leaf is a run of neighbours, and each node knows the box around its segments. A box that
// is further away than the best find so far is never opened. Node 1 is the root, below node n are 2n and 2n + 1.

/** Start and end on flat ground, the length, and how far along the line it starts. Metres. */
export type Segment = { ax: number; ay: number; bx: number; by: number; s0: number; len: number };

/** West, south, east and north of each node in turn. */
export type Boxes = Float64Array;

type Found = { d: number; s: number; x: number; y: number };

const RUN = 8;

export function boxesAround(segs: readonly Segment[]): Boxes {
  const leaves = 2 ** Math.ceil(Math.log2(Math.ceil(segs.length / RUN)));
  const boxes = new Float64Array(leaves * 2 * 4);
  for (let node = 0; node < leaves * 2; node++)
    boxes.set([Infinity, Infinity, -Infinity, -Infinity], node * 4);

  const widen = (node: number, west: number, south: number, east: number, north: number) => {
    const at = node * 4;
    boxes[at] = Math.min(boxes[at]!, west);
    boxes[at + 1] = Math.min(boxes[at + 1]!, south);
    boxes[at + 2] = Math.max(boxes[at + 2]!, east);
    boxes[at + 3] = Math.max(boxes[at + 3]!, north);
  };
  segs.forEach(({ ax, ay, bx, by }, i) =>
    widen(
      leaves + Math.floor(i / RUN),
      Math.min(ax, bx),
      Math.min(ay, by),
      Math.max(ax, bx),
      Math.max(ay, by),
    ),
  );
  for (let node = leaves * 2 - 1; node > 1; node--) {
    const at = node * 4;
    widen(node >> 1, boxes[at]!, boxes[at + 1]!, boxes[at + 2]!, boxes[at + 3]!);
  }
  return boxes;
}

/**
 * The first of the nearest points. `near` leaves out what lies elsewhere along the line: it is asked about stretches
 * (does any part of it count?) and about single points.
 */
export function nearestPoint(
  { segs, boxes }: { segs: readonly Segment[]; boxes: Boxes },
  x: number,
  y: number,
  near: (fromS: number, toS: number) => boolean = () => true,
): Found | null {
  const leaves = boxes.length / 8;
  let found: Found | null = null;
  let least = Infinity; // squared distance
  let leastAt = Infinity;

  const distanceTo = (node: number) => {
    const at = node * 4;
    const dx = Math.max(boxes[at]! - x, 0, x - boxes[at + 2]!);
    const dy = Math.max(boxes[at + 1]! - y, 0, y - boxes[at + 3]!);
    return dx * dx + dy * dy;
  };

  const tryOut = (i: number) => {
    const { ax, ay, bx, by, s0, len } = segs[i]!;
    const t = Math.max(0, Math.min(1, ((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / (len * len)));
    const footX = ax + t * (bx - ax);
    const footY = ay + t * (by - ay);
    const squared = (footX - x) ** 2 + (footY - y) ** 2;
    if (squared > least || (squared === least && i > leastAt)) return;
    const s = s0 + len * t;
    if (!near(s, s)) return;
    [least, leastAt] = [squared, i];
    found = { d: Math.sqrt(squared), s, x: footX, y: footY };
  };

  /** `first` and `count`: the segments below the node. */
  const open = (node: number, first: number, count: number) => {
    const last = Math.min(first + count, segs.length) - 1;
    if (last < first || !near(segs[first]!.s0, segs[last]!.s0 + segs[last]!.len)) return;
    if (node >= leaves) {
      for (let i = first; i <= last; i++) tryOut(i);
      return;
    }
    const half = count / 2;
    const [left, right] = [distanceTo(node * 2), distanceTo(node * 2 + 1)];
    if (left <= right && left <= least) open(node * 2, first, half);
    if (right <= least) open(node * 2 + 1, first + half, half);
    if (left > right && left <= least) open(node * 2, first, half);
  };
  open(1, 0, leaves * RUN);
  return found;
}
