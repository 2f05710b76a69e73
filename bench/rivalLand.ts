// Frame time of a rival map with 60 players, compared with drawing only their avatars:
// node --import @oxc-node/core/register bench/rivalLand.ts
import { openBrowser } from '../tools/browser';
import { enterGame } from '../tools/hand';
import { play } from '../tools/play';

const MOST = 2;

const game = await play({ live: false });
const browser = await openBrowser();
const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
page.on('pageerror', (error) => console.error(error));
// Draw only some of the frames, so that the page starts quickly on a busy machine.
await page.addInitScript(() => {
  const draw = globalThis.requestAnimationFrame.bind(globalThis);
  globalThis.requestAnimationFrame = (run) => setTimeout(() => draw(run), 60) as unknown as number;
});
await page.goto(game.url);
await enterGame(page);
const { server } = game;
for (const { account } of server.players.values()) if (account) server.accounts.get(account)!.isGM = true;
for (const line of ['level 45', 'give 310 50', 'rivals 2']) {
  await page.evaluate(`GameModules.SendGM(${JSON.stringify(line)})`);
  await page.waitForTimeout(2000);
}
const costs: Record<string, number> = await page.evaluate(
  "import('/bench/rivalLand/page.ts').then((page) => page.measure())",
);
for (const [scene, ms] of Object.entries(costs)) console.log(`${scene.padEnd(12)} ${ms.toFixed(2)} ms`);
const times = costs.people / costs.heads;
console.log(`${times.toFixed(2)} times the bare heads (at most ${MOST})`);
if (times > MOST) process.exitCode = 1;
await browser.close();
await game.close();
process.exit();
