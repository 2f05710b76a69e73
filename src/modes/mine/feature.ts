/*
 * Declares how the mine joins the rest of the program: when its red dots show, how its fights are
 * set up, and what jumps and guides open. The dot for events lies below the one of the icon, and
 * each has its own condition.
 */
import { FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { MineMainPanel } from './screen/MineMainPanel';

declare module '../../core/modules/feature' {
  interface RedDots {
    MineEvents: 'new';
  }
}

const MINE_NEWS = 4;

export const mine = feature({
  system: System.Mine,
  red: {
    FarmMineIcon: () => MineMainPanel.checkShowRedPoint(),
    MineEvents: { below: 'FarmMineIcon', when: () => MineMainPanel.canDeal() },
  },
  fights: { [FightType.Mine]: { skip: 'skipBattleCondition2', window: 'BattleOverWindows' } },
  jumps: {
    // This jump runs code instead of naming a window, because the level has to be started through
    // the model.
    204() {
      GameModules.SettingModel?.onSubscribeRequest([MINE_NEWS]);
      GameModules.MineModel.tryStartLevel();
    },
    2041: ['MineShopPanel'],
  },
  guides: { 204: ['MineMainPanel'], 2041: ['MineShopPanel'] },
});
