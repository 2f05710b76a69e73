/*
 * Maps view names to sample fights or sample values. Fight entries start a battle and share one
 * `end`; the settlement entries only return an array. Those from `ofKind` feed a locally built
 * record to the raid model as JSON.
 */
import { GameModules } from '../core/modules/GameModules';
import type { Samples } from '../core/view/samples';
import { FightType } from './fight/fightKinds';
import { LocalBattleHelp } from './fight/local/LocalBattleHelp';

const end = () => GameModules.RaidMgr.mBattleRaid?.FinishBattle();
/**
 * `type` and `bloodlineOffset` follow the spread, so they replace the record's own values:
 * `DungeonBattleWin` gets offset 2, the others 0.
 */
const ofKind = (type: FightType, bloodlineOffset = 0) => ({
  start() {
    const record = LocalBattleHelp.getFashionBattleData(GameModules.FashionModel.GetShowServerData());
    GameModules.RaidModel.doLocalServerData(JSON.stringify({ ...record, type, bloodlineOffset }));
  },
  end,
});

export const samples: Samples = {
  BattleWin: { start: () => GameModules.RaidInfoModel.sendChapterBattle(), end },
  DungeonBattleWin: ofKind(FightType.DungeonMonster, 2),
  DungeonBossBattleWin: ofKind(FightType.DungeonBoss),
  CrossRivalBattleWin: ofKind(FightType.CrossRival),
  BattleOverWindows: ofKind(FightType.TopCombat),
  FashionShowBattleWin: {
    start: () => GameModules.RaidModel.startFashionBattle(GameModules.FashionModel.GetShowServerData()),
    end,
  },
  BattleSettlementView: () => [true, [{ id: 1, count: 20 }]],
  DungeonSettlementView: () => [{ win: 1, listReward: [{ id: 1, count: 20 }] }],
};
