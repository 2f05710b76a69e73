/*
 * Registers the dungeon with the rest of the game: its icon, jump targets, red dots, guides and
 * fight types. A tap on the icon and jump 407 take the same path, which checks access, uncovers
 * the main panel and then asks to enter the map. The red dots are mostly delegated to the panels
 * that own them, and the boss fight differs from the others only in its raid class.
 */
import { DungeonDuelBattleRaid, FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { activity, timeLeft } from '../../ui/entries/activity';
import { classOf } from '../../ui/entries/questions';
import { system } from '../../ui/entries/system';
import { DungeonBossRewardPanel } from './boss/DungeonBossInfoView';
import { DungeonMainPanel } from './hud/DungeonMainPanel';
import { DungeonStarRewardView } from './tasks/DungeonStarRewardView';
import { ActivityDungeonSecondWarmUpData } from './warmUp/ActivityDungeonSecondWarmUpData';
import { WARM_UP, waitingSteps } from './warmUp/rules';

/** These fights are shown above the floor. */
const fight = DungeonDuelBattleRaid;

export const DungeonSecondWarmUpIconRule = activity({ type: WARM_UP, window: 'DungeonSecondWarmUpView' });

/** Whether the event before the opening of the second floor has an unclaimed reward. */
function stepWaits(): boolean {
  const data = ActivityDungeonSecondWarmUpData.getActivityData();
  // Needs event data, time left and at least one waiting step, so rewards of an event that has run
  // out raise no red dot.
  return !!data && timeLeft(data) && waitingSteps(data.getRewardConfig(), data.progress, data.recordList).length > 0;
}

const DUNGEON_MAP = 20001;

const DUNGEON_NEWS = 8;

export const DungeonIconRule = system({
  system: System.Dungeon,
  window: 'DungeonMainPanel',
  // No red dot here, because the icons inside have their own.
  red: () => false,
  tap() {
    // Stops before anything is shown or requested if the panel's class is not available or its own
    // check refuses.
    if (!classOf('DungeonMainPanel')?.openCheck()) return;
    GameModules.ViewManager.uncover(DungeonMainPanel);
    GameModules.SettingModel?.onSubscribeRequest([DUNGEON_NEWS]);
    // The request to enter is handed to the cloud effect as a callback and not sent directly.
    GameModules.ViewManager.showCloud(() => GameModules.CommonRaidModel.sendEnterDungeonMap(DUNGEON_MAP));
  },
});

export const dungeon = feature({
  jumps: {
    407: () => DungeonIconRule.tapExecute(),
    // The shop opens only if the unlock check passes.
    4072: () => GameModules.UnlockSystem.isSystemUnlockTip(System.Dungeon) && DungeonMainPanel.openShop(),
  },

  system: System.Dungeon,
  red: {
    DungeonShowGroup: { folded: () => DungeonMainPanel.checkLeftGroupRedPoint() },

    // Wrapped in functions, so that the panel classes are read when a dot is checked and not while
    // the modules are still loading.
    DungeonRead: () => DungeonMainPanel.checkShowRedPoint(),
    DungeonStarReward: () => DungeonStarRewardView.checkShowRedPoint(),
    DungeonSecondWarmUp: stepWaits,
    DungeonBossReward: () => DungeonBossRewardPanel.checkShowRedPoint(),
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
