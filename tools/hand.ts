import type { Page } from 'playwright-core';

interface Game {
  GameModules: { ViewManager: { isShow(type: unknown): boolean; getView(type: unknown): unknown } };
  registry: { find(name: string): unknown };
}

/** Waits until a window is open, and answers where the middle of one of its parts lies on the screen. */
export async function place(page: Page, window: string, part: string): Promise<{ x: number; y: number }> {
  const shown = ([name]: string[]) => {
    const { GameModules, registry } = globalThis as unknown as Partial<Game>;
    return !!GameModules?.ViewManager?.isShow(registry!.find(name));
  };
  await page.waitForFunction(shown, [window], { timeout: 30_000 });
  await page.waitForTimeout(600);
  return page.evaluate(
    ([name, path]) => {
      const { GameModules, registry } = globalThis as unknown as Game;
      let target = GameModules.ViewManager.getView(registry.find(name)) as Record<string, never>;
      for (const id of path.split('.')) target = target[id];
      const button = target as unknown as { width: number; height: number; localToGlobal(x: number, y: number): never };
      return button.localToGlobal(button.width / 2, button.height / 2) as { x: number; y: number };
    },
    [window, part],
  );
}

/** Taps a part of a window as a player would, once the window is open: "MainPanel", "boxLayer.autoBtn". */
export async function tap(page: Page, window: string, part: string): Promise<void> {
  const { x, y } = await place(page, window, part);
  await page.mouse.click(x, y);
}

/** From the first screen into the game, with a new account. */
export async function register(page: Page): Promise<void> {
  await tap(page, 'AgreementBox', 'confirmBtn');
  await tap(page, 'LoginToken', 'registBtn');
  await tap(page, 'AntiAddictionUI', 'confirmBtn');
  await tap(page, 'RegistUI', 'btn_login');
}

export async function enterGame(page: Page): Promise<void> {
  await register(page);
  await tap(page, 'RoleCreateView', 'start');
  await place(page, 'MainPanel', 'boxLayer');
}
