/*
 * Starts a virtual screen and a WebKit driver as child processes and steers one browser window
 * through the driver's HTTP interface. `start` brings up the screen, then the driver, then a
 * session, whose address `send` puts before each later command. Scripts and their results travel
 * as JSON, so only plain data passes in either direction. Whoever starts a page must close it,
 * because `close` ends both processes.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { PATIENCE } from '../../tools/browser';

type Script<A> = string | ((argument: A) => unknown);

/** Polling interval in ms. */
const EVERY = 100;
/** Window size including the browser's toolbar. The page has 720 × 1280 px. */
const WINDOW = { x: 0, y: 0, width: 720, height: 1318 };

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as { port: number };
  server.close();
  return port;
}

/**
 * A page in WebKit, controlled by WebDriver on a separate screen. It has the members of Playwright's page that
 * `tools/hand.ts` uses.
 */
export class WebKitPage {
  private address = '';
  private open = '';

  private constructor(private readonly programs: ChildProcess[]) {}

  static async start(): Promise<WebKitPage> {
    const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '900x1400x24', '-nolisten', 'tcp'], {
      stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
    });
    // Xvfb chooses a display itself and writes its number to descriptor 3, the fourth entry of
    // `stdio`. The driver needs that number: "99" and a line break become `:99`.
    const [display] = await once(screen.stdio[3]!, 'data');
    const port = await freePort();
    const env = { ...process.env, DISPLAY: `:${String(display).trim()}`, GDK_BACKEND: 'x11' };
    const driver = spawn('WebKitWebDriver', ['--host=127.0.0.1', `--port=${port}`], { env, stdio: 'ignore' });
    const page = new WebKitPage([driver, screen]);
    try {
      await page.connect(`http://127.0.0.1:${port}/session`);
    } catch (error) {
      await page.close();
      throw error;
    }
    return page;
  }

  /**
   * Retries until the driver answers. The new session id then extends the address, for example
   * from `/session` to `/session/abc`, which also ends the loop.
   */
  private async connect(driver: string): Promise<void> {
    this.address = driver;
    for (const end = Date.now() + PATIENCE; this.address === driver; )
      try {
        const { sessionId } = await this.send<{ sessionId: string }>('', { capabilities: {} });
        this.address += `/${sessionId}`;
      } catch (error) {
        // Only a failed connection causes a `TypeError`: the driver is not listening yet.
        if (!(error instanceof TypeError) || Date.now() > end) throw error;
        await wait(EVERY);
      }
    await this.send('/timeouts', { script: PATIENCE, pageLoad: PATIENCE });
    await this.send('/window/rect', WINDOW);
  }

  /**
   * Commands with a body are posted, those without one are sent as DELETE. So an empty command
   * creates the session when it has a body and ends it when it has none.
   */
  private async send<T>(command: string, body?: object): Promise<T> {
    const method = body ? 'POST' : 'DELETE';
    const answer = await fetch(this.address + command, { method, body: body && JSON.stringify(body) });
    const { value } = (await answer.json()) as { value: T };
    if (!answer.ok) throw new Error(JSON.stringify(value));
    return value;
  }

  async goto(url: string): Promise<void> {
    this.open = url;
    await this.send('/url', { url });
  }

  url(): string {
    return this.open;
  }

  async evaluate<T, A = unknown>(script: Script<A>, argument?: A): Promise<T> {
    // A function is sent as its source text, so it cannot use variables from its surroundings,
    // only its argument. An omitted argument arrives as null, because JSON has no undefined.
    const code = typeof script === 'string' ? script : `(${script})(...given)`;
    const run = `const [given, done] = arguments;
      (async () => (${code}))().then((value) => done({ value }), (error) => done({ fault: String(error) + error.stack }));`;
    const answer = await this.send<{ value: T; fault?: string }>('/execute/async', { script: run, args: [[argument]] });
    if (answer.fault) throw new Error(answer.fault);
    return answer.value;
  }

  async waitForFunction<T, A = unknown>(script: Script<A>, argument?: A): Promise<{ jsonValue(): Promise<T> }> {
    for (const end = Date.now() + PATIENCE; Date.now() < end; await wait(EVERY)) {
      // An error in the script ends the waiting at once; only a falsy value leads to another
      // attempt.
      const value = await this.evaluate<T, A>(script, argument);
      if (value) return { jsonValue: async () => value };
    }
    throw new Error(`This did not become true: ${script}`);
  }

  waitForTimeout = (ms: number): Promise<void> => wait(ms);

  readonly mouse = {
    click: (x: number, y: number): Promise<void> =>
      this.send('/actions', {
        actions: [
          {
            type: 'pointer',
            id: 'mouse',
            actions: [
              { type: 'pointerMove', duration: 0, origin: 'viewport', x, y },
              { type: 'pointerDown', button: 0 },
              { type: 'pause', duration: 50 },
              { type: 'pointerUp', button: 0 },
            ],
          },
        ],
      }),
  };

  async close(): Promise<void> {
    // The session may not exist if `connect` failed. The error is ignored, so that the processes
    // are ended anyway.
    await this.send('').catch(() => {});
    for (const program of this.programs) program.kill();
  }
}
