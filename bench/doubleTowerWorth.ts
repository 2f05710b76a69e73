// Balances the heroes of the double tower: they fight others of their quality, and those who win too often get less
// attack. Writes `content/doubleTower/worth.ts`.
// node --import @oxc-node/core/register bench/doubleTowerWorth.ts [minutes] [seed] [names of changed heroes, separated by commas]
import { readFileSync, writeFileSync } from 'node:fs';
import { isMainThread, parentPort, Worker, workerData } from 'node:worker_threads';

/**
 * Relative to the working directory, so the script has to start in the folder that contains
 * `content`.
 */
const FILE = 'content/doubleTower/worth.ts';
const THREADS = 2;
/** Names of the heroes to balance. Empty: all. */
const CHANGED = process.argv[4]?.split(',') ?? [];

/** Whether a hero takes part in the change. */
const mayChange = (id: number): boolean => !CHANGED.length || CHANGED.includes(names.get(id)!);

/**
 * One battle for a worker. The factors here multiply directly, while the main thread calculates
 * with their logarithms.
 */
interface Job {
  hero: number;
  isFirst: boolean;
  /** Hero id → factor of his attack. */
  factors: Record<number, number>;
}
interface Outcome {
  hero: number;
  rival: number;
  hasWon: boolean;
  isFirst: boolean;
}

/**
 * Runs in a worker. The list of hero ids sent at the end tells the main thread that loading is
 * complete; from then on, each job is answered by one outcome.
 */
async function work(): Promise<void> {
  const { duel, heroes, seed } = await import('./doubleTower/fights');
  seed(workerData as number);
  // Copies of the initial values. Each job scales these and not the current rows; otherwise
  // factors 1.1 and then 1.2 would add up to 1.32 instead of 1.2.
  const shares = new Map(heroes.map(({ id, starParam }) => [id, [...starParam]]));
  const port = parentPort!;
  port.on('message', ({ hero, isFirst, factors }: Job) => {
    for (const row of heroes) row.starParam = shares.get(row.id)!.map((share) => share * (factors[row.id] ?? 1));
    const { rival, hasWon } = duel(heroes.find(({ id }) => id === hero)!, isFirst, 2);
    port.postMessage({ hero, rival: rival.id, hasWon, isFirst } satisfies Outcome);
  });
  port.postMessage(heroes.map(({ id }) => id));
}

/** Estimate for a hero: his strength without the attack, and the effect of more attack. */
interface Belief {
  /**
   * In log-odds: a lead of 0 over the rival means an even chance, a lead of 1 about 73 %.
   */
  strength: number;
  /**
   * Log-odds gained for each unit of the logarithm of the attack factor.
   */
  slope: number;
  /** Logarithm of the attack factor that balances him. */
  wanted: number;
  /**
   * Counts battles both as the chosen hero and as a rival, so that `next` can prefer heroes with
   * few of them.
   */
  battles: number;
}
/**
 * Slopes are pulled towards 2 and strengths towards 0; a smaller spread pulls harder. Strength has
 * a pull of 1 / 0.5² = 4, but only 0.25 if heroes are named, so those may move farther from 0.
 */
const [SLOPE, SLOPE_SPREAD, STRENGTH_SPREAD] = [2, 0.8, CHANGED.length ? 2 : 0.5];
/** Maximum factor, and random variation that shows the effect of the attack. */
const [FARTHEST, VARIATION] = [1.4, 0.12];

/**
 * A finished battle as the fit needs it. Both factors are logarithms, unlike those in `Job`.
 */
interface Battle {
  hero: number;
  rival: number;
  heroFactor: number;
  rivalFactor: number;
  hasWon: boolean;
  isFirst: boolean;
}

/** Fits the estimates to all battles: logistic regression by gradient descent, starting from the previous values. */
function learn(beliefs: Map<number, Belief>, battles: readonly Battle[]): void {
  for (let round = 0; round < 60; round++) {
    // Collected anew in each round and applied only after all battles, so that every battle of a
    // round is judged by the same estimates.
    const sums = new Map([...beliefs.keys()].map((id) => [id, { strength: 0, slope: 0, weight: 0, slopeWeight: 0 }]));
    for (const { hero, rival, heroFactor, rivalFactor, hasWon } of battles) {
      const [one, other] = [beliefs.get(hero)!, beliefs.get(rival)!];
      const lead = one.strength + one.slope * heroFactor - other.strength - other.slope * rivalFactor;
      const chance = 1 / (1 + Math.exp(-lead));
      // A win at a chance of 73 % gives +0.27, a loss −0.73. Unexpected results therefore move the
      // estimates most.
      const surprise = Number(hasWon) - chance;
      const weight = chance * (1 - chance);
      // The rival's gradient is the hero's with the opposite sign. The weights are second
      // derivatives, in which the sign cancels out, so they are added for both.
      for (const [id, factor, sign] of [
        [hero, heroFactor, 1],
        [rival, rivalFactor, -1],
      ] as const) {
        const sum = sums.get(id)!;
        sum.strength += sign * surprise;
        sum.slope += sign * surprise * factor;
        sum.weight += weight;
        sum.slopeWeight += weight * factor ** 2;
      }
    }
    for (const [id, sum] of sums) {
      const belief = beliefs.get(id)!;
      const pull = 1 / STRENGTH_SPREAD ** 2;
      const slopePull = 1 / SLOPE_SPREAD ** 2;
      // Half a Newton step for each value on its own. The pull also keeps the divisor above 0 for
      // a hero without battles. From 0, one even battle won gives 0.5 × 0.5 / (0.25 + 4) ≈ 0.06.
      belief.strength += (0.5 * (sum.strength - pull * belief.strength)) / (sum.weight + pull);
      belief.slope += (0.5 * (sum.slope - slopePull * (belief.slope - SLOPE))) / (sum.slopeWeight + slopePull);
      // `wanted` divides by the slope, so a value near 0 or below would make it huge or reverse
      // its direction.
      belief.slope = Math.max(belief.slope, 0.6);
    }
  }
  // Solves strength + slope × wanted = 0. Strength 0.5 and slope 2 give −0.25, a factor of 0.78.
  // The limits of ±1.4 allow factors from about 0.25 to 4.06. Heroes who may not change keep 0, a
  // factor of 1.
  for (const [id, belief] of beliefs)
    if (mayChange(id)) belief.wanted = Math.min(Math.max(-belief.strength / belief.slope, -FARTHEST), FARTHEST);
}

/**
 * Runs in the main thread: hands each worker one job at a time, collects the outcomes and refits
 * the estimates regularly until the time is up.
 */
async function lead(): Promise<void> {
  const minutes = Number(process.argv[2] ?? 20);
  const end = Date.now() + 60_000 * minutes;
  const beliefs = new Map<number, Belief>();
  const battles: Battle[] = [];
  const workers = Array.from(
    { length: THREADS },
    (_, i) => new Worker(new URL(import.meta.url), { workerData: Number(process.argv[3] ?? 1) * THREADS + i }),
  );
  const next = (): { job: Job; factors: Record<number, number> } => {
    const open = [...beliefs].filter(([id]) => mayChange(id));
    const least = Math.min(...open.map(([, { battles }]) => battles));
    // Draws among the heroes within one battle of the least tested: if that one has 10, those with
    // 10 or 11. This keeps the counts close together.
    const waiting = open.filter(([, belief]) => belief.battles <= least + 1).map(([id]) => id);
    const hero = waiting[Math.floor(Math.random() * waiting.length)];
    // Every hero varies by up to ±0.12 around his current estimate. With a constant factor, the
    // fit could not tell slope from strength.
    const factors = Object.fromEntries(
      [...beliefs].map(([id, { wanted }]) => [id, wanted + VARIATION * (2 * Math.random() - 1)]),
    );
    const isFirst = battles.length % 2 === 0;
    const shares = Object.fromEntries(Object.entries(factors).map(([id, factor]) => [id, Math.exp(factor)]));
    return { job: { hero, isFirst, factors: shares }, factors };
  };
  await Promise.all(
    workers.map(
      (worker) =>
        new Promise<void>((done) => {
          // The logarithms for this worker's current job. One variable is enough because the next
          // job is sent only after the outcome has been recorded.
          let factors: Record<number, number> = {};
          const go = (): void => {
            // Checked only between battles, so a running battle is completed and still counts.
            if (Date.now() > end) {
              void worker.terminate();
              done();
              return;
            }
            const order = next();
            factors = order.factors;
            worker.postMessage(order.job);
          };
          worker.on('message', (message: number[] | Outcome) => {
            // The first message lists the heroes and must be handled before `go`, since `next`
            // draws from `beliefs`. The second worker's list adds nothing new.
            if (Array.isArray(message)) {
              for (const id of message)
                if (!beliefs.has(id)) beliefs.set(id, { strength: 0, slope: SLOPE, wanted: 0, battles: 0 });
            } else {
              const { hero, rival, hasWon, isFirst } = message;
              battles.push({ hero, rival, heroFactor: factors[hero], rivalFactor: factors[rival], hasWon, isFirst });
              for (const id of [hero, rival]) beliefs.get(id)!.battles++;
              if (battles.length % (CHANGED.length ? 20 : 50) === 0) learn(beliefs, battles);
              // 500 is a multiple of both 20 and 50, so the estimates have just been fitted when
              // they are written.
              if (battles.length % 500 === 0) {
                report(beliefs, battles);
                write(beliefs);
              }
            }
            go();
          });
        }),
    ),
  );
  // Includes the battles since the last regular fit.
  learn(beliefs, battles);
  report(beliefs, battles);
  write(beliefs);
}

/**
 * Read once, so that every write scales the initial values. Reading the file again would apply the
 * factors repeatedly.
 */
const before = readFileSync(FILE, 'utf8');
function write(beliefs: ReadonlyMap<number, Belief>): void {
  let text = before;
  for (const [id, { wanted }] of beliefs) {
    const name = names.get(id)!;
    // Replaces the number after the name at the start of a line, rounded to three digits: 1.2 with
    // `wanted` −0.25 becomes 0.935. A name without such a line changes nothing.
    text = text.replace(new RegExp(`^(  ${name}: )([\\d.]+)`, 'm'), (_all, start: string, worth: string) => {
      return start + Number((Number(worth) * Math.exp(wanted)).toPrecision(3));
    });
  }
  writeFileSync(FILE, text);
}

function report(beliefs: ReadonlyMap<number, Belief>, battles: readonly Battle[]): void {
  const first = battles.filter(({ isFirst, hasWon }) => isFirst === hasWon).length / battles.length;
  const shares = [...beliefs.keys()].map((id) => {
    const own = battles.filter(({ hero, rival }) => hero === id || rival === id);
    // A hero who was the rival has won if `hasWon` is false.
    return own.filter(({ hero, hasWon }) => (hero === id) === hasWon).length / own.length;
  });
  const fair = shares.filter((share) => share >= 0.4 && share <= 0.6).length;
  const [least, most] = [Math.min(...shares), Math.max(...shares)].map((share) => Math.round(100 * share));
  console.log(`${fair} of ${shares.length} heroes won 40 to 60 % so far; the others from ${least} to ${most} %`);
  const changes = [...beliefs].filter(([id]) => mayChange(id)).sort(([, a], [, b]) => a.wanted - b.wanted);
  console.log(`after ${battles.length} battles; side 1 wins ${(100 * first).toFixed(1)} %`);
  console.log(changes.map(([id, { wanted }]) => `${names.get(id)} ×${Math.exp(wanted).toFixed(2)}`).join('  '));
}

const { kinds } = await import('../content/valhalla/kinds');
/**
 * `mayChange`, `write` and `report` read this map, so it must be filled before `lead` starts.
 */
const names = new Map(kinds.map(({ id, name }) => [id, name]));
// The workers load this same module, and this line separates the two roles.
if (isMainThread) await lead();
else await work();
