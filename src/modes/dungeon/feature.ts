import { DungeonDuelBattleRaid, FightType } from '../../battle/fight/fightKinds';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { DungeonBossRewardPanel } from './boss/DungeonBossInfoView';
import { DungeonMainPanel } from './hud/DungeonMainPanel';
import { DungeonStarRewardView } from './tasks/DungeonStarRewardView';

/** Fights there go on before the floor. */
const fight = DungeonDuelBattleRaid;

export const dungeon = feature({
  system: System.Dungeon,
  red: {
    DungeonRead: {
      when: () => DungeonMainPanel.checkShowRedPoint(),
      after: () => [
        `${MessageDef.SAME_LOGIN_RECORD_UPDATE}DungeonRead`,
        MessageDef.DUNGEON_INFO_UPDATE,
        MessageDef.DUNGEON_STATUS_UPDATE,
      ],
    },
    DungeonStarReward: {
      when: () => DungeonStarRewardView.checkShowRedPoint(),
      after: () => DungeonStarRewardView.redEventListFun(),
    },
    DungeonBossReward: {
      when: () => DungeonBossRewardPanel.checkShowRedPoint(),
      after: () => DungeonBossRewardPanel.redEventListFun(),
    },
  },
  guides: { 407: ['DungeonMainPanel'], 4071: ['DungeonTransferView'] },
  fights: {
    [FightType.DungeonMonster]: fight,
    [FightType.DungeonPlayer]: fight,
    [FightType.DungeonRobot]: fight,
    [FightType.DungeonDuel]: fight,
    [FightType.DungeonBoss]: { ...fight, raid: 'DungeonBossBattleRaid' },
  },
});
