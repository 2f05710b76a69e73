import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Browser, Page, Request } from 'playwright-core';
import type { Listening } from '../../sandbox/listen';
import { openBrowser } from '../browser';
import { build } from '../build';
import { root } from '../files';
import { enterGame, place, press, tap } from '../hand';
import { bundle, play } from '../play';
import type { Wishes } from './wishes';

type Tell = (line: string) => void;

/** The intervals in ms at which a waiting page and an active one are drawn, to save processor time. */
const [RESTING, DRAWING] = [15_000, 60];
const CHANGED = 300;
/** Maximum time in ms to wait for the pictures of a window. */
const LONGEST_LOAD = 15_000;

interface GamePage {
  /** Sets the time between two frames in ms. */
  setPace(ms: number): void;
  theme: { add(skins: object): void };
}

const listOfPictures = (): string =>
  ['default.res.json', 'default.res_features.json']
    .map((list) => readFileSync(join(root, 'resource', list), 'utf8'))
    .join();

const setPace = (page: Page, pace: number): Promise<void> =>
  page.evaluate((ms) => (globalThis as unknown as GamePage).setPace(ms), pace);

/** Draws windows of the game in a real browser. */
export class Studio {
  private tell: Tell = console.log;
  /** By the options that must be set before the game starts. */
  private readonly pages = new Map<string, Page>();
  private readonly old = new Set<Page>();
  /** Files that the pages are loading. */
  private readonly loading = new Set<Request>();

  private constructor(
    private readonly game: Listening,
    private readonly browser: Browser,
  ) {}

  static async open(packed = false): Promise<Studio> {
    const [game, browser] = await Promise.all([play({ bundled: true, packed, openToTools: true }), openBrowser()]);
    return new Studio(game, browser);
  }

  async close(): Promise<void> {
    await this.browser.close();
    await this.game.close();
  }

  /** Applies saved changes. Skins are updated in the running game; after code changes the pages are reloaded with the same players. */
  async renew(onlySkins: boolean): Promise<void> {
    const pictures = listOfPictures();
    for (const fault of await build()) this.tell(fault);
    const skins = JSON.parse(readFileSync(join(root, 'resource/default.thm.json'), 'utf8'));
    const running = [...this.pages.values()].filter((page) => !this.old.has(page));
    if (onlySkins && listOfPictures() === pictures)
      for (const page of running)
        await page.evaluate((skins) => (globalThis as unknown as GamePage).theme.add(skins), skins);
    else {
      await bundle();
      for (const page of running) this.old.add(page);
    }
  }

  /** Draws the windows. If there are several, each picture is named after its window. */
  async draw(wishes: Wishes, tell: Tell): Promise<void> {
    this.tell = tell;
    const page = await this.pageFor(wishes);
    await setPace(page, DRAWING);
    try {
      for (const line of wishes.gm) {
        const refusal = await page.evaluate(`GameModules.SendGM(${JSON.stringify(line)})`);
        if (refusal) tell(`Not done: ${line} (${refusal})`);
      }
      // The effects of a command are visible a few frames later.
      if (wishes.gm.length) await page.waitForTimeout(CHANGED);
      for (const script of wishes.run) await page.evaluate(script);
      for (const wanted of wishes.windows.length ? wishes.windows : ['']) {
        const path = wishes.windows.length > 1 ? wishes.out.replace(/(\.\w+)?$/, `-${wanted}$1`) : wishes.out;
        await this.drawOne(page, wanted, path, wishes);
        tell(path);
      }
    } finally {
      await setPace(page, RESTING);
    }
  }

  private async drawOne(page: Page, wanted: string, path: string, wishes: Wishes): Promise<void> {
    const [, name, args = '[]'] = /^(\w*)(\[.*\])?$/.exec(wanted) ?? [];
    if (name) {
      const opened = await page.evaluate(`!!GameModules.ViewManager.open(registry.find('${name}'), ...${args})`);
      if (!opened) this.tell(`${name} did not open; the picture may say why`);
    }
    for (const step of wishes.do) {
      const [window, ...part] = step.split('.');
      await tap(page, window, part.join('.'));
    }
    await page.waitForTimeout(Number(wishes.wait));
    for (const spot of wishes.tap) {
      const [x, y] = spot.split(',').map(Number);
      await page.mouse.click(x, y);
      await page.waitForTimeout(Number(wishes.wait));
    }
    await this.loaded(page);
    await page.screenshot({ path });
    if (name) await page.evaluate(`GameModules.ViewManager.close(registry.find('${name}'))`);
  }

  /** Waits until all pictures of the window have been loaded, and for two more frames in which they are drawn. */
  private async loaded(page: Page): Promise<void> {
    for (let waited = 0; this.loading.size && waited < LONGEST_LOAD; waited += CHANGED)
      await page.waitForTimeout(CHANGED);
    await page.waitForTimeout(2 * DRAWING);
  }

  private async pageFor(wishes: Wishes): Promise<Page> {
    const { in: inGame, tall, wide, query, guide } = wishes;
    const kind = JSON.stringify([inGame, tall, wide, query, guide]);
    let page = this.pages.get(kind);
    if (!page) {
      page = await this.newPage(wishes);
      await this.start(page, wishes, async () => void (await enterGame(page!, press)));
      this.pages.set(kind, page);
    } else if (this.old.delete(page))
      await this.start(page, wishes, async () => {
        await press(page!, 'LoginToken', 'loginBtn');
        await place(page!, 'MainPanel', 'boxLayer');
      });
    return page;
  }

  /** Each page has its own player. */
  private async newPage({ in: inGame, tall, wide, log }: Wishes): Promise<Page> {
    const page = await this.browser.newPage({ viewport: { width: wide ? 960 : 720, height: tall ? 1560 : 1280 } });
    page.on('pageerror', (error) => this.tell(error.stack ?? error.message));
    page.on('console', (message) => {
      if (log || ['error', 'warning'].includes(message.type())) this.tell(`${message.type()} ${message.text()}`);
    });
    page.on('request', (request) => this.loading.add(request));
    page.on('requestfinished', (request) => this.loading.delete(request));
    page.on('requestfailed', (request) => this.loading.delete(request));
    page.on('dialog', (dialog) => void dialog.accept());
    await page.addInitScript((pace) => {
      const draw = globalThis.requestAnimationFrame.bind(globalThis);
      let waiting: FrameRequestCallback[] = [];
      let timer: ReturnType<typeof setTimeout> | undefined;
      const wait = (): void => {
        timer = setTimeout(() => {
          for (const run of waiting) draw(run);
          waiting = [];
        }, pace);
      };
      globalThis.requestAnimationFrame = (run) => {
        if (!waiting.length) wait();
        return waiting.push(run);
      };
      const setPace = (ms: number): void => {
        pace = ms;
        clearTimeout(timer);
        wait();
      };
      Object.assign(globalThis, { setPace });
    }, DRAWING);
    if (!inGame) await page.addInitScript(() => localStorage.setItem('HAS_SHOW_AGREEMENT', '1'));
    return page;
  }

  private async start(page: Page, { in: inGame, query, guide }: Wishes, enter: () => Promise<void>): Promise<void> {
    await page.goto(`${this.game.url}?showLog=1&debug=1&${query}`);
    if (inGame) {
      await enter();
      if (!guide) {
        await page.evaluate('GameModules.GuideUtil.HideGuideHand(); GameModules.GuideUtil.Start = () => {}');
        // Suppresses the window that announces new features after a level change.
        await page.evaluate("registry.find('UnlockNewSystemView').Open = () => {}");
      }
      const { server } = this.game;
      for (const { account } of server.players.values()) if (account) server.accounts.get(account)!.isGM = true;
    }
    // The login screen stays open below the windows.
    await page.waitForFunction('globalThis.GameModules?.ViewManager?.currOpenNum()');
    await page.evaluate('Main.Instance.features');
    await page.waitForTimeout(500);
  }
}
