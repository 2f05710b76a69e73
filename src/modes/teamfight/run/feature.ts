/*
 * Connects the team fight to the rest of the game: its icon, red points, jumps and guide windows.
 * A tap on the icon goes through `openTeamFight`, which either opens the entrance or, if an
 * opponent is still stored, first asks whether to continue that fight.
 */
import { System } from '../../../core/ids';
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { classOf, closeWindow, openBehindClouds } from '../../../ui/entries/questions';
import { system } from '../../../ui/entries/system';
import { UserWarn } from '../../../ui/popups';
import { openWindow } from '../../../ui/windows';
import { TeamFightEntranceMainPanel } from './TeamFightEntranceMainPanel';
import { TeamFightTaskPanel } from './TeamFightTaskPanel';

const MENU = 'MainPopupMenuView';

const TEAM_FIGHT = 'TeamFightEntranceMainPanel';

const GO_ON = 30094081; // 还有一场对决没有打完，要继续吗？

/** Opens the mode. An interrupted fight can be continued. */
function openTeamFight(): void {
  // Stops if the window isn't registered or its own check refuses to open.
  if (!classOf(TEAM_FIGHT)?.openCheck()) return;
  const { TeamFightModel } = GameModules;
  if (!TeamFightModel.getEnemyInfo()) {
    closeWindow(MENU);
    openBehindClouds(TEAM_FIGHT);
    return;
  }
  const goOn = (): void => {
    // Asked again, because the fight may have ended while the question was on screen.
    if (!TeamFightModel.getEnemyInfo()) return;
    closeWindow(MENU);
    // The entrance opens first, so that it lies beneath the fight and is there when the fight
    // closes.
    openWindow(TEAM_FIGHT);
    openWindow('TeamFightBattlePanel');
  };
  UserWarn.ins().showWarnLabel(text(GO_ON), { func: goOn, thisObj: null });
}

export const TeamFightIconRule = system({
  system: System.TeamFight,
  window: TEAM_FIGHT,
  // The icon rule itself reports no red point; those of the mode are listed in the feature below.
  red: () => false,
  tap: openTeamFight,
});

export const teamFight = feature({
  system: System.TeamFight,
  red: {
    tiaozhan: () => TeamFightEntranceMainPanel.checkShowRedPoint(),
    TeamFightTask: () => TeamFightTaskPanel.checkShowRedPoint(),
    // The reward is checked only if its window is registered, so no red point leads to a window
    // that can't open.
    TeamFightRankReward: () =>
      registry.has('TeamFightRankRewardsWin') && GameModules.TeamFightModel.checkRankFirstRewardRed(),
  },
  jumps: { 410: ['TeamFightEntranceMainPanel'] },
  guides: {
    410: ['TeamFightEntranceMainPanel'],
    4101: ['TeamFightBagPanel'],
    4104: ['TeamFightBattlePanel'],
    4102: ['TeamFightStartBattlePanel'],
    4103: ['TeamFightShopPanel'],
  },
});
