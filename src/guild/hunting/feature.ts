/*
 * Registers the guild hunt with the game: its red dots, its jump target and the course of a boss
 * fight. The course first counts the fight in AllianceModel, then hands back a function that opens
 * the result once the fight has been shown.
 */
import { EntityType } from '../../battle/entity/BattleEntityData';
import type { Course } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { MembersOf } from '../base/GuildPart';
import type { GuildHunting } from './GuildHunting';

declare module '../alliance/AllianceModel' {
  interface AllianceModel extends MembersOf<GuildHunting> {}
}

/** Whether the player is in a guild and can take part today. */
const hunts = (): boolean => GameModules.AllianceModel.isHaveAlliance() && GameModules.AllianceModel.isHuntingOpen();

const fight: Course = ({ reply, record }) => {
  const { AllianceModel } = GameModules;
  const boss = record.entitys.find(({ pos }) => pos === -1);
  if (boss) boss.type = EntityType.GuildBoss;
  AllianceModel.afterHunting(record);
  // Read after afterHunting, so the total includes this fight: with 1,000 before and 200 dealt it
  // is 1,200, whether or not the server's update came first.
  record.guildBossAllDamage = AllianceModel.getHuntingDamage();
  return () => AllianceModel.handleHuntingBattleResult(reply);
};

export const hunting = feature({
  system: System.Guild,
  red: {
    GuildHuntingAssist: () => hunts() && GameModules.AllianceModel.canCheer(),
    // Membership is tested first, so a player without a guild gets no dot even with fights left.
    GuildHuntingChallenge: () => hunts() && GameModules.AllianceModel.getHuntingFightsLeft() > 0,
    GuildRewardTab: () => hunts() && GameModules.AllianceModel.hasHuntingRewards(),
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
