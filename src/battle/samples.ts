import { GameModules } from '../core/modules/GameModules';
import type { Samples } from '../core/view/samples';

const end = () => GameModules.RaidMgr.mBattleRaid?.FinishBattle();

export const samples: Samples = {
  BattleWin: { start: () => GameModules.RaidInfoModel.sendChapterBattle(), end },
  DungeonBattleWin: { after: 'DungeonRaidModel' },
  FashionShowBattleWin: {
    start: () => GameModules.RaidModel.startFashionBattle(GameModules.FashionModel.GetShowServerData()),
    end,
  },
  BattleSettlementView: () => [true, [{ id: 1, count: 20 }]],
  DungeonSettlementView: () => [{ win: 1, listReward: [{ id: 1, count: 20 }] }],
};
