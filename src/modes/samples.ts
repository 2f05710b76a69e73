import { GameModules } from '../core/modules/GameModules';
import type { Samples } from '../core/view/samples';

const FLOOR = 20_001;
const reward = [{ id: 94, count: 30 }];
const rival = { dbid: '1', name: 'Ann', level: 18, kungfuId: 1 };

export const samples: Samples = {
  ClimbingTowerRank: () => [{ rank: 2, layer: 12, toplist: [], ranklist: [{ ...rival, layer: 30 }] }],
  ClimbingTowerReplaceSkillPanel: () => [() => {}],
  ClimbingTowerSkillSelectionMain() {
    GameModules.ClimbingTowerModel.updateTowerInfo({ offers: [1013, 1023, 1034], choices: 2 });
    return [];
  },
  ClimbingTowerSettlementPanel: () => [true, reward],
  DungeonMainPanel: {
    start: () => GameModules.CommonRaidModel.sendEnterDungeonMap(FLOOR),
    end: () => GameModules.CommonRaidModel.sendEnterCurIdleMap(),
  },
  DungeonBossChallengeView: () => [FLOOR, '20191'],
  DungeonPkValueWashPanel: async () => {
    GameModules.SendGM('sin 200');
    return [];
  },
  DungeonPKSettlementView: () => [
    { win: 1, attacker: true, addSin: 50, curSin: 120, LeftInfo: rival, RightInfo: rival, listReward: reward },
  ],
  DungeonWantedSettlementView: () => [
    {
      win: 1,
      curEnergy: 120,
      maxEnergy: 600,
      listReward: [...reward, { ...reward[0], param: true }],
      taskInfo: { starNum: 3, head: 'head_dungeon_1', name: '2/3', value: 2, maxValue: 3 },
    },
  ],
  DungeonBossSettlementView: () => [
    { win: 1, bossInfo: ['Wolf', '2', 'Ben'], listReward: reward, listReward1: [{ id: 9_610_201, count: 1 }] },
  ],
};
