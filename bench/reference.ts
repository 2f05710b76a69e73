// A fixed piece of work that resembles a frame of the game: it creates a tree of objects, multiplies their matrices, looks them up by name and
// sorts them. The limits of the benches are multiples of its time, because they then mean the same on a slow or busy machine. Call
// `reference` between the measured runs, and compare it with the fastest of them: other programs can only slow a run down.

// The matrices are not those of the engine: a faster engine must not change this work.

const PARTS = 3000;
/** After this number of runs, the compiler no longer changes the speed. */
const WARM = 300;

interface Matrix {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}

interface Part {
  name: string;
  matrix: Matrix;
  children: Part[];
}

const multiply = (m: Matrix, n: Matrix): Matrix => ({
  a: m.a * n.a + m.b * n.c,
  b: m.a * n.b + m.b * n.d,
  c: m.c * n.a + m.d * n.c,
  d: m.c * n.b + m.d * n.d,
  tx: m.tx * n.a + m.ty * n.c + n.tx,
  ty: m.tx * n.b + m.ty * n.d + n.ty,
});

/** Runs the work once. */
export function work(): number {
  const parts: Part[] = [];
  const byName = new Map<string, Part>();
  for (let i = 0; i < PARTS; i++) {
    const [sin, cos] = [Math.sin(i), Math.cos(i)];
    const own = { a: cos, b: sin, c: -sin, d: cos, tx: i % 7, ty: i % 11 };
    const above = i ? parts[(i - 1) >> 2] : undefined;
    const part = { name: `part${i % 500}`, matrix: above ? multiply(own, above.matrix) : own, children: [] };
    above?.children.push(part);
    parts.push(part);
    byName.set(part.name, part);
  }
  const shown = parts.filter(({ name, children }) => byName.get(name)!.matrix.tx > 0 || children.length);
  return shown.sort((one, other) => one.matrix.ty - other.matrix.ty).reduce((sum, { matrix }) => sum + matrix.tx, 0);
}

/** Duration of a run in ms. */
export function durationOf(run: () => void): number {
  const start = performance.now();
  run();
  return performance.now() - start;
}

let fastest = Number.POSITIVE_INFINITY;

/** Runs the work several times and returns its fastest time so far in ms. */
export function reference(runs = 3): number {
  if (fastest === Number.POSITIVE_INFINITY) for (let i = 0; i < WARM; i++) work();
  for (let i = 0; i < runs; i++) fastest = Math.min(fastest, durationOf(work));
  return fastest;
}

/** The fastest of the next few runs, for work that is never repeated and can only be compared with the same moment. */
export const referenceNow = (runs = 5): number => Math.min(...Array.from({ length: runs }, () => durationOf(work)));

/** Prints a time with its limit, a multiple of the reference work. A longer time makes the bench fail. */
export function judge(what: string, milliseconds: number, most: number, unit = reference()): void {
  const times = milliseconds / unit;
  const verdict = times > most ? 'TOO MUCH: ' : '';
  console.info(
    `${verdict}${what}: ${milliseconds.toFixed(3)} ms, ${times.toFixed(2)} times the reference, at most ${most}`,
  );
  if (times > most) process.exitCode = 1;
}
