/*
 * Builds the entry rules of the challenge modes from a system or window, a red-dot condition and,
 * where opening takes more than one step, a tap function. Those functions ask the window class's
 * openCheck first and stop if it refuses. After that they open the window behind clouds, ask to
 * enter a map, or put a question to the player. Some helpers are also passed on as a second
 * argument beside the rule's options.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { entry } from '../../ui/entries/entry';
import {
  type Any,
  classOf,
  closeWindow,
  holds,
  openBehindClouds,
  opens,
  seen,
  table,
} from '../../ui/entries/questions';
import { system } from '../../ui/entries/system';
import { UserWarn } from '../../ui/popups';
import { openWindow } from '../../ui/windows';

// The modes in which the player proves himself. Their icons are the rows of a menu.

const MENU = 'MainPopupMenuView';
/** The mode itself says what waits in it. */
const red = (): boolean => false;

export const ArenaIconRule = system({
  system: System.Arena,
  window: 'ArenaRankView',
  red: () => holds(10),
});

export const CrossArenaIconRule = system({
  system: System.CrossArena,
  window: 'CrossArenaRankView',
  red: () => holds(110),
});

/**
 * A daily number of 5 and a count of 2 leave 3. Without a count from the model the whole daily
 * number is left.
 */
const getSwordParadiseLeftCount = (): number =>
  (table('SwordParadiseBaseConfig').dailyChallengeNum ?? 0) - (GameModules.RaidInfoModel?.getSwordCount?.() ?? 0);

export const SwordParadiseIconRule = system(
  {
    system: System.SwordParadise,
    window: 'SwordParadiseMainView',
    red: () => getSwordParadiseLeftCount() > 0,
  },
  { getSwordParadiseLeftCount },
);

export const ClimbingTowerIconRule = system({ system: System.ClimbingTower, window: 'ClimbingTowerMain', red });
export const TopCombatIconRule = system({ system: System.TopCombat, window: 'TopCombatMainView', red });

const DOUBLE_TOWER = 'DoubleTowerMainPanel';
const openDefTowerPanel = (): void => {
  if (classOf(DOUBLE_TOWER)?.openCheck()) openBehindClouds(DOUBLE_TOWER);
};

export const DoubleTowerIconRule = entry(
  {
    window: DOUBLE_TOWER,
    // The model is asked only if the tower opens, since && stops at the first false. The second
    // reason also needs the ranked battle panel to open.
    red: () =>
      opens(DOUBLE_TOWER) &&
      (GameModules.DoubleTowerModel.checkRankFirstRewardRed() ||
        (opens('DoubleTowerStartRankBattlePanel') && holds(83))),
    draw: (rule) => rule.setLock(!opens(DOUBLE_TOWER)),
    tap: openDefTowerPanel,
  },
  { openDefTowerPanel },
);

const DUNGEON_MAP = 20001;
const DUNGEON_NEWS = 8;

export const DungeonIconRule = system({
  system: System.Dungeon,
  window: 'DungeonMainPanel',
  red,
  // Asks to enter a map instead of opening the window. The check comes first, so a refused tap
  // sends neither the subscription nor the map request.
  tap() {
    if (!classOf('DungeonMainPanel')?.openCheck()) return;
    GameModules.SettingModel?.onSubscribeRequest([DUNGEON_NEWS]);
    GameModules.CommonRaidModel.sendEnterDungeonMap(DUNGEON_MAP);
  },
});

function openTemple(): void {
  if (!classOf('TempleMainPanel')?.openCheck(true)) return;
  GameModules.ViewManager.showCloud(() => {
    const temple: Any = GameModules.ViewManager.open(classOf('TempleMainPanel'));
    // If no window came, the clouds are hidden again here and the menu stays open.
    if (!temple) return GameModules.ViewManager.hideCloud();
    temple.contentGr.alpha = 0;
    closeWindow(MENU);
  });
}

/** How many tasks of the temple are still to be done. */
const getTaskLeftCount = (): number => {
  const rows = table('TempleTaskConfig');
  const tasks: { id: number; count: number }[] = Object.values(classOf('TempleTaskPartData')?.getTaskInfos() ?? {});
  // Tasks without a config row are left out. With times at 3, a count of 2 is still to be done and
  // a count of 3 is not.
  return tasks.filter(({ id, count }) => rows[id] && count < rows[id].times).length;
};

export const TempleIconRule = system(
  {
    system: System.Temple,
    window: 'TempleMainPanel',
    red: () => !seen('Temple'),
    tap: openTemple,
  },
  { getTaskLeftCount },
);

const TEAM_FIGHT = 'TeamFightEntranceMainPanel';
const GO_ON = 30094081;
/** The ids of players are so long; shorter ones stand for opponents that the game makes up. */
const PLAYER_ID_LENGTH = 24;

/** A fight that waits for the player can be taken up again. */
function openTeamFight(): void {
  if (!classOf(TEAM_FIGHT)?.openCheck()) return;
  const { TeamFightModel } = GameModules;
  const enemy = TeamFightModel.getEnemyInfo();
  if (!enemy) {
    closeWindow(MENU);
    openBehindClouds(TEAM_FIGHT);
    return;
  }
  // The short id is turned into a number that selects a name and an avatar, and the level is taken
  // from the model's info, or 0 without it. This happens before the question is shown.
  if (enemy.dbid.length !== PLAYER_ID_LENGTH) {
    const { name, avatar } = TeamFightModel.randomHeadInfo(Number(enemy.dbid));
    Object.assign(enemy, { name, avatar, scoreLevel: TeamFightModel.info?.dan ?? 0 });
  }
  const goOn = (): void => {
    // Asks again, because the player may answer late and the enemy may be gone by then.
    if (!TeamFightModel.getEnemyInfo()) return;
    closeWindow(MENU);
    openWindow(TEAM_FIGHT);
    openWindow('TeamFightBattlePanel');
  };
  UserWarn.ins().showWarnLabel(Util.ConvertLanguageToText(GO_ON), { func: goOn, thisObj: null });
}

export const TeamFightIconRule = system({ system: System.TeamFight, window: TEAM_FIGHT, red, tap: openTeamFight });
