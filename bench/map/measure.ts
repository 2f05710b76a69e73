import { openBrowser } from '../../tools/browser';
import { enterGame } from '../../tools/hand';
import { play } from '../../tools/play';
import type { SceneName } from './page';

const [ROUNDS, WARM, FRAMES] = [20, 3, 40];

export interface Ground {
  mapId: number;
  /** So many players walk there; with whoever lives there, and their pets, there may be more figures. */
  players: number;
  /** Lines of the GM console that let the player in. */
  gm?: string[];
}

export interface Cost {
  /** Milliseconds for a frame. */
  map: number;
  figures: number;
  nothing: number;
  /** How many times its figures the map costs. */
  times: number;
}

const median = (numbers: number[]): number => numbers.sort((a, b) => a - b)[numbers.length >> 1];

/** Fills a map with people in a browser, and measures it beside the same people alone. `more` can go on in the same page. */
export async function measure(
  { mapId, players, gm = [] }: Ground,
  more?: (ask: (call: string) => Promise<unknown>, cost: () => Promise<Cost>) => Promise<void>,
): Promise<Cost> {
  const game = await play({ live: false });
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  page.on('pageerror', (error) => console.error(error));
  // Others may use the machine, too.
  page.setDefaultTimeout(180_000);
  await page.goto(game.url);
  await enterGame(page);
  const { server } = game;
  for (const { account } of server.players.values()) if (account) server.accounts.get(account)!.isGM = true;
  for (const line of gm) await page.evaluate(`GameModules.SendGM(${JSON.stringify(line)})`);
  if (gm.length) await page.waitForTimeout(3000);
  const inPage = (call: string) => page.evaluate(`import('/bench/map/page.ts').then((page) => page.${call})`);
  console.log(await inPage(`prepare(${mapId}, ${players})`));

  /** What the page itself has worked so far, in milliseconds, however busy the machine is otherwise. */
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable');
  async function worked(): Promise<number> {
    const { metrics } = await devtools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'ThreadTime')!.value * 1000;
  }

  async function cost(): Promise<Cost> {
    const times: Record<SceneName, number[]> = { map: [], figures: [], nothing: [] };
    // In turn, so that whatever else the machine does slows all of them.
    for (let round = 0; round < ROUNDS; round++)
      for (const name of Object.keys(times) as SceneName[]) {
        const before = await worked();
        await inPage(`run('${name}', ${FRAMES})`);
        if (round >= WARM) times[name].push(((await worked()) - before) / FRAMES);
      }
    const [map, figures, nothing] = [times.map, times.figures, times.nothing].map(median);
    return { map, figures, nothing, times: (map - nothing) / (figures - nothing) };
  }

  const result = await cost();
  await more?.(inPage, cost);
  await browser.close();
  await game.close();
  return result;
}

export function tell({ map, figures, nothing, times }: Cost): void {
  console.log(`Script for a frame: ${map.toFixed(2)} ms the map, ${figures.toFixed(2)} ms the same figures alone`);
  console.log(
    `  ${nothing.toFixed(2)} ms of both are spent elsewhere; the map costs ${times.toFixed(2)} times its figures`,
  );
}
