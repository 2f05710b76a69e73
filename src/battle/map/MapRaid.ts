import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { tip, type Wording } from '../../core/text/words';
import { EntityType } from '../entity/BattleEntityData';
import type { MapEntity } from '../entity/MapEntity';
import { GameMap } from './GameMap';
import { petData } from './pets';
import { type MapPlayer, roleData, type ShowInfo } from './roles';
import { type TeamClass, TeamRaid } from './TeamRaid';
import { DungeonMoveTeam } from './teams/DungeonMoveTeam';
import { FollowMoveTeam } from './teams/FollowMoveTeam';
import { MoveTeam } from './teams/MoveTeam';

/** Conditions that forbid an action, with messages for the player. The first one that is true applies. */
export type Refusals = readonly (readonly [words: Wording, holds: () => unknown])[];

/** Paths end in the centre of a cell, up to this distance in px from the requested position. */
const CELL = 46;

export function isRefused(refusals: Refusals): boolean {
  const reason = refusals.find(([, holds]) => holds());
  if (reason) tip(reason[0]);
  return !!reason;
}

/** Base class of all maps with players. */
export class MapRaid extends TeamRaid {
  /** Entity type of players on this map, and whether others are audible. */
  roleEnityType = EntityType.IdleActor;
  mapOtherSoundEff = true;

  /** Movement class of players on this map. */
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
    if (entity && data.MaxHp) entity.SetHpBarValue(data.Hp ?? 0, data.MaxHp);
    if (entity) this.updateFollowPet(entity);
    dispatch(MessageDef.MINI_MAP_PLAYER_UPDATE_LIST);
    return entity;
  }

  /** Replaces the pet beside a player. */
  private updateFollowPet(owner: MapEntity): void {
    const { m_Info: info } = owner;
    const before = this.GetEntity(info.followPetHandle ?? '');
    if (before?.m_Info.id === info.followPetID) return;
    if (before) this.RemoveEntity(before.GetHandle());
    info.followPetHandle = this.CreateFollowPet(owner);
  }

  protected CreateFollowPet(owner: MapEntity): string {
    const pet = petData(owner);
    if (!pet) return '';
    const team = this.AddTeam(pet.data.handle, [pet.data], FollowMoveTeam);
    Object.assign(team, { owner, offset: { x: -pet.apart, y: 0 } });
    return pet.data.handle;
  }

  override RemoveEntity(handle: string): boolean {
    const pet = this.GetEntity(handle)?.m_Info.followPetHandle;
    if (pet) this.RemoveEntity(pet);
    return super.RemoveEntity(handle);
  }

  // ---- pushes about other players

  /** With type 1 the player slows down at the end. */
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

  /** Moves a player to a position immediately. He may continue walking from there. */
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
    if (bloodPer !== undefined) entity.SetHpBarValue(bloodPer, GameConst.PERCENT_RATE);
    if (showInfo) this.UpdateEntityShow(player.id, showInfo);
  }

  /** Updates a player whose clothes, name or class changed. */
  UpdateEntityShow(id: string, showInfo: ShowInfo): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    const look = roleData({ id, x: entity.x, y: entity.y, showInfo }, this.roleEnityType);
    const { id: kungfu, subJob, entityName, stageName, mlevel, roleShowData, title, followPetID } = look;
    Object.assign(entity.m_Info, { id: kungfu, subJob, entityName, mlevel, title, followPetID });
    // The details of a player do not include his realm.
    if (showInfo.stage) entity.m_Info.stageName = stageName;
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

  /** Removes a player who is out of sight. */
  NoVisual(id: string): void {
    this.RemoveEntity(id);
  }

  PKValueUpdate(id: string, value: number): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    entity.m_Info.pkValue = value;
    entity.updateRedNameState();
  }

  ShowEmoji(id: string, emoji: number): void {
    this.GetEntity(id)?.ShowEmoji(emoji);
  }

  // ---- the user's actions

  /** Whether the player is too busy to be moved automatically. */
  selfHaveAction(): boolean {
    return false;
  }

  /** The player's path to the place where he meets a walking character, and whether he is already near enough. */
  private pursuit: { way: object; isBeside(): boolean } | undefined;

  /** Conditions under which the player cannot approach anyone on this map. */
  protected readonly refusals: Refusals = [];

  /**
   * The player walks to a character or position until he is within `stop` px, faces it and calls `act`. He follows a moving target. Returns
   * false if a refusal applies; it is checked again on arrival, with a message both times.
   */
  approach(target: string | XY, stop: number, act: () => void, refusals: Refusals = []): boolean {
    const role = this.getMainRole();
    const place = typeof target === 'string' ? this.GetEntity(target) : target;
    const mayAct = () => !this.selfHaveAction() && !isRefused([...this.refusals, ...refusals]);
    if (!role || !place || !mayAct()) return false;
    const { x, y } = this.meetingPlace(place, stop);
    const isBeside = () => Math.hypot(place.x - role.x, place.y - role.y) <= stop;
    const arrive = () => {
      const isThere = typeof target !== 'string' || this.GetEntity(target) === place;
      if (!isThere) return;
      if (!isBeside() && Math.hypot(place.x - x, place.y - y) > stop) this.approach(target, stop, act, refusals);
      else if (mayAct()) {
        role.LookPos(place.x, place.y);
        act();
      }
    };
    if (!isBeside()) {
      const share = Math.max(0, stop - CELL) / Math.hypot(role.x - x, role.y - y);
      const isWalking = this.walkBeside({ x, y }, Math.min(1, share), arrive);
      if (x !== place.x || y !== place.y) this.pursuit = { way: this._findingPathAstar, isBeside };
      return isWalking;
    }
    this.GetMyTeam()?.StopMove();
    role.LookPos(x, y);
    act();
    return true;
  }

  /** Ends the player's path as soon as the walking character is near enough. */
  protected override Update(elapsed: number): void {
    super.Update(elapsed);
    const { pursuit } = this;
    if (pursuit?.way !== this._findingPathAstar || !pursuit.isBeside()) return;
    this.pursuit = undefined;
    this.GetMyTeam()?.StopMove(true);
  }

  /** Where the player meets the target, which may be walking. */
  protected meetingPlace({ x, y }: MapEntity | XY, _stop: number): XY {
    return { x, y };
  }

  /**
   * Walks to a point between a character and the player. `share` is the fraction of the distance from the character. Walks all the way if
   * the point is not walkable.
   */
  private walkBeside({ x, y }: XY, share: number, arrive: () => void): boolean {
    const role = this.getMainRole()!;
    const beside = { x: x + (role.x - x) * share, y: y + (role.y - y) * share };
    const { X, Y } = GameMap.PosToCell(beside.x, beside.y);
    const goal = GameMap.checkWalkable(X, Y) ? beside : { x, y };
    return this.walkTo(goal, arrive);
  }

  /** Path finding and movement of the player on this map. */
  protected walkTo({ x, y }: XY, arrive: () => void): boolean {
    return this.MoveOrder(MoveTeam.NONE_ORDER_2, x, y, 0, false, arrive);
  }

  // ---- leaving

  /** Called when the player changes to another map. */
  OnLeave(): void {
    this.GetMyTeam()?.StopMove();
  }
}
