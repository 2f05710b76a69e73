/*
 * Ties support to the guild system: the conditions under `red` query the alliance model when
 * called, and two jump ids map to panel names.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { MembersOf } from '../base/GuildPart';
import type { GuildBlessing } from './GuildBlessing';
import type { GuildExchange } from './GuildExchange';
import type { GuildHelp } from './GuildHelp';

/**
 * Adds types only; the members themselves must reach the model at run time.
 */
declare module '../alliance/AllianceModel' {
  interface AllianceModel extends MembersOf<GuildHelp>, MembersOf<GuildBlessing>, MembersOf<GuildExchange> {}
}

export const support = feature({
  system: System.Guild,
  red: {
    GuildAssistIcon: () => GameModules.AllianceModel.getEffectiveRecordDataList(true).length > 0,
    // Membership is tested first, so `hasToBless` is not called without a guild.
    GuildBlessIcon: () => GameModules.AllianceModel.isHaveAlliance() && GameModules.AllianceModel.hasToBless(),
  },
  jumps: { 1012: ['AllianceBlessPanel'], 1013: ['AllianceAssistPanel'] },
});
