import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { MembersOf } from '../base/GuildPart';
import type { GuildBlessing } from './GuildBlessing';
import type { GuildExchange } from './GuildExchange';
import type { GuildHelp } from './GuildHelp';

declare module '../alliance/AllianceModel' {
  interface AllianceModel extends MembersOf<GuildHelp>, MembersOf<GuildBlessing>, MembersOf<GuildExchange> {}
}

const { GUILD_INFO_UPDATE, GUILD_VIEW_UPDATE } = MessageDef;

export const support = feature({
  system: System.Guild,
  red: {
    GuildAssistIcon: {
      when: () => GameModules.AllianceModel.getEffectiveRecordDataList(true).length > 0,
      after: () => [MessageDef.Guild_Add_Record, MessageDef.Guild_Assist_Update, GUILD_INFO_UPDATE, GUILD_VIEW_UPDATE],
    },
    GuildBlessIcon: {
      when: () => GameModules.AllianceModel.isHaveAlliance() && GameModules.AllianceModel.hasToBless(),
      after: () => [MessageDef.Guild_Bless_Update, GUILD_INFO_UPDATE, GUILD_VIEW_UPDATE],
    },
  },
  jumps: { 1012: ['AllianceBlessPanel'], 1013: ['AllianceAssistPanel'] },
});
