// Where water runs: the way down from every cell, how much comes together, and how it wears the land.
import { type Field } from './field';
import { hash } from './noise';

export type Flow = {
  /** Every cell, from the mouths up: a cell stands after the one that it drains into. */
  order: Int32Array;
  /** The cell that a cell drains into; itself at the edge of the field. */
  into: Int32Array;
  /** The ground with every hollow filled to its brim. */
  filled: Float32Array;
};

/** A queue that gives the lowest cell first. */
export class Lowest {
  private cells: Int32Array;
  private heights: Float32Array;
  size = 0;
  constructor(most: number) {
    this.cells = new Int32Array(most + 1);
    this.heights = new Float32Array(most + 1);
  }
  push(cell: number, height: number) {
    const { cells, heights } = this;
    let at = ++this.size;
    for (let up = at >> 1; up > 0 && heights[up] > height; up = at >> 1) {
      cells[at] = cells[up];
      heights[at] = heights[up];
      at = up;
    }
    cells[at] = cell;
    heights[at] = height;
  }
  pop(): number {
    const { cells, heights } = this;
    const first = cells[1];
    const cell = cells[this.size];
    const height = heights[this.size--];
    let at = 1;
    for (let down = 2; down <= this.size; down = at * 2) {
      if (down < this.size && heights[down + 1] < heights[down]) down++;
      if (heights[down] >= height) break;
      cells[at] = cells[down];
      heights[at] = heights[down];
      at = down;
    }
    cells[at] = cell;
    heights[at] = height;
    return first;
  }
}

/** Floods the land from its edges inwards, lowest ground first: what is reached from a cell drains into it. */
export function flowOver({ at, width, cell: size }: Field): Flow {
  const filled = Float32Array.from(at);
  const into = new Int32Array(at.length).fill(-1);
  const order = new Int32Array(at.length);
  const queue = new Lowest(at.length);
  const steps = [-1, 1, -width, width, -width - 1, -width + 1, width - 1, width + 1];
  const isEdge = (i: number) =>
    i < width || i >= at.length - width || i % width === 0 || i % width === width - 1;
  for (let i = 0; i < at.length; i++) {
    if (!isEdge(i)) continue;
    into[i] = i;
    queue.push(i, at[i]);
  }
  for (let n = 0; queue.size > 0; n++) {
    const i = queue.pop();
    order[n] = i;
    for (const step of steps) {
      // Beyond an edge lies either nothing or, in the next row, another edge cell: both are done already.
      const cell = i + step;
      if (into[cell] !== -1) continue;
      into[cell] = i;
      // A little slope keeps the water moving across a filled hollow; an uneven one lets it wander.
      filled[cell] = Math.max(at[cell], filled[i] + size * (0.00002 + 0.001 * hash(cell, 0, 5) ** 4));
      queue.push(cell, filled[cell]);
    }
  }
  // A cell reached first from one side may have a steeper way down on another.
  for (let i = 0; i < at.length; i++) {
    if (into[i] === i || at[i] !== filled[i]) continue;
    const fall = (to: number) => (filled[i] - filled[to]) / (isDiagonal(i, to, width) ? Math.SQRT2 : 1);
    for (const step of steps) if (fall(i + step) > fall(into[i])) into[i] = i + step;
  }
  return { order, into, filled };
}

export const isDiagonal = (a: number, b: number, width: number) => {
  const apart = Math.abs(a - b);
  return apart !== 1 && apart !== width && apart !== 0;
};

/** The area that drains through each cell, in square kilometres. `inflow` is what comes in from outside. */
export function gather({ cell }: Field, flow: Flow, inflow?: Map<number, number>): Float32Array {
  const area = new Float32Array(flow.into.length).fill((cell * cell) / 1e6);
  inflow?.forEach((value, i) => (area[i] += value));
  for (let n = flow.order.length - 1; n >= 0; n--) {
    const i = flow.order[n];
    if (flow.into[i] !== i) area[flow.into[i]] += area[i];
  }
  return area;
}

/** One age of rivers cutting into the land: deeper where more water comes together and where the rock is soft. */
export function erode(land: Field, strength: number, softness: Float32Array) {
  const flow = flowOver(land);
  const area = gather(land, flow);
  const { at, cell, width } = land;
  for (const i of flow.order) {
    const down = flow.into[i];
    if (down === i) continue;
    const run = (isDiagonal(i, down, width) ? Math.SQRT2 : 1) * cell;
    // Below a fifth of a square kilometre water seeps: slopes stay smooth, and brooks begin further down.
    const cut = (strength * softness[i] * Math.max(0, Math.pow(area[i], 0.45) - 0.5)) / run;
    at[i] = (flow.filled[i] + cut * at[down]) / (1 + cut);
  }
}
