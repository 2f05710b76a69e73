import { EntityType } from '../../battle/entity/BattleEntityData';
import type { Course } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { MembersOf } from '../base/GuildPart';
import type { GuildHunting } from './GuildHunting';

declare module '../alliance/AllianceModel' {
  interface AllianceModel extends MembersOf<GuildHunting> {}
}

const { Guild_Boss_Info_Update, Guild_Hunting_Count_Update, GUILD_INFO_UPDATE, GUILD_VIEW_UPDATE } = MessageDef;
const changes = (): string[] => [
  Guild_Boss_Info_Update,
  Guild_Hunting_Count_Update,
  MessageDef.Hunting_Receive_Reward_Update,
  GUILD_INFO_UPDATE,
  GUILD_VIEW_UPDATE,
];

/** He belongs to a guild, and may hunt with it today. */
const hunts = (): boolean => GameModules.AllianceModel.isHaveAlliance() && GameModules.AllianceModel.isHuntingOpen();

const fight: Course = ({ reply, record }) => {
  const { AllianceModel } = GameModules;
  const boss = record.entitys.find(({ pos }) => pos === -1);
  if (boss) boss.type = EntityType.GuildBoss;
  AllianceModel.afterHunting(reply.hunt);
  record.guildBossAllDamage = AllianceModel.getHuntingDamage();
  return () => AllianceModel.handleHuntingBattleResult(reply);
};

export const hunting = feature({
  system: System.Guild,
  red: {
    GuildHuntingAssist: { when: () => hunts() && GameModules.AllianceModel.canCheer(), after: changes },
    GuildHuntingChallenge: {
      when: () => hunts() && GameModules.AllianceModel.getHuntingFightsLeft() > 0,
      after: changes,
    },
    GuildRewardTab: { when: () => hunts() && GameModules.AllianceModel.hasHuntingRewards(), after: changes },
  },
  jumps: { 101: ['AllianceHuntingMainWin'] },
  fights: {
    [FightType.GuildBoss]: {
      raid: 'GuildBossBattleRaid',
      background: 'battle_guildBoss',
      skip: 'skipBattleCondition',
      course: fight,
    },
  },
});
