import { parseArgs } from 'node:util';
import { openBrowser } from './browser';
import { play } from './play';

// Draws a window in a real browser: npm run shot -- PetMainView [--args '[1,2]'] [--tall] [--out FILE] [--tap x,y …]
const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    args: { type: 'string', default: '[]' },
    /** Texts of the GM console that are sent before, such as "item 1 5000". */
    gm: { type: 'string', multiple: true, default: [] },
    tap: { type: 'string', multiple: true, default: [] },
    tall: { type: 'boolean', default: false },
    wait: { type: 'string', default: '800' },
    out: { type: 'string', default: '/tmp/shot.png' },
    log: { type: 'boolean', default: false },
  },
});

const game = await play();
const browser = await openBrowser();
try {
  const page = await browser.newPage({ viewport: { width: 720, height: values.tall ? 1560 : 1280 } });
  page.on('pageerror', (error) => console.error(error.stack ?? error.message));
  page.on('console', (message) => {
    if (values.log || ['error', 'warning'].includes(message.type())) console.log(message.type(), message.text());
  });
  await page.goto(`${game.url}?showLog=1`);
  const [name] = positionals;
  if (name) {
    // The login stays below: by then all tables and skins are there.
    await page.waitForFunction('globalThis.GameModules?.ViewManager?.currOpenNum()', undefined, { timeout: 30_000 });
    await page.waitForTimeout(500);
    await page.evaluate(`void GameModules.ViewManager.open(registry.find('${name}'), ...${values.args})`);
  }
  await page.waitForTimeout(Number(values.wait));
  for (const place of values.tap) {
    const [x, y] = place.split(',').map(Number);
    await page.mouse.click(x, y);
    await page.waitForTimeout(Number(values.wait));
  }
  await page.screenshot({ path: values.out });
  console.log(values.out);
} finally {
  await browser.close();
  await game.close();
}
process.exit(0);
