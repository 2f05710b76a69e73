/*
 * Declares the red points and jump targets of the daily guild features, and adds the methods of
 * `GuildDaily` to the type of `AllianceModel`. That declaration only informs the compiler;
 * `GuildPart` provides the methods at run time.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { tasksWait } from '../../ui/tasks/TaskList';
import type { MembersOf } from '../base/GuildPart';
import { hasFreeWare } from './AllianceShopPanel';
import type { GuildDaily } from './GuildDaily';
import { GUILD_TASKS } from './rules';

declare module '../alliance/AllianceModel' {
  interface AllianceModel extends MembersOf<GuildDaily> {}
}

export const daily = feature({
  system: System.Guild,
  red: {
    // Membership comes first, so the shop is not searched for players without a guild.
    GuildShopIcon: () => GameModules.AllianceModel.isHaveAlliance() && hasFreeWare(),
    GuildTaskIcon: () =>
      GameModules.AllianceModel.isHaveAlliance() &&
      (tasksWait(GUILD_TASKS) || GameModules.AllianceModel.getDueMilestones().length > 0),
  },
  jumps: { 1014: ['AllianceShopPanel'], 1015: ['AllianceTaskPanel'] },
});
