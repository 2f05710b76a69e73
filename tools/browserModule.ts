import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Browser, Frame, Page } from 'playwright-core';
import { build, type Rolldown } from 'vite';

/** Bundles a module and its imports into one script. */
export async function bundled(entry: string): Promise<string> {
  const bundles = (await build({
    logLevel: 'warn',
    build: {
      write: false,
      lib: { entry, formats: ['es'] },
      rolldownOptions: { output: { codeSplitting: false } },
    },
  })) as Rolldown.RolldownOutput[];
  return `${bundles[0].output[0].code}\nglobalThis.moduleHasRun = true;`;
}

/** Serves a page that runs a module, for browsers that need an address. */
export async function servedModule(entry: string): Promise<{ url: string; close(): void }> {
  const code = await bundled(entry);
  const server = createServer((request, response) => {
    const isCode = request.url === '/module.js';
    response.setHeader('Content-Type', isCode ? 'text/javascript' : 'text/html');
    response.end(isCode ? code : '<!doctype html><canvas></canvas><script type="module" src="module.js"></script>');
  }).listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  return { url: `http://127.0.0.1:${port}/`, close: () => void server.close() };
}

async function newPage(browser: Browser, content: string): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  page.on('pageerror', (error) => console.error(error));
  // Ignores the browser's messages about software rendering.
  page.on('console', (line) => line.text().includes('GL Driver Message') || console.log(line.text()));
  await page.setContent(`<!doctype html>${content}`);
  return page;
}

async function run(code: string, place: Page | Frame): Promise<void> {
  await place.addScriptTag({ content: code, type: 'module' });
  await place.waitForFunction('globalThis.moduleHasRun');
}

/** Runs a module in a page. The module must make its exports available on `globalThis` itself. */
export async function browserModule(browser: Browser, entry: string): Promise<Page> {
  const page = await newPage(browser, '<canvas></canvas>');
  await run(await bundled(entry), page);
  return page;
}

/**
 * Runs a module several times in one page. All runs share a thread, so that their speeds can be compared independently of other load on the
 * machine.
 */
export async function browserModules(browser: Browser, entry: string, count: number): Promise<Frame[]> {
  const page = await newPage(browser, '<iframe></iframe>'.repeat(count));
  const frames = page.frames().slice(1);
  const code = await bundled(entry);
  for (const frame of frames) await run(code, frame);
  return frames;
}
