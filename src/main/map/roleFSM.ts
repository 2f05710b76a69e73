/*
 * Picks the state machine class for a player's figure from the look stored in its entity.
 */
import type { MapEntity } from '../../battle/entity/MapEntity';
import type { MoveTeam } from '../../battle/map/teams/MoveTeam';
import { isCompleteSuit, ShowDataKey } from '../../ui/spine/avatarParts';
import { IdleRoleFSM } from './IdleRoleFSM';
import { IdleSPRoleFSM } from './IdleSPRoleFSM';
import { IdleSPRoleYongMasterFSM } from './IdleSPRoleYongMasterFSM';

const GOOSE_SP_SUIT_ID = 28990;

/** Creates the state machine of a player's figure. Complete suits have special ones. */
export function roleFSM(entity: MapEntity, team: MoveTeam, isOwn: boolean): IdleRoleFSM {
  const look = entity.m_Info.roleShowData ?? {};
  if (!isCompleteSuit(look)) return new IdleRoleFSM(entity, team, isOwn);
  // The id counts only for a complete suit: 28990 gives IdleSPRoleYongMasterFSM, another complete
  // suit IdleSPRoleFSM, and 28990 with a part missing the plain IdleRoleFSM.
  const isMaster = look[ShowDataKey.suitId] === GOOSE_SP_SUIT_ID;
  return new (isMaster ? IdleSPRoleYongMasterFSM : IdleSPRoleFSM)(entity, team, isOwn);
}
