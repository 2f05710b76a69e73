/*
 * Registers the farm with the rest of the game: its red points, the fight against a robber, and
 * the windows that jumps and guides lead to.
 */
import { FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { classOf, openWindow } from '../../ui/windows';
import { LandModel } from './model/LandModel';

/**
 * The class is looked up by name at each question. While it is not available, the answer is false.
 */
const ask = (window: string) => () => !!classOf<{ checkShowRedPoint(): boolean }>(window)?.checkShowRedPoint();

export const land = feature({
  system: System.Farm,
  red: {
    FarmLandCommon: ask('LandMainPanel'),
    FarmLandLog: ask('LandLogPanel'),
    // The arrow keeps LandModel as the receiver, which passing the bare method would lose.
    FarmDumpling: () => LandModel.checkShowDumplingRedPoint(),
    FarmMouseBuyBtn: () => LandModel.checkMouseRedPoint(),
    FarmLandCard: () => LandModel.checkLandCardRedPoint(),
  },
  fights: {
    [FightType.LandRobber]: { skip: 'always', window: 'BattleOverWindows' },
  },
  jumps: {
    // Functions stand where windows open in a fixed order or under a condition. A plain list is
    // enough for a single window.
    201() {
      openWindow('LandEntrancePanel');
      openWindow('LandMainPanel');
    },
    2014() {
      openWindow('LandEntrancePanel');
      // The panel for stealing belongs to the farm and is skipped if the farm did not open.
      if (openWindow('LandMainPanel')) openWindow('LandStealPanel');
    },
    2015: ['LandShopPanel'],
  },
  guides: {
    201: ['LandMainPanel'],
    2011: ['LandPlantSelectPanel'],
    2012: ['LandCropDetailPanel'],
    2013: ['LandSpeedUpPanel'],
    2014: ['LandStealPanel'],
  },
});
