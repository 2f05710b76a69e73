import { featureEntries, type PlayerRecord } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { Operation } from '../../core/modules/registry';
import { guard } from '../../engine';
import type { PlayerInfo } from './PlayerInfoModel';

/** Part of the record, and the method of the model that receives it. Entries without a part always run. */
type Owner = readonly [part: string, ...owner: Operation];

/**
 * Receivers of the player's record in order. Parts with a handler in a `feature.ts` appear here only if their order matters; otherwise they
 * come last.
 */
export const OWNERS: readonly (Owner | keyof PlayerRecord)[] = [
  'equipInfo',
  'raidInfo',
  'roleInfo',
  'swordInfo',
  ['', 'SettingModel', 'InitData'],
  'taskInfo',
  'formationInfo',
  'shopInfo',
  'rechargeInfo',
  'guildInfo',
  'petInfo',
  'activityInfo',
  'alchemyInfo',
  ['rechargeInfo', 'AdModel', 'initData'],
  ['systemUnlockInfo', 'UnlockSystem', 'initData'],
  ['', 'SettingModel', 'adoptSaved'],
  'fashionInfo',
  'other_attr_info',
  'artifactInfo',
  'spiritInfo',
];

/** Gives every system its part of the player's record. */
export function shareRecord(info: PlayerInfo): void {
  const record = info as unknown as Readonly<Record<string, unknown>>;
  const ofFeatures = new Map(featureEntries('record') as [part: string, take: (part: unknown) => void][]);
  const take = (part: string): void => {
    if (record[part]) guard(() => ofFeatures.get(part)?.(record[part]));
    ofFeatures.delete(part);
  };
  for (const owner of OWNERS) {
    if (typeof owner === 'string') {
      take(owner);
      continue;
    }
    const [part, ...operation] = owner;
    if (!part || record[part]) guard(() => GameModules.call(...operation, record[part]));
  }
  for (const part of [...ofFeatures.keys()]) take(part);
}
