/*
 * Tells the host and TTReport about the player's progress in logins and levels. Both exported
 * functions take name and level from the caller and add server and actor ids from shared session
 * data, so ActorModel must exist before a report is made. The login count is kept in device
 * storage.
 */
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { TTReport } from '../../launcher/host/TTReport';
import { GameServer } from '../../net/clock/GameServer';

interface Player {
  name: string;
  level: number;
}

const LOGINS_TOLD = 10;
const LEVEL_TOLD = 15;

/** Player data in the format of the hosts. */
const identity = ({ name, level }: Player) => ({
  serverId: String(UserInfo.ServerID),
  serverName: UserInfo.ServerName,
  userRoleId: GameModules.ActorModel.actorID,
  userName: name,
  userLevel: level,
});

const tellMilestone = (eventName: string, player: Player): void =>
  platform.onGameEvent('EVENT_CUSTOM', { eventName, ...identity(player), time: GameModules.ActorModel.mCreateTime });

/** Counts the player's logins on this device and reports the first ten to the host. */
export function countLogin(player: Player): void {
  const key = `${UserInfo.UserID + UserInfo.ServerID}login_times`;
  const count = Number.parseInt(storage.getItem(key) ?? '0', 10) + 1;
  // The stored count stops at 10: the eleventh login computes 11 and returns without writing, so
  // the milestone is told once.
  if (count > LOGINS_TOLD) return;
  storage.setItem(key, String(count));
  if (count === LOGINS_TOLD) tellMilestone('login_10_times', player);
}

/** `before`: the previous level. A breakthrough can bring several levels at once. */
export function reportLevel(player: Player, before: number): void {
  const time = GameServer.serverTimeMilli;
  platform.onGameEvent('EVENT_LEVEL_UP', { type: AppInfo.FirstName, ...identity(player), time });
  // A jump from 14 to 17 reports the milestone as level 15, and one from 17 to 18 does not report
  // it.
  if (before < LEVEL_TOLD && player.level >= LEVEL_TOLD)
    tellMilestone('level_achieved', { ...player, level: LEVEL_TOLD });
  const { actorID } = GameModules.ActorModel;
  TTReport.getInstance().report('update_level', { level: player.level, item_type: 0, item_id: actorID });
  const { serverId, serverName, userRoleId: roleId, userName: roleName, userLevel: roleLevel } = identity(player);
  // Called only if present, because a host may lack this function.
  platform.reportUpgradeRole?.({ serverId, serverName, roleId, roleName, roleLevel });
}
