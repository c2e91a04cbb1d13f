// Lakes, rivers and their flood plains.
import { blur, cellAt, type Field, like, type Line, middleOf, mix, type Point, step } from './field';
import { type Flow, flowOver, gather } from './flow';
import { noise, rough } from './noise';
import { apart, type Area, areasAbove, relaxed, rounded, simplify, sizeOf } from './trace';

export type Lake = { area: Area; size: number; level: number; name?: string };
/** One stretch of a river, from its upper to its lower end. Lakes part a river into stretches. */
export type Stretch = {
  /** The number of the river, the same for all its stretches. */
  river: number;
  line: Line;
  /** What drains through its lower end, in square kilometres. */
  drained: number;
};
export type Water = {
  lakes: Lake[];
  stretches: Stretch[];
  /** How far the next river is, in widths of its flood plain: 0 in the water, 1 and more beside the plain. */
  plain: Field;
  /** 1 in lakes. */
  wet: Uint8Array;
};

/** Where (km), how long (km) and which way (degrees from east), how deep (m). */
type Basin = { x: number; y: number; long: number; turn: number; deep: number };
/** Where (km) a river is held up, and how high (m). */
type Dam = { x: number; y: number; high: number; pond: string };

export const VALLEY_LAKES: Basin[] = [
  { x: 57.2, y: 31, long: 2.9, turn: 60, deep: 45 },
  { x: 61.2, y: 10.4, long: 2.1, turn: -20, deep: 30 },
  { x: 60.4, y: 23.4, long: 1.7, turn: 100, deep: 35 },
  { x: 50.4, y: 18.6, long: 2.6, turn: 115, deep: 60 },
  { x: 63, y: 47, long: 2, turn: 10, deep: 30 },
  { x: 53.6, y: 46.2, long: 1.3, turn: 80, deep: 25 },
  { x: 64.5, y: 33.5, long: 1.2, turn: 140, deep: 25 },
  { x: 54.5, y: 4, long: 1, turn: 30, deep: 25 },
  { x: 25.5, y: 25.4, long: 0.8, turn: 120, deep: 60 },
];
/** Every old works town has its pond. */
export const VALLEY_DAMS: Dam[] = [
  { x: 46.2, y: 36.3, high: 4, pond: 'Таймасский пруд' },
  { x: 14.8, y: 27.2, high: 13, pond: 'Ключегорский пруд' },
];

function digLakes(land: Field, basins: Basin[]) {
  const { at, cell, width, height } = land;
  for (const lake of basins) {
    const reach = lake.long * 1900;
    const turn = (lake.turn * Math.PI) / 180;
    for (let dy = -reach; dy < reach; dy += cell) {
      for (let dx = -reach; dx < reach; dx += cell) {
        const column = Math.floor((lake.x * 1000 + dx - land.x) / cell);
        const row = Math.floor((lake.y * 1000 + dy - land.y) / cell);
        if (column < 0 || row < 0 || column >= width || row >= height) continue;
        const along = dx * Math.cos(turn) + dy * Math.sin(turn);
        const across = dy * Math.cos(turn) - dx * Math.sin(turn);
        const off = Math.hypot(along, across * 1.55) / (lake.long * 1000);
        const shore = 1 + 1.5 * rough(dx / 2600 + lake.x, dy / 2600 + lake.y, lake.turn + 300, 4);
        at[row * width + column] -= lake.deep * step(1.1, 0.2, off / shore);
      }
    }
  }
}

/** Finds the lakes and rivers of the land, and shapes the land around them. */
export function letWaterRun(
  land: Field,
  { basins, dams = [], spring }: { basins: Basin[]; dams?: Dam[]; spring: number },
): Water {
  digLakes(land, basins);
  const flow = flowOver(land);
  const drained = gather(land, flow);
  const { wet, lakes } = fillLakes(land, flow, dams);
  const { stretches, levels } = traceRivers(land, flow, drained, wet, spring);
  const plain = layPlains(land, levels, wet);
  return { lakes, stretches, plain, wet };
}

function fillLakes(land: Field, { into, filled, order }: Flow, dams: Dam[]): Pick<Water, 'wet' | 'lakes'> {
  const { at, width, cell } = land;
  const levels = new Float32Array(at.length); // of the water, where there is any
  for (const dam of dams) {
    const foot = lowestNear(land, dam.x * 1000, dam.y * 1000);
    const level = at[foot] + dam.high;
    const above = new Uint8Array(at.length);
    above[foot] = 1;
    for (const i of order) {
      if (above[into[i]] && into[i] !== i) above[i] = 1;
      if (above[i] && at[i] < level) levels[i] = level;
    }
  }
  for (let i = 0; i < at.length; i++) if (filled[i] > at[i] + 0.4) levels[i] ||= filled[i];

  const wet = new Uint8Array(at.length);
  const lakes: Lake[] = [];
  const seen = new Uint8Array(at.length);
  for (let start = 0; start < at.length; start++) {
    if (!levels[start] || seen[start]) continue;
    const cells = [start];
    seen[start] = 1;
    let deepest = 0;
    for (let n = 0; n < cells.length; n++) {
      const i = cells[n];
      deepest = Math.max(deepest, levels[i] - at[i]);
      for (const j of [i - 1, i + 1, i - width, i + width]) {
        if (levels[j] && !seen[j]) {
          seen[j] = 1;
          cells.push(j);
        }
      }
    }
    if (cells.length * cell * cell < 25_000 || cells.length < 12 || deepest < 1.5) continue;
    const level = Math.max(
      ...[0, 0.5, 0.9].map((share) => levels[cells[Math.floor(share * (cells.length - 1))]]),
    );
    for (const i of cells) wet[i] = 1;
    const dam = dams.find(({ x, y }) =>
      cells.some((i) => apart(middleOf(land, i), [x * 1000, y * 1000]) < 500),
    );
    lakes.push({ level, ...(dam && { name: dam.pond }), ...shoreOf(land, cells, level) });
  }
  // The land's surface in a lake is its water.
  for (let i = 0; i < at.length; i++) if (wet[i]) at[i] = Math.max(at[i], levels[i]);
  return { wet, lakes };
}

/** The outline of a lake, drawn where the ground rises out of the water. */
function shoreOf(land: Field, cells: number[], level: number): { area: Area; size: number } {
  const { at, width, cell } = land;
  const columns = cells.map((i) => i % width);
  const rows = cells.map((i) => Math.floor(i / width));
  const left = columns.reduce((a, b) => Math.min(a, b)) - 2;
  const top = rows.reduce((a, b) => Math.min(a, b)) - 2;
  const depth: Field = {
    x: land.x + left * cell,
    y: land.y + top * cell,
    cell,
    width: columns.reduce((a, b) => Math.max(a, b)) + 3 - left,
    height: rows.reduce((a, b) => Math.max(a, b)) + 3 - top,
    at: new Float32Array(),
  };
  depth.at = new Float32Array(depth.width * depth.height).fill(-1);
  for (const i of cells) {
    const own = (Math.floor(i / width) - top) * depth.width + (i % width) - left;
    depth.at[own] = Math.max(0.1, level - at[i]);
    // The dry neighbours say how steep the shore is.
    for (const [j, beside] of [
      [i - 1, own - 1],
      [i + 1, own + 1],
      [i - width, own - depth.width],
      [i + width, own + depth.width],
    ]) {
      if (depth.at[beside] === -1) depth.at[beside] = Math.min(-0.1, level - at[j]);
    }
  }
  const [area] = areasAbove(blur(depth), 0, 5000).sort(
    (a, b) => Math.abs(sizeOf(b[0])) - Math.abs(sizeOf(a[0])),
  );
  const islands = area.slice(1).filter((ring) => Math.abs(sizeOf(ring)) > 12_000);
  const smooth = [area[0], ...islands].map((ring) => simplify(rounded(ring, 2), 3));
  return { area: smooth, size: Math.abs(sizeOf(smooth[0])) };
}

function lowestNear(land: Field, x: number, y: number): number {
  let lowest = cellAt(land, x, y);
  for (let dy = -300; dy <= 300; dy += land.cell) {
    for (let dx = -300; dx <= 300; dx += land.cell) {
      const i = cellAt(land, x + dx, y + dy);
      if (land.at[i] < land.at[lowest]) lowest = i;
    }
  }
  return lowest;
}

/** A brook begins where `spring` square kilometres drain. */
function traceRivers(
  land: Field,
  { into, filled }: Flow,
  drained: Float32Array,
  wet: Uint8Array,
  spring: number,
) {
  const sources = new Map<number, number[]>(); // the brooks that run into a cell
  const mouths: number[] = [];
  for (let i = 0; i < into.length; i++) {
    if (drained[i] < spring) continue;
    if (into[i] === i) mouths.push(i);
    else if (sources.has(into[i])) sources.get(into[i])!.push(i);
    else sources.set(into[i], [i]);
  }
  const stretches: Stretch[] = [];
  /** Where rivers flow, how wide their plains are, and how high the water stands. */
  const levels: { at: Point; reach: number; level: number }[] = [];
  const stems = mouths.map((cell) => ({ cell, end: null as Point | null }));
  for (let river = 0; river < stems.length; river++) {
    const { cell: mouth, end } = stems[river];
    // Upstream along the larger arm. The smaller ones are rivers of their own.
    const cells = [mouth];
    const arms: [cell: number, at: number][] = [];
    for (let arm = sources.get(mouth); arm; arm = sources.get(cells[cells.length - 1])) {
      arm.sort((a, b) => drained[b] - drained[a]);
      for (const other of arm.slice(1)) arms.push([other, cells.length - 1]);
      cells.push(arm[0]);
    }
    const line = wind(
      relaxed([...(end ? [end] : []), ...cells.map((i) => middleOf(land, i))], 8),
      cells.map((i) => drained[i]),
    );
    if (end) line.shift();
    for (const [cell, at] of arms) stems.push({ cell, end: line[at] });

    let run: Line = [];
    let from = 0;
    const close = (at: number) => {
      if (run.length > 4) stretches.push({ river, line: run.reverse(), drained: drained[cells[from]] });
      run = [];
      from = at;
    };
    cells.forEach((cell, n) => {
      if (run.length === 0) {
        from = n;
        run = n > 0 ? [line[n - 1]] : end ? [end] : [];
      }
      run.push(line[n]);
      if (wet[cell]) close(n);
      else {
        // A river grows on its way: a new stretch begins where it has become a third smaller, seen upstream.
        if (run.length > 30 && drained[cell] < 0.66 * drained[cells[from]]) {
          close(n);
          run = [line[n]];
        }
        levels.push({ at: line[n], reach: 38 * drained[cell] ** 0.35, level: filled[cell] });
      }
    });
    close(0);
  }
  return { stretches, levels };
}

/** Rivers wind in their plains, the wider the more water they carry. */
function wind(line: Line, drained: number[]): Line {
  let way = 0;
  return line.map((point, i) => {
    if (i === 0 || i === line.length - 1) return point;
    const [ax, ay] = line[i - 1];
    const [bx, by] = line[i + 1];
    const long = Math.hypot(bx - ax, by - ay) || 1;
    way += long / 2;
    const water = drained[Math.min(i, drained.length - 1)];
    const swing = 16 * Math.min(5, water ** 0.4) * step(0, 6, Math.min(i, line.length - 1 - i));
    const off = swing * noise(way / (120 + 25 * water ** 0.4), 0.5, 90);
    return [point[0] - ((by - ay) / long) * off, point[1] + ((bx - ax) / long) * off];
  });
}

/** Flattens the ground beside the rivers. */
function layPlains(
  land: Field,
  levels: { at: Point; reach: number; level: number }[],
  wet: Uint8Array,
): Field {
  const { at, cell, width, height } = land;
  const plain = like(land);
  plain.at.fill(9);
  const water = new Float32Array(at.length);
  for (const { at: place, reach, level } of levels) {
    const column = (place[0] - land.x) / cell - 0.5;
    const row = (place[1] - land.y) / cell - 0.5;
    const cells = (reach * 3) / cell;
    for (let r = Math.max(0, Math.ceil(row - cells)); r < Math.min(height, row + cells); r++) {
      for (let c = Math.max(0, Math.ceil(column - cells)); c < Math.min(width, column + cells); c++) {
        const off = (Math.hypot(c - column, r - row) * cell) / reach;
        const i = r * width + c;
        if (off >= plain.at[i]) continue;
        plain.at[i] = off;
        water[i] = level;
      }
    }
  }
  for (let i = 0; i < at.length; i++) {
    if (plain.at[i] > 1 || wet[i]) continue;
    const flat = water[i] + 1.5 * plain.at[i];
    at[i] = mix(Math.min(at[i], flat), at[i], step(0.3, 1, plain.at[i]));
  }
  return plain;
}
