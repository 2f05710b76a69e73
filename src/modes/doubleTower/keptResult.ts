import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import type { MatchedEnemy } from './messages';

/** The result of a ranked battle that the server has not confirmed yet. Kept on the device, so that it survives a restart of the page. */
export interface KeptResult {
  /** Id of the opponent. */
  enemy: string;
  result: number;
  /** Duration of the battle in seconds. */
  duration: number;
  multiple: number;
  looks: Partial<Pick<MatchedEnemy, 'name' | 'avatar' | 'avatarUrl' | 'avatarFrame'>>;
}

const key = (): string => `${Util.getUserSerialInfo()}DoubleTowerResult`;

export function keptResult(): KeptResult | undefined {
  try {
    return JSON.parse(storage.getItem(key()) ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

export const keepResult = (result: KeptResult): void => void storage.setItem(key(), JSON.stringify(result));
export const forgetResult = (): void => storage.removeItem(key());

const revengeKey = (): string => `${Util.getUserSerialInfo()}DoubleTowerRevenge`;

/** Stores the opponent of a revenge on the device, because the page may restart before the battle ends. */
export const keepRevenge = (enemy: string): void => void storage.setItem(revengeKey(), enemy);
export const isRevenge = (enemy: string): boolean => !!enemy && storage.getItem(revengeKey()) === enemy;
export const forgetRevenge = (): void => storage.removeItem(revengeKey());
