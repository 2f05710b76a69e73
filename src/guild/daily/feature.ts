import { MessageDef } from '../../core/bus/MessageDef';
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

const { GUILD_INFO_UPDATE, GUILD_VIEW_UPDATE } = MessageDef;

export const daily = feature({
  system: System.Guild,
  red: {
    GuildShopIcon: {
      when: () => GameModules.AllianceModel.isHaveAlliance() && hasFreeWare(),
      after: () => [MessageDef.Shop_Buy_Item, GUILD_INFO_UPDATE, GUILD_VIEW_UPDATE],
    },
    GuildTaskIcon: {
      when: () =>
        GameModules.AllianceModel.isHaveAlliance() &&
        (tasksWait(GUILD_TASKS) || GameModules.AllianceModel.getDueMilestones().length > 0),
      after: () => [
        MessageDef.Guild_Daily_Reward_Update,
        MessageDef.Guild_Activation_Update,
        MessageDef.Game_Task_Update,
        GUILD_INFO_UPDATE,
        GUILD_VIEW_UPDATE,
      ],
    },
  },
  jumps: { 1014: ['AllianceShopPanel'], 1015: ['AllianceTaskPanel'] },
});
