/*
 * Opens the release in a page that acts as the host and checks the path from launcher to
 * subpackage to running game. `HOST` fetches files as text, wraps each in a function and runs it
 * at its first `require`, with paths resolved from the requiring file. The test then sends a wheel
 * movement and a launch option through the host's objects and looks for both in the game.
 */
import '../src/engine/headless';
import { readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { listen } from '../sandbox/listen';
import { openBrowser } from '../tools/browser';
import { builtTables } from '../tools/build/tables';
import { place } from '../tools/hand';
import { staticFiles } from '../tools/staticFiles';

/** Simulates a host without ES modules and `eval`. It loads the files of a package when the game asks for the package. */
const HOST = `<!doctype html><meta charset="utf-8"><canvas></canvas><script>
  const files = {};
  const modules = {};
  const load = async (...names) => {
    for (const name of names) {
      const script = document.createElement('script');
      const code = await (await fetch('/subpackages/' + name)).text();
      script.textContent = 'files["' + name + '"] = (require, module, exports) => {' + code + '\\n}';
      document.head.append(script);
    }
  };
  const requireFrom = (place) => (path) => {
    const name = new URL(path, 'http://host/' + place).pathname.slice(1);
    if (!modules[name]) {
      const module = (modules[name] = { exports: {} });
      files[name](requireFrom(name), module, module.exports);
    }
    return modules[name].exports;
  };
  const packages = { mainjs: ['mainjs/game.js', 'mainjs/features.js'], cfg: [] };
  globalThis.HOST_KIND = 'wechat';
  globalThis.wx = { onWheel: (listener) => (globalThis.turnWheel = listener) };
  globalThis.platform = {
    launchOptions: { query: { channel: 77 } },
    getDevice: async () => ({}),
    async loadSubPackage(name) {
      await load(...packages[name]);
      if (packages[name].length) requireFrom('')('./' + name + '/game.js');
    },
  };
  load(...MAIN).then(() => requireFrom('')('./launcher.js'));
</script>`;

test('a host without ES modules loads the game as a subpackage, with all features', async () => {
  const tables = builtTables();
  const folder = process.env.OPEN_RELEASE!;
  // The folder is not read recursively, so the files in `mainjs` are left out here and arrive only
  // through `loadSubPackage`.
  const main = readdirSync(`${folder}/subpackages`).filter((file) => file.endsWith('.js'));
  const game = await listen({ port: 0, tables, files: staticFiles(folder) });
  const browser = await openBrowser();
  const page = await browser.newPage();
  const faults: string[] = [];
  page.on('pageerror', ({ message }) => faults.push(message));
  // The page is answered here but has the server's address, so its fetches of `/subpackages/` stay
  // within one origin. The policy permits inline scripts, but neither `eval` nor script files,
  // which is why `HOST` puts fetched code into script elements as text.
  await page.route('**/host.html', (route) =>
    route.fulfill({
      contentType: 'text/html',
      headers: { 'Content-Security-Policy': "script-src 'unsafe-inline'" },
      body: HOST.replace('MAIN', JSON.stringify(main)),
    }),
  );
  await page.goto(`${game.url}host.html`);
  await place(page, 'AgreementBox', 'confirmBtn');
  await page.waitForFunction("registry.find('MainPanel')");
  // `turnWheel` is the listener that the game gave to `wx.onWheel`. The distances are returned
  // right after the call, so the stage must dispatch its event synchronously. The 30 has to arrive
  // unchanged, and 77 is the channel from `launchOptions`.
  const turned = await page.evaluate(`(() => {
    const distances = [];
    Main.Instance.stage.addEventListener('mouseWheel', ({ deltaY }) => distances.push(deltaY));
    turnWheel({ x: 50, y: 50, deltaX: 0, deltaY: 30 });
    return distances;
  })()`);
  expect([turned, await page.evaluate('AppInfo.ChannelID')]).toEqual([[30], 77]);
  expect(await page.evaluate('typeof Platform2GameUtil.platformSendEventToGame')).toBe('function');
  await browser.close();
  await game.close();
  // Checked last, so that errors from any earlier step count.
  expect(faults).toEqual([]);
});
