/*
 * Checks two ways in which a changed release reaches players. In the first test, one visitor comes
 * twice and resource files change in between; as the browser may keep every file for good, only
 * new file names can bring new content. In the second, the server is replaced while a page is
 * open, and a running payment has to hold back the notice. Both change temporary copies, because
 * other journeys use the built release.
 */
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { openBrowser } from '../tools/browser';
import { changeTables } from '../tools/changeTables';
import { enterGame, place, tap } from '../tools/hand';
import { play } from '../tools/play';
import { staticFiles } from '../tools/staticFiles';
import { addVersions, namesIn } from '../tools/versions';

/**
 * Goes through the box depth first and does not descend into a part that has text. The first text
 * found is the title.
 */
const TITLE = `(() => {
  const texts = [];
  const look = (part) => part.text ? texts.push(part.text) : part.children?.forEach(look);
  look(GameModules.ViewManager.getView(registry.find('AgreementBox')));
  return texts[0];
})()`;

test('players see changed files at their next visit, although a server for resources lets browsers keep all files', async () => {
  const dist = mkdtempSync(join(tmpdir(), 'release-'));
  cpSync(process.env.OPEN_RELEASE!, dist, { recursive: true });
  const pathOf = (file: string) => join(dist, 'resource', file);
  const asked: string[] = [];
  const files = staticFiles(join(dist, 'resource'), '/update/resource');
  const other = createServer((request, response) => {
    asked.push(request.url!);
    response.setHeader('Access-Control-Allow-Origin', '*');
    // The browser may reuse a file for a year without asking, so after the first visit `asked`
    // shows only files with names new to it.
    response.setHeader('Cache-Control', 'max-age=31536000, immutable');
    void files(request, response);
  });
  await new Promise<void>((done) => other.listen(0, '127.0.0.1', done));
  const { port } = other.address() as { port: number };
  const page = join(dist, 'index.html');
  const settings = `<script>GAME_SETTINGS = { updateEndpoints: { mainland: 'http://127.0.0.1:${port}' } }</script>`;
  // `replace` changes only the first match, so the settings stand before the page's first plain
  // script and are set when it runs.
  writeFileSync(page, readFileSync(page, 'utf8').replace('<script>', `${settings}<script>`));
  const game = await play({ dist });
  const browser = await openBrowser();
  // Both visits need the same context, since a new one would start with an empty cache.
  const visitor = await browser.newContext();
  const visit = async () => {
    asked.length = 0;
    const tab = await visitor.newPage();
    await tab.goto(game.url);
    await place(tab, 'AgreementBox', 'confirmBtn');
    const title = await tab.evaluate(TITLE);
    await tab.close();
    return title;
  };
  try {
    expect(await visit()).toBe('用户协议与隐私政策');
    // Each file is loaded once, also those that the page requests in advance.
    expect(asked.length).toBe(new Set(asked).size);

    const theme = 'default.thm.start.json';
    // `namesIn` leads from a file's plain name to its name in the release. The changed text is
    // written under the plain name, and `addVersions` must run before the new names can be looked
    // up.
    const skins = readFileSync(pathOf(namesIn(dist)[theme]), 'utf8');
    writeFileSync(pathOf(theme), skins.replaceAll('用户协议与隐私政策', '新的协议'));
    mkdirSync(pathOf('own'));
    cpSync(pathOf(namesIn(dist)['art/logo.png']), pathOf('own/sky.png'));
    // The entry gives the existing resource name `login_bg_png` another picture, so the next visit
    // has to request both `own.json` and the picture.
    const resources = [{ name: 'login_bg_png', type: 'image', url: 'own/sky.png' }];
    writeFileSync(pathOf('own.json'), JSON.stringify({ groups: [], resources }));
    expect(addVersions(dist)).toEqual([]);

    expect(await visit()).toBe('新的协议');
    const names = namesIn(dist);
    const isAsked = (file: string) => asked.includes(`/update/resource/${names[file]}`);
    expect([theme, 'own.json', 'own/sky.png'].filter(isAsked)).toHaveLength(3);
    // These files did not change and keep their names, so the browser takes them from its cache
    // and the server hears nothing.
    expect(
      ['default.res_start.bin', 'default.res_main.bin', 'start_tables.json', 'art/login_0.png'].filter(isAsked),
    ).toEqual([]);
  } finally {
    await browser.close();
    await game.close();
    other.close();
    rmSync(dist, { recursive: true });
  }
});

/**
 * Evaluated in the page, where it throws until the tables are loaded. The wait at the end of the
 * test therefore checks `ShopConfig` first.
 */
const PRICE = 'GameModules.Config.ShopConfig[1000101].cost[0].count';

test('players who are in the game during an update load the new release, but not during a payment', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'release-'));
  const [dist, dataDir] = [join(folder, 'dist'), join(folder, 'data')];
  cpSync(process.env.OPEN_RELEASE!, dist, { recursive: true });
  // The records lie outside `dist` and are passed to both servers, so the player still exists
  // after the restart.
  let game = await play({ dist, dataDir });
  const browser = await openBrowser();
  try {
    const page = await browser.newPage();
    await page.goto(game.url);
    await enterGame(page);
    const price = Number(await page.evaluate(PRICE));
    // `isPaying` is a counter, so the test adds one and later takes the same one away.
    await page.evaluate('GameModules.RechargeModel.isPaying++');
    await game.close();
    changeTables(dist, 'config.bin', ({ ShopConfig }) => {
      ShopConfig[1000101].cost[0].count = price + 30;
    });
    // The wait begins before the restart so that the response cannot be missed, and it has no time
    // limit. Only after this response does the absence of the notice mean something; earlier, the
    // page could not know of the new release.
    const looksForRelease = page.waitForResponse((response) => response.url() === game.url, { timeout: 0 });
    // The open page knows only the old address, so the new server must take the same port.
    game = await play({ dist, dataDir, port: Number(new URL(game.url).port) });
    await looksForRelease;
    await place(page, 'MainPanel', 'boxLayer');
    expect(await page.evaluate(`GameModules.ViewManager.isShow(registry.find('SessionNotice'))`)).toBe(false);
    await page.evaluate('GameModules.RechargeModel.isPaying--');
    await tap(page, 'SessionNotice', 'sureBtn');
    // During the reload `GameModules` is missing for a while, which counts as not yet. With a
    // price of 60, for example, the wait ends when the page shows 90.
    await page.waitForFunction(`globalThis.GameModules?.Config.ShopConfig && ${PRICE} === ${price + 30}`);
  } finally {
    await browser.close();
    await game.close();
    rmSync(folder, { recursive: true });
  }
});
