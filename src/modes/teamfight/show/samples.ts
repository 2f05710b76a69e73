/*
 * Supplies example arguments and preparation for showing the windows of this mode on their own.
 * The entries take the first rows of the tables, so they need loaded tables. The battle panel
 * needs a real round, which its start requests from the server and its end gives up.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { Samples } from '../../../core/view/samples';
import { Group } from '../../../engine';
import { getHeroConfigAttrs } from '../fight/battle';
import { HeroState } from '../fight/records';
import { TeamFightBattleManager } from '../fight/TeamFightBattleManager';
import { inOrder } from '../fight/tables';
import { TeamFightEntityManager } from './figures/TeamFightEntityManager';

const STAGE = 2;
const thing = (): number => inOrder(GameModules.Config.TeamFightEquipConfig)[0][0];

export const samples: Samples = {
  TeamFightBattlePanel: {
    start() {
      const { TeamFightModel: model } = GameModules;
      GameModules.SendGM(`teamfight ${STAGE}`);
      // The round has to exist before the fight is requested, and the fight before the window
      // opens, hence the two staggered delays.
      TimerManager.ins().doTimer(1500, 1, () => model.sendStartBattle(STAGE));
      TimerManager.ins().doTimer(3000, 1, () => model.StartBattleLayer());
    },
    end: () => TeamFightBattleManager.ins().giveUp(),
  },
  // The outer array holds the arguments, so this window gets a list and the next one a single
  // item.
  TeamFightBattleEquipPanel: () => [[{ id: thing(), lv: 2 }]],
  TeamFightBattleEquipPanel2: () => [{ id: thing(), lv: 1 }],
  TeamFightRaceTip: () => [1, 1, null, 2, [{ id: 156_101, race: [1] }]],
  // Uses a hero on the board of a fight.
  TeamFightBattleHeroInfoPanel: () => {
    const [id, row] = inOrder(GameModules.Config.TeamFightHeroConfig)[0];
    const hero = { uid: 1, id, lv: 1, starLv: 1, exp: 0, isSelf: true, race: [1], job: [1], state: HeroState.OnBoard };
    const attributes = getHeroConfigAttrs(GameModules.Config, id, row[1]!.level, 1);
    // Registers a figure with uid 1, under which the panel then finds it.
    TeamFightEntityManager.ins().getSetHero({ ...hero, attributes, pos: { col: 0, row: 0 } }, new Group());
    return [1];
  },
};
