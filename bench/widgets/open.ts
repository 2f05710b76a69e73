import type { Browser, Page } from 'playwright-core';
import type { SceneName } from './page';

/** Opens the game in a new page and prepares a scene of widgets. */
export async function openWidgets(browser: Browser, url: string, name: SceneName): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  page.on('pageerror', (error) => console.error(error));
  await page.goto(url);
  await page.waitForFunction('globalThis.GameModules?.ViewManager?.currOpenNum()');
  await page.evaluate('Main.Instance.features');
  await page.evaluate(`import('/bench/widgets/page.ts')`);
  await page.evaluate(`prepare('${name}')`);
  return page;
}
