/*
 * Loads the game page from a local Vite server, prints its console output and errors, and saves a
 * screenshot.
 */
import { createServer } from 'vite';
import { openBrowser } from './browser';

const s = await createServer({ server: { port: 5199, host: '127.0.0.1' } });
await s.listen();
const b = await openBrowser();
const p = await b.newPage({ viewport: { width: 720, height: 1280 } });
p.on('console', (m) => console.log(m.type(), m.text()));
p.on('pageerror', (e) => console.log('ERR', e.message, e.stack?.slice(0, 600)));
await p.goto('http://127.0.0.1:5199/');
// A timeout is only printed, so there is a picture even if the page never gets ready.
await p.waitForFunction('globalThis.ready', undefined, { timeout: 20000 }).catch((e) => console.log(String(e)));
await p.waitForTimeout(700);
await p.screenshot({ path: '/tmp/shot.png' });
process.exit(0);
