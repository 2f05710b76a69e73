/*
 * Checks the built game at its edges in a real browser: the message shown without WebGL, and which
 * names the packed page leaves global.
 */
import { expect, test } from 'vitest';
import { openBrowser } from '../tools/browser';
import { play } from '../tools/play';

test('a player whose browser cannot run the game sees a message', async () => {
  const [browser, game] = [await openBrowser(), await play({ bundled: true })];
  const page = await browser.newPage();
  // The script has to be added before `goto`, so that it runs ahead of the game's own. It refuses
  // "webgl" and "webgl2" but passes other kinds, such as "2d", on to the real method.
  await page.addInitScript(() => {
    const get = HTMLCanvasElement.prototype.getContext as (kind: string) => unknown;
    Object.assign(HTMLCanvasElement.prototype, {
      getContext(kind: string) {
        return kind.startsWith('webgl') ? null : get.call(this, kind);
      },
    });
  });
  await page.goto(game.url);
  await page.getByText('浏览器版本过低，或不支持WebGL').waitFor();
  await browser.close();
  await game.close();
});

test("the published page does not expose the game's objects, also with debug parameters", async () => {
  const [browser, game] = [await openBrowser(), await play({ packed: true })];
  const page = await browser.newPage();
  await page.goto(`${game.url}?debug=1`);
  // `Main.Instance` has its members when the game's script has run.
  await page.waitForFunction('globalThis.Main?.Instance?.accountLogin');
  const open = await page.evaluate(
    "['GameModules', 'registry', 'LayerManager', 'stage'].filter((name) => name in globalThis)",
  );
  await browser.close();
  await game.close();
  // Compared after closing, so that a failure here leaves no browser or server running.
  expect(open).toEqual([]);
});
