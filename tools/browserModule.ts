import type { Browser, Page } from 'playwright-core';
import { build, type Rolldown } from 'vite';

/** Bundles a module of ours, and answers what opens it in a page. Its exports are to be put on `globalThis` by itself. */
export async function browserModule(browser: Browser, entry: string): Promise<() => Promise<Page>> {
  const bundles = (await build({
    logLevel: 'warn',
    build: {
      write: false,
      lib: { entry, formats: ['es'] },
      rolldownOptions: { output: { codeSplitting: false } },
    },
  })) as Rolldown.RolldownOutput[];
  const content = bundles[0].output[0].code;
  return async () => {
    const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
    page.on('pageerror', (error) => console.error(error));
    page.on('console', (line) => line.type() !== 'debug' && console.log(line.text()));
    await page.setContent('<!doctype html><canvas></canvas>');
    await page.addScriptTag({ content, type: 'module' });
    return page;
  };
}
