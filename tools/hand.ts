import type { Page } from 'playwright-core';
import { tellsOfGap } from './tests/missing';

/** Adds errors of a page, and its warnings about missing texts and pictures, to a list. */
export function hearFaults(page: Page, faults: string[]): void {
  page.on('pageerror', (error) => faults.push(error.stack ?? error.message));
  page.on('console', (line) => tellsOfGap(line.text()) && faults.push(line.text()));
}

interface Game {
  GameModules: {
    ViewManager: {
      isShow(type: unknown): boolean;
      getView(type: unknown): { isInit(): boolean; visible: boolean } | undefined;
    };
    RaidMgr: { mMapRaid?: { getMainRole(): { isLoaded: boolean } | undefined } };
  };
  registry: { find(name: string): unknown; get(name: string): unknown };
}

interface Point {
  x: number;
  y: number;
}

/** A part of a window as the page sees it. */
interface Part {
  width: number;
  height: number;
  stage: { stageWidth: number; stageHeight: number };
  localToGlobal(x: number, y: number): Point;
  dispatchEventWith(type: string): void;
}

const middleOf = ([name, path]: string[]): Point => {
  const { GameModules, registry } = globalThis as unknown as Game;
  let target = GameModules.ViewManager.getView(registry.find(name)) as unknown as Record<string, never>;
  for (const id of path.split('.')) {
    target = target[id];
    if (!target) throw new Error(`${name} has no part "${path}": "${id}" is missing`);
  }
  const part = target as unknown as Part;
  const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
  const screen = document.querySelector('canvas')!.getBoundingClientRect();
  return {
    x: Math.round(screen.left + (x * screen.width) / part.stage.stageWidth),
    y: Math.round(screen.top + (y * screen.height) / part.stage.stageHeight),
  };
};

/**
 * Waits until everything on the screen has moved for `ms`. This takes longer on a busy machine, where frames are rare: each moves it for at most
 * 100 ms.
 */
const pause = (page: Page, ms: number): Promise<unknown> => {
  const draw = (frames: number) =>
    new Promise<void>((done) => {
      const next = () => (frames-- ? requestAnimationFrame(next) : done());
      next();
    });
  return Promise.all([page.waitForTimeout(ms), page.evaluate(draw, Math.ceil(ms / 100))]);
};

/** Waits until a window is visible. Sufficient for a window that soon closes by itself. */
export async function opened(page: Page, window: string): Promise<void> {
  const shown = ([name]: string[]) => {
    const { GameModules, registry } = globalThis as unknown as Partial<Game>;
    const type = registry?.get(name);
    if (!GameModules?.ViewManager?.isShow(type)) return false;
    // The page's own start picture covers the first window until the background is loaded.
    if (document.querySelector('#splash')) return false;
    // While its pictures are loading, a window is hidden, or has no parts yet.
    const view = GameModules.ViewManager.getView(type)!;
    return view.isInit() && view.visible;
  };
  await page.waitForFunction(shown, [window]);
}

/** Waits until a window is open and no longer moves, then returns the screen position of the centre of one of its parts. */
export async function place(page: Page, window: string, part: string): Promise<Point> {
  await opened(page, window);
  for (let before: Point | undefined; ; ) {
    await pause(page, before ? 150 : 600);
    const now = await page.evaluate(middleOf, [window, part]);
    if (before?.x === now.x && before.y === now.y) return now;
    before = now;
  }
}

/** Taps a part of a window like a player, when the window is open: "MainPanel", "boxLayer.autoBtn". */
export async function tap(page: Page, window: string, part: string): Promise<void> {
  const { x, y } = await place(page, window, part);
  await page.mouse.click(x, y);
}

/** A faster alternative to `tap`: sends the tap event directly to the part when its window is open. */
export async function press(page: Page, window: string, part: string): Promise<void> {
  const pressed = ([name, path]: string[]) => {
    const { GameModules, registry } = globalThis as unknown as Partial<Game>;
    const type = registry?.get(name);
    const view = GameModules?.ViewManager?.isShow(type) ? GameModules.ViewManager.getView(type) : undefined;
    if (!view?.isInit()) return false;
    const target = (view as unknown as Record<string, Part>)[path];
    setTimeout(() => target.dispatchEventWith('touchTap'));
    return true;
  };
  await page.waitForFunction(pressed, [window, part]);
}

export type Account = [name: string, password: string];

/** Registers a new account and enters the game. */
export async function register(page: Page, by = tap): Promise<Account> {
  // The agreement is only shown in mainland China, and one host shows the second one itself.
  const abroad = page.url().includes('inChina=false');
  if (!abroad) await by(page, 'AgreementBox', 'confirmBtn');
  await by(page, 'LoginToken', 'registBtn');
  if (!abroad && !page.url().includes('host=wechat')) await by(page, 'AntiAddictionUI', 'confirmBtn');
  const offered = await page.waitForFunction(`(() => {
    const form = GameModules.ViewManager.getView(registry.find('RegistUI'));
    return form?.textPassword?.text && [form.textAccount.text, form.textPassword.text];
  })()`);
  await by(page, 'RegistUI', 'btn_login');
  return (await offered.jsonValue()) as Account;
}

/** Creates the suggested role and waits until the player can act on the home map. */
export async function createRole(page: Page, by = tap): Promise<void> {
  await by(page, 'RoleCreateView', 'start');
  await place(page, 'MainPanel', 'boxLayer');
  // A function, because some simulated hosts forbid `eval`.
  await page.waitForFunction(
    () => (globalThis as unknown as Game).GameModules.RaidMgr.mMapRaid?.getMainRole()?.isLoaded,
  );
}

export async function enterGame(page: Page, by = tap): Promise<Account> {
  const account = await register(page, by);
  await createRole(page, by);
  return account;
}
