import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { openBrowser } from '../tools/browser';
import { testNewPlayer } from './start/newPlayer';

// The game server sends only what it must.
testNewPlayer('a release with its resources on another server', { packed: true, lean: true });

test('a browser that is too old for the game is told so', async () => {
  const browser = await openBrowser();
  const page = await browser.newPage();
  const html = readFileSync(join(process.env.OPEN_RELEASE!, 'index.html'), 'utf8');
  // A function is missing, so that only the first screen works, or the browser does not understand the files.
  for (const [removed, body] of [
    ['delete Array.prototype.findLast', '__RemoveLoading()'],
    ['', 'let a = @;'],
  ]) {
    await page.route('http://game.test/**', (route) =>
      route.request().url().endsWith('.js')
        ? route.fulfill({ contentType: 'text/javascript', body })
        : route.fulfill({ contentType: 'text/html', body: html.replace('<script>', `<script>${removed};`) }),
    );
    await page.goto('http://game.test/');
    await page.getByText('浏览器版本过低').waitFor();
  }
  // An error in the operator's own script says nothing about the browser.
  await page.route('http://game.test/**', (route) =>
    route.request().url().endsWith('.js')
      ? route.fulfill({ contentType: 'text/javascript', body: '' })
      : route.fulfill({
          contentType: 'text/html',
          body: html.replace('</body>', '<script>let a = @;</script></body>'),
        }),
  );
  const fault = page.waitForEvent('pageerror');
  await page.goto('http://game.test/');
  await fault;
  expect(await page.getByText('浏览器版本过低').count()).toBe(0);
  await browser.close();
});
