import { parseArgs } from 'node:util';
import { openBrowser } from './browser';
import { enterGame, tap } from './hand';
import { play } from './play';

// Draws windows in a real browser: npm run shot -- PetMainView 'PetInfoView[1,2]' [--tall] [--out FILE] [--tap x,y …]
// What stands in brackets is what the window opens with. Of several windows each one has a picture of its own, named after it.
// With --in a new player enters the game first: npm run shot -- --in --gm 'give 4 500' --do MainPanel.boxLayer --wait 3000
const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    in: { type: 'boolean', default: false },
    /** Lines of the GM console that are sent before, such as "give 1 5000". They need --in. */
    gm: { type: 'string', multiple: true, default: [] },
    /** JavaScript that runs in the page before the taps. */
    run: { type: 'string', multiple: true, default: [] },
    /** Parts of windows that are tapped one after the other, such as "MainPanel.emojiBtn". */
    do: { type: 'string', multiple: true, default: [] },
    tap: { type: 'string', multiple: true, default: [] },
    /** Lets the guides of a new player begin; they keep taps on other things away. */
    guide: { type: 'boolean', default: false },
    tall: { type: 'boolean', default: false },
    /** What follows the address, such as "host=douyin". */
    query: { type: 'string', default: '' },
    wait: { type: 'string', default: '800' },
    out: { type: 'string', default: '/tmp/shot.png' },
    log: { type: 'boolean', default: false },
  },
});

// Pictures are also taken while somebody works on the code.
const game = await play({ live: false });
const browser = await openBrowser();
try {
  const page = await browser.newPage({ viewport: { width: 720, height: values.tall ? 1560 : 1280 } });
  page.on('pageerror', (error) => console.error(error.stack ?? error.message));
  page.on('console', (message) => {
    if (values.log || ['error', 'warning'].includes(message.type())) console.log(message.type(), message.text());
  });
  // A picture needs no sixty frames a second.
  await page.addInitScript(() => {
    const draw = globalThis.requestAnimationFrame.bind(globalThis);
    globalThis.requestAnimationFrame = (run) => setTimeout(() => draw(run), 40) as unknown as number;
  });
  page.on('dialog', (dialog) => void dialog.accept());
  if (!values.in) await page.addInitScript(() => localStorage.setItem('HAS_SHOW_AGREEMENT', '1'));
  await page.goto(`${game.url}?showLog=1&${values.query}`);
  if (values.in) {
    await enterGame(page);
    if (!values.guide)
      await page.evaluate('GameModules.GuideUtil.HideGuideHand(); GameModules.GuideUtil.Start = () => {}');
    const { server } = game;
    for (const { account } of server.players.values()) if (account) server.accounts.get(account)!.isGM = true;
  }
  for (const line of values.gm) await page.evaluate(`GameModules.SendGM(${JSON.stringify(line)})`);
  for (const script of values.run) await page.evaluate(script);
  // The login stays below: by then all tables and skins are there.
  await page.waitForFunction('globalThis.GameModules?.ViewManager?.currOpenNum()', undefined, { timeout: 90_000 });
  await page.waitForTimeout(500);
  for (const wanted of positionals.length ? positionals : ['']) {
    const [, name, args = '[]'] = /^(\w*)(\[.*\])?$/.exec(wanted) ?? [];
    if (name) await page.evaluate(`void GameModules.ViewManager.open(registry.find('${name}'), ...${args})`);
    for (const step of values.do) {
      const [window, ...part] = step.split('.');
      await tap(page, window, part.join('.'));
    }
    await page.waitForTimeout(Number(values.wait));
    for (const place of values.tap) {
      const [x, y] = place.split(',').map(Number);
      await page.mouse.click(x, y);
      await page.waitForTimeout(Number(values.wait));
    }
    const path = positionals.length > 1 ? values.out.replace(/(\.\w+)?$/, `-${wanted}$1`) : values.out;
    await page.screenshot({ path });
    console.log(path);
    if (name) await page.evaluate(`GameModules.ViewManager.close(registry.find('${name}'))`);
  }
} finally {
  await browser.close();
  await game.close();
}
process.exit(0);
