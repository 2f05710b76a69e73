import { join, resolve } from 'node:path';
import type { CDPSession, Page } from 'playwright-core';
import { openBrowser } from '../../tools/browser';
import { enterGame } from '../../tools/hand';
import type { play } from '../../tools/play';
import type { SceneName } from './page';

const [ROUNDS, WARM, FRAMES] = [20, 3, 120];
/** So few frames that no memory is freed while they run. */
const COUNTED = 20;
/** Factor by which an average phone is slower than this machine. */
const PHONE = 4;

export interface Ground {
  mapId: number;
  /** Number of added players. Characters that belong to the map and pets come in addition. */
  players: number;
  /** GM commands that give the player access. */
  gm?: string[];
}

/** Average cost of a frame. */
export interface Cost {
  /** Script time on a phone. */
  milliseconds: number;
  /** Memory that the garbage collector must free later. */
  kilobytes: number;
}
/** An entry of the browser's trace. Times are in microseconds. */
interface TraceEvent {
  name: string;
  ph: string;
  dur: number;
  /** CPU time, which excludes the time used by other programs. */
  tdur?: number;
}
export type Costs = Record<SceneName, Cost>;

const median = (numbers: number[]): number => numbers.sort((a, b) => a - b)[numbers.length >> 1];

/** The game in a browser slowed down like a phone. */
export class Phone {
  private constructor(
    readonly page: Page,
    readonly devtools: CDPSession,
    readonly close: () => Promise<void>,
  ) {}

  /** Starts the game of a checkout and fills a map with players. */
  static async open(folder: string, { mapId, players, gm = [] }: Ground): Promise<Phone> {
    const tools: { play: typeof play } = await import(join(folder, 'tools/play.ts'));
    const game = await tools.play({ live: false });
    const browser = await openBrowser();
    const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
    page.on('pageerror', (error) => console.error(error));
    await page.goto(game.url);
    await enterGame(page);
    const { server } = game;
    for (const { account } of server.players.values()) if (account) server.accounts.get(account)!.isGM = true;
    for (const line of gm) await page.evaluate(`GameModules.SendGM(${JSON.stringify(line)})`);
    if (gm.length) await page.waitForTimeout(3000);
    const devtools = await page.context().newCDPSession(page);
    await devtools.send('Performance.enable');
    const phone = new Phone(page, devtools, async () => {
      await browser.close();
      await game.close();
    });
    console.log(await phone.ask(`prepare(${mapId}, ${players})`));
    return phone;
  }

  ask(call: string): Promise<unknown> {
    return this.page.evaluate(`import('/bench/map/page.ts').then((page) => page.${call})`);
  }

  /** CPU time used by the page so far, and its memory. */
  async #now(): Promise<Cost> {
    const { metrics } = await this.devtools.send('Performance.getMetrics');
    const { usedSize } = await this.devtools.send('Runtime.getHeapUsage');
    const seconds = metrics.find(({ name }) => name === 'ThreadTime')!.value;
    return { milliseconds: seconds * 1000 * PHONE, kilobytes: usedSize / 1024 };
  }

  /** Total and longest pause for garbage collection, in ms. */
  async pauses(seconds: number): Promise<{ total: number; longest: number }> {
    await this.ask("show('map')");
    const browser = this.page.context().browser()!;
    await browser.startTracing(this.page, { categories: ['devtools.timeline', 'v8'] });
    await this.ask(`playFor(${seconds})`);
    const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
    const pauses = traceEvents
      .filter(({ name, ph }) => ph === 'X' && /^M(in|aj)orGC$/.test(name))
      .map(({ tdur, dur }) => ((tdur ?? dur) * PHONE) / 1000);
    return { total: pauses.reduce((sum, time) => sum + time, 0), longest: Math.max(0, ...pauses) };
  }

  async cost(scene: SceneName): Promise<Cost> {
    await this.ask(`show('${scene}')`);
    const before = await this.#now();
    await this.ask(`run('${scene}', ${FRAMES})`);
    const after = await this.#now();
    await this.devtools.send('HeapProfiler.collectGarbage');
    const empty = await this.#now();
    await this.ask(`run('${scene}', ${COUNTED})`);
    const full = await this.#now();
    return {
      milliseconds: (after.milliseconds - before.milliseconds) / FRAMES,
      kilobytes: (full.kilobytes - empty.kilobytes) / COUNTED,
    };
  }
}

/**
 * Costs of scenes on each of several phones. They run in turn, so that other load on the machine affects all equally.
 */
export async function race(phones: readonly Phone[], scenes: readonly SceneName[]): Promise<Costs[]> {
  const all = phones.map(() => scenes.map((): Cost[] => []));
  for (let round = 0; round < ROUNDS; round++)
    for (const [i, scene] of scenes.entries())
      for (const [at, phone] of phones.entries()) {
        const cost = await phone.cost(scene);
        if (round >= WARM) all[at][i].push(cost);
      }
  return all.map((own) => {
    const entries = own.map((costs, i) => [
      scenes[i],
      {
        // Other programs can only slow a run down.
        milliseconds: Math.min(...costs.map(({ milliseconds }) => milliseconds)),
        kilobytes: median(costs.map(({ kilobytes }) => kilobytes)),
      },
    ]);
    return Object.fromEntries(entries) as Costs;
  });
}

/** Opens this checkout and the one named on the command line, if any. */
export const openPhones = (ground: Ground, other = process.argv[2]): Promise<Phone[]> =>
  Promise.all(['.', ...(other ? [other] : [])].map((folder) => Phone.open(resolve(folder), ground)));

/** Prints the time of a scene. Its limit is a multiple of the reference work, since the speed of the machine varies. */
export function tellTime(what: string, scene: SceneName, most: number, own: Costs, other?: Costs): void {
  const { milliseconds } = own[scene];
  const times = milliseconds / own.reference.milliseconds;
  console.log(`${what}: ${milliseconds.toFixed(2)} ms`);
  tell(
    '  compared with the reference work',
    times,
    most,
    'times',
    other && (times * other[scene].milliseconds) / milliseconds,
  );
}

/** Prints a cost with its limit, and the ratio to another checkout. */
export function tell(what: string, own: number, most: number, unit: string, other?: number): void {
  const beside = other === undefined ? '' : `, ${(own / other).toFixed(2)} of ${other.toFixed(2)} there`;
  console.log(`${own > most ? 'TOO MUCH ' : ''}${what}: ${own.toFixed(2)} ${unit}, at most ${most}${beside}`);
  if (own > most) process.exitCode = 1;
}
