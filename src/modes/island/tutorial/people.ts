/*
 * Builds the two sides of the tutorial's war from local data: a record for the player, one for the
 * opponent, and the monsters that guard the buildings. Each function returns a fresh object, so
 * changing the troops or monsters of one result leaves later results untouched. Both records share
 * one shape, so either fits into a building's list of players.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { say } from '../../../core/text/say';
import { IslandConst } from '../IslandConst';
import type { QueuedPlayer } from '../messages';

/** A player in the tutorial's war. */
export interface GuidePlayer extends QueuedPlayer {
  userId: number;
  serverName: string;
  guildId: number;
  guildName: string;
  power: number;
  title: number;
  kungfuId: number;
  subJob: number;
}

export const [OWN_CAMP, ROBOT_CAMP] = [1, 2];
export const FULL_TROOPS = 10_000;
const [ROBOT_TROOPS, ROBOT_LEVEL] = [2000, 300];

/** The player with his current appearance. */
export function ownRecord(troops: number): GuidePlayer {
  const { ActorModel, FashionModel, PlayerInfoModel, RoleModel } = GameModules;
  // Gives 0 if there is no fashion model or nothing is worn for the type.
  const worn = (type: number): number => FashionModel?.GetCurFashionSkin(type) ?? 0;
  // The defaults cover missing player info, but `ActorModel` and `PlayerInfoModel` themselves must
  // exist, as they are read without a check.
  const { name = '', level = 1 } = PlayerInfoModel.playerInfo ?? {};
  const { kungfuId = 0, subJob = 0 } = RoleModel ?? {};
  return {
    troops,
    maxTroops: FULL_TROOPS,
    camp: OWN_CAMP,
    dbid: ActorModel.actorID,
    serverId: UserInfo.ServerID,
    userId: UserInfo.UserID,
    serverName: UserInfo.ServerName,
    name,
    avatar: worn(102),
    level,
    avatarUrl: '',
    guildId: 0,
    guildName: '',
    power: RoleModel?.calAllPower() ?? 0,
    avatarFrame: worn(103),
    title: worn(101),
    kungfuId,
    subJob,
  };
}

/** The opponent. */
export const robotRecord = (): GuidePlayer => ({
  troops: ROBOT_TROOPS,
  maxTroops: ROBOT_TROOPS,
  camp: ROBOT_CAMP,
  dbid: IslandConst.GuideRobotDBID,
  serverId: UserInfo.ServerID,
  userId: 0,
  serverName: UserInfo.ServerName,
  name: say('陪练道友'),
  avatar: 0,
  level: ROBOT_LEVEL,
  avatarUrl: '',
  guildId: 0,
  guildName: '',
  power: 0,
  avatarFrame: 0,
  title: 0,
  kungfuId: 0,
  subJob: 0,
});

/** The monsters of each building. */
export const guards = (): Record<number, number> => ({
  1: IslandConst.GuideMonsterHp,
  2: IslandConst.GuideMonsterHp,
  3: IslandConst.GuideMonsterHp,
});
