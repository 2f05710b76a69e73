/*
 * Adds the type of `rechargeInfo` to the shared player record and passes its value to
 * `RechargeModel.initData` for loading.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { RechargeInfo } from './RechargeRecords';

declare module '../../core/modules/feature' {
  interface CommonRecord {
    rechargeInfo: RechargeInfo;
  }
}

export const recharge = feature({
  record: { rechargeInfo: (info) => GameModules.RechargeModel.initData(info) },
});
