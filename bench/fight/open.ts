/*
 * Starts the game and opens it in a browser page, then returns a function to run code there and
 * one to close both. Callers must await `close` at the end.
 */
import { openBrowser } from '../../tools/browser';
import { place } from '../../tools/hand';
import { play } from '../../tools/play';

/** Opens the game in a browser. `inPage` calls a function of `page.ts` there. */
export async function openFights() {
  const game = await play({ live: false });
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  page.on('pageerror', (error) => console.error(error));
  // Runs before the page's own scripts, so the entry exists when the game starts.
  await page.addInitScript(() => localStorage.setItem('HAS_SHOW_AGREEMENT', '1'));
  await page.goto(game.url);
  await place(page, 'LoginToken', 'registBtn');
  await page.evaluate('Main.Instance.features');
  return {
    // The call is inserted as source text, so arguments must be written as code, for example by
    // JSON.stringify.
    inPage: (call: string) => page.evaluate(`import('/bench/fight/page.ts').then((page) => page.${call})`),
    async close(): Promise<void> {
      await browser.close();
      await game.close();
    },
  };
}
