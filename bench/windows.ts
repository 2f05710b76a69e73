// Checks that closed windows leave nothing in memory: node --import @oxc-node/core/register bench/windows.ts
import { openBrowser } from '../tools/browser';
import { browserModule } from '../tools/browserModule';

const WINDOWS = Number(process.argv[2] ?? 10_000);

const browser = await openBrowser();
const page = await browserModule(browser, 'bench/windows/page.ts');
const session = await page.context().newCDPSession(page);
await page.evaluate('prepare()');

/**
 * The order matters: the windows are closed first, then garbage is collected, and only then is the
 * heap read. The size is rounded to a tenth, so 12,345,678 bytes give 12.3.
 */
async function left(windows: number): Promise<Record<string, number>> {
  const counts = (await page.evaluate(`run(${windows})`)) as Record<string, number>;
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  return { ...counts, megabytes: Math.round(usedSize / 1e5) / 10 };
}

/**
 * The first 500 windows fill whatever is created only once, so the second run should add nothing.
 * The heap may still grow by less than 2 MB.
 */
const before = await left(500);
const after = await left(WINDOWS);
await browser.close();
console.log(`After 500 windows: ${JSON.stringify(before)}`);
console.log(`After ${WINDOWS} more: ${JSON.stringify(after)}`);
const clean =
  after.textures <= before.textures && after.tickers <= before.tickers && after.megabytes - before.megabytes < 2;
process.exit(clean ? 0 : 1);
