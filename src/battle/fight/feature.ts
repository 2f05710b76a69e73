/*
 * Passes the `raidInfo` of a player record to `RaidInfoModel.initData` and adds that field to the
 * `PlayerRecord` type.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { RaidInfo } from './RaidInfoModel';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    raidInfo: RaidInfo;
  }
}

export const fights = feature({ record: { raidInfo: (info) => GameModules.RaidInfoModel.initData(info) } });
