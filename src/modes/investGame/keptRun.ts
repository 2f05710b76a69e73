import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import type { HubGame } from './games';

/** A result that the server has not confirmed yet. Kept on the device, so that it survives a restart of the page. */
export interface FinishedRun {
  id: HubGame;
  chapter: number;
  score: number;
  /** What a lost run lacked. Games with a goal need none. */
  missing?: string;
}

const key = (): string => `${Util.getUserSerialInfo()}HubGameResult`;

export function keptRun(): FinishedRun | undefined {
  try {
    return JSON.parse(storage.getItem(key()) ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

export const keepRun = (run: FinishedRun): void => void storage.setItem(key(), JSON.stringify(run));
export const forgetRun = (): void => storage.removeItem(key());
