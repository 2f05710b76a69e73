import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import type { Stack } from '../../ui/rows';
import { isOpen } from '../../ui/windows';
import { BaseActivityData } from '../base/BaseActivityData';
import { EGGS, type EggBase } from './rows';
import { HIGH, hasRare, LEVEL, openedIn, rareRate, sharesOf, smashCost } from './rules';
import { tellPet } from './tellPet';

const skipKey = (): string => `${Util.getUserSerialInfo()}SmashEggsSkipSummon`;

/**
 * A nest of eggs. `recordList` contains the quality of each egg or the id of its pet, `record` is 0 while the next nest is free, and `records`
 * counts the nests without a rare egg.
 */
export class ActivitySmashEggsDate extends BaseActivityData {
  override activityType = EGGS;

  get base(): EggBase | undefined {
    return GameModules.Config.Activity38BaseConfig;
  }

  get CurDrawCount(): number {
    return openedIn(this.recordList);
  }

  /** By position, in 1/10000. */
  get drawWeightMap(): Map<number, number> {
    return sharesOf(this.base?.drawWeight ?? {}, this.recordList);
  }

  /** Undefined when all eggs are open. */
  get smashCost(): Stack | undefined {
    const { ItemModel: items } = GameModules;
    return this.base && smashCost(this.base, this.recordList, ({ id, count }) => items.GetItemCount(id) >= count);
  }

  get refreshCost(): Stack | undefined {
    return this.record > 0 ? this.base?.refreshCost : undefined;
  }

  checkHighEgg(): boolean {
    return this.recordList.includes(HIGH);
  }

  checkRedHighEgg(): boolean {
    return hasRare(this.recordList);
  }

  getNextRateShow(): number {
    return rareRate(GameModules.Config, this.records[LEVEL]);
  }

  setSmashEggsSkipSummon(skips: boolean): void {
    storage.setItem(skipKey(), String(skips));
  }

  getSmashEggsSkipSummon(): boolean {
    return storage.getItem(skipKey()) === 'true';
  }
}

BaseActivityData.Type(EGGS, {
  // If the window is open, it plays the animation; otherwise shows the rewards directly.
  eggsSummon(_data: ActivitySmashEggsDate, { slot, rewardInfo }) {
    if (isOpen('SmashEggsSummonView'))
      MessageCenter.ins().dispatchImmediate(MessageDef.ACTIVITY_SMASH_EGGS_SUMMON, slot, rewardInfo);
    else tellPet(rewardInfo);
  },
  eggsRefresh: () => MessageCenter.ins().dispatchImmediate(MessageDef.ACTIVITY_SMASH_EGGS_REFRESH),
})(ActivitySmashEggsDate);
