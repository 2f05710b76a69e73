import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { EntityType } from '../entity/BattleEntityData';
import type { MapEntity } from '../entity/MapEntity';
import { petData, petOf } from './pets';
import { type MapPlayer, roleData, type ShowInfo } from './roles';
import { type TeamClass, TeamRaid } from './TeamRaid';
import { DungeonMoveTeam } from './teams/DungeonMoveTeam';
import { FollowMoveTeam } from './teams/FollowMoveTeam';
import { MoveTeam } from './teams/MoveTeam';

/** Any map with players on it. Each kind of map adds its own. */
export class MapRaid extends TeamRaid {
  /** What players are on this map, and whether one hears the others. */
  roleEnityType = EntityType.IdleActor;
  mapOtherSoundEff = true;

  /** How players walk here. */
  CreateTeam(): TeamClass {
    return MoveTeam;
  }

  // ---- players

  CreateMyRole(player: MapPlayer): MapEntity | undefined {
    return this.addPlayer(player);
  }

  CreateRole(player: MapPlayer): MapEntity | undefined {
    return this.GetEntity(player.id) ? undefined : this.addPlayer(player);
  }

  CreateRoleList(players: readonly MapPlayer[]): void {
    for (const player of players) this.CreateRole(player);
  }

  protected addPlayer(player: MapPlayer): MapEntity | undefined {
    const isOwn = player.id === GameModules.ActorModel.actorID;
    const data = roleData(player, this.roleEnityType);
    if (!isOwn) data.isPlaySoundEff = this.mapOtherSoundEff;
    const entity = this.AddTeam(player.id, [data], this.CreateTeam()).GetMapEntity();
    if (entity && data.MaxHp) entity.showHp(data.Hp ?? 0, data.MaxHp);
    if (entity) this.updateFollowPet(entity);
    MessageCenter.ins().dispatch(MessageDef.MINI_MAP_PLAYER_UPDATE_LIST);
    return entity;
  }

  /** The pet beside a player, in place of the one before. */
  private updateFollowPet(owner: MapEntity): void {
    const before = this.GetEntity(petOf(owner.GetHandle()));
    if (before?.m_Info.id === owner.m_Info.followPetID) return;
    if (before) this.RemoveEntity(before.GetHandle());
    this.CreateFollowPet(owner);
  }

  protected CreateFollowPet(owner: MapEntity): string {
    const pet = petData(owner);
    if (!pet) return '';
    const team = this.AddTeam(pet.data.handle, [pet.data], FollowMoveTeam);
    Object.assign(team, { owner, offset: { x: -pet.apart, y: 0 } });
    return pet.data.handle;
  }

  override RemoveEntity(handle: string): boolean {
    const pet = petOf(handle);
    if (this.GetEntity(pet)) this.RemoveEntity(pet);
    return super.RemoveEntity(handle);
  }

  // ---- what the server tells of the others

  /** With type 1 he brakes at the end. */
  OtherMoveTo(id: string, x: number, y: number, type = 0): void {
    const team = this.cTeam.get(id);
    const speed = team?.GetInfo()?.mSpeedBuff;
    const isUnseen = this.IsBackground();
    if (type === 1 && !isUnseen) team?.MoveStopTo(MoveTeam.NONE_ORDER, x, y, 0, speed);
    else team?.MoveTo(MoveTeam.NONE_ORDER, x, y, 0, isUnseen, speed);
  }

  UpdatePlayerMovePath(id: string, _from: XY, dest: XY, nodes: readonly XY[]): void {
    const team = this.cTeam.get(id);
    if (team instanceof DungeonMoveTeam) team.SetPlayerRoadPathData(dest, nodes);
    else this.OtherMoveTo(id, dest.x, dest.y);
  }

  /** Somebody is elsewhere at once, and perhaps walks on from there. */
  FlyTo(id: string, x: number, y: number, dest?: XY, nodes: readonly XY[] = []): void {
    const team = this.cTeam.get(id);
    if (!team) return;
    team.StopMove();
    team.mMember[0]?.SetPos(x, y);
    if (dest && nodes.length) this.UpdatePlayerMovePath(id, { x, y }, dest, nodes);
  }

  UpdatePlayerInfo(player: Partial<MapPlayer> & { id: string }): void {
    const entity = this.GetEntity(player.id);
    if (!entity) return;
    const { speedUp, bloodPer, showInfo } = player;
    if (speedUp !== undefined) entity.m_Info.mSpeedBuff = speedUp / GameConst.PERCENT_RATE + 1;
    if (bloodPer !== undefined) entity.showHp(bloodPer, GameConst.PERCENT_RATE);
    if (showInfo) this.UpdateEntityShow(player.id, showInfo);
  }

  /** Somebody has changed his clothes, his name or his class. */
  UpdateEntityShow(id: string, showInfo: ShowInfo): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    const look = roleData({ id, x: entity.x, y: entity.y, showInfo }, this.roleEnityType);
    const { id: kungfu, entityName, stageName, mlevel, roleShowData, title, followPetID } = look;
    Object.assign(entity.m_Info, { id: kungfu, entityName, stageName, mlevel, title, followPetID });
    if (roleShowData) entity.ChangeBody(roleShowData);
    entity.UpdateInfo();
    this.updateFollowPet(entity);
  }

  UpdatePlayerStatus(id: string, status: number): void {
    this.GetEntity(id)?.ChangeStatus(status);
  }

  SetHangUpState(id: string, position: XY, state: number): void {
    const team = this.cTeam.get(id);
    if (team instanceof DungeonMoveTeam) team.SetHangUpState(position, state);
  }

  /** Somebody has gone out of sight. */
  NoVisual(id: string): void {
    this.RemoveEntity(id);
  }

  PKValueUpdate(id: string, value: number): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    entity.m_Info.pkValue = value;
    entity.UpdateInfo();
  }

  ShowEmoji(id: string, emoji: number): void {
    this.GetEntity(id)?.ShowEmoji(emoji);
  }

  /** Whether the player is too busy to be sent elsewhere. */
  selfHaveAction(): boolean {
    return false;
  }

  // ---- leaving

  /** The player goes to another map. */
  OnLeave(): void {
    this.GetMyTeam()?.StopMove();
  }
}
