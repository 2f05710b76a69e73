/*
 * Starts a browser process and steers it over a WebSocket with the DevTools protocol. Requests
 * carry a number, and the answer with the same number settles the waiting promise. Each tab has a
 * session of its own on the shared connection. `close` must run at the end, since it also removes
 * the temporary profile.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { WebSocket } from 'ws';
import { needBrowser } from '../../tools/system';

type Answer = { id: number; result?: Record<string, never>; error?: { message: string } };

/** A browser whose tabs hide each other. Playwright keeps all of its pages in the foreground. */
export class TabbedBrowser {
  private readonly waiting = new Map<number, (answer: Answer) => void>();
  private sent = 0;

  private constructor(
    private readonly process: ChildProcess,
    private readonly folder: string,
    private readonly line: WebSocket,
  ) {
    line.on('message', (text) => {
      // Events of the protocol have no id, so they find no waiting request and are dropped.
      const answer = JSON.parse(String(text)) as Answer;
      this.waiting.get(answer.id)?.(answer);
      this.waiting.delete(answer.id);
    });
  }

  static async start(): Promise<TabbedBrowser> {
    const folder = mkdtempSync(join(tmpdir(), 'tabs-'));
    // Port 0 lets the system pick a free one, so the address has to be read from what the browser
    // prints.
    const flags = ['--headless', '--no-sandbox', '--no-first-run', '--remote-debugging-port=0', '--mute-audio'];
    const drawing = ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'];
    const child = spawn(needBrowser(), [...flags, ...drawing, `--user-data-dir=${folder}`], {
      stdio: ['ignore', 'ignore', 'pipe'],
    });
    let said = '';
    for await (const part of child.stderr) {
      said += part;
      const address = /ws:\/\/\S+/.exec(said);
      if (!address) continue;
      const line = new WebSocket(address[0]);
      await once(line, 'open');
      return new TabbedBrowser(child, folder, line);
    }
    // Reached when the error output ends before an address has appeared, for example because the
    // browser quit.
    throw new Error(`The browser did not start: ${said}`);
  }

  private async send(method: string, params: object, sessionId?: string): Promise<Record<string, never>> {
    const id = ++this.sent;
    const answer = await new Promise<Answer>((resolve) => {
      this.waiting.set(id, resolve);
      this.line.send(JSON.stringify({ id, method, params, sessionId }));
    });
    if (answer.error) throw new Error(`${method}: ${answer.error.message}`);
    return answer.result!;
  }

  /** Opens a tab in front of the others. */
  async open(url: string): Promise<Tab> {
    const { targetId } = await this.send('Target.createTarget', { url });
    // With `flatten`, messages for the tab use the same connection and differ only by their
    // `sessionId`.
    const { sessionId } = await this.send('Target.attachToTarget', { targetId, flatten: true });
    return {
      toFront: async () => void (await this.send('Target.activateTarget', { targetId })),
      evaluate: async <T>(expression: string) => {
        const { result } = await this.send(
          'Runtime.evaluate',
          { expression, returnByValue: true, awaitPromise: true },
          sessionId,
        );
        return (result as { value: T }).value;
      },
    };
  }

  async close(): Promise<void> {
    // Listening starts before the request, so that a quick exit is not missed.
    const ended = once(this.process, 'exit');
    // Sent without waiting for an answer, as the exit is the sign of success. `send` counts from
    // 1, so 0 is free.
    this.line.send(JSON.stringify({ id: 0, method: 'Browser.close' }));
    await ended;
    // The browser writes to its profile until it exits, so the folder goes last, with retries for
    // files still in use.
    rmSync(this.folder, { recursive: true, force: true, maxRetries: 9 });
  }
}

export interface Tab {
  toFront(): Promise<void>;
  evaluate<T>(expression: string): Promise<T>;
}
