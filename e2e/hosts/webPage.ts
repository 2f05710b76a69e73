import type { Page } from 'playwright-core';
import { PLATFORM } from './documented';
import type { Strictness } from './strict';

/** The page of a portal. It has logged the player in itself, and offers nothing else. */
function webPage(platformMembers: string[]): void {
  const { strict } = globalThis as unknown as { strict: Strictness };
  const getDevice = async () => ({ os: 'Windows PC', model: 'desktop' });
  Object.assign(globalThis, { platform: strict.object('platform', { getDevice }, platformMembers) });
}

export const startWebPage = (page: Page): Promise<unknown> => page.addInitScript(webPage, PLATFORM);
