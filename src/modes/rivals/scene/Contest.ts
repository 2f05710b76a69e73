/*
 * Keeps the herbs, cores and flag of a map in step with the server and shows who is using them.
 * `begin` builds the cores and the flag from the room record, `update` applies later news, and
 * `end` disposes of everything. Starts of attacks run through `attack` to `begins`, which draws
 * the line and the bar at the character; stops run through `stop` to `ends`. When the player's own
 * attack stops after a full cycle, the next request is sent at once. When a fight stops it, the
 * target is noted in `qinranBreak` until `resume` reads it.
 */
import { EntityType } from '../../../battle/entity/BattleEntityData';
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { type MapPoint, Team } from '../../../battle/overview/BaseMiniMap';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { GameServer } from '../../../net/clock/GameServer';
import { CrossRivalBoxStatus, defenderId, FULL_HP, RivalKind, RivalPlace, RivalStage } from '../constants';
import { CrossRivalBox } from '../figures/CrossRivalBox';
import { CrossRivalEssenceEntity } from '../figures/CrossRivalEssenceEntity';
import { CrossRivalFormationEntity } from '../figures/CrossRivalFormationEntity';
import type { Stronghold } from '../figures/Stronghold';
import type { CoreDefender, MapNews, RoomRecord } from '../messages';
import type { CrossRivalEntityData } from '../room/CrossRivalEntityData';
import type { CrossRivalMapRaid } from './CrossRivalMapRaid';
import type { RivalBox } from './raid';

const PUPPET = 30104080; // 守阵傀儡
/** Reasons for the end of an attack. */
enum Ending {
  Fight = 1,
  /** The cycle is complete; the attack can continue. */
  Cycle = 2,
}

type Deed = keyof CrossRivalEntityData['actionEvent'];

const rooms = () => GameModules.CrossRivalRoomModel;
const stateOf = ({ bloodPer, targetId }: Pick<CoreDefender, 'bloodPer' | 'targetId'>): MapEntityStatus => {
  // Death comes first: a defender with no health left is dead even if a `targetId` is still set.
  if (bloodPer <= 0) return MapEntityStatus.Dead;
  return targetId ? MapEntityStatus.Battle : MapEntityStatus.None;
};

/** The objects that camps compete for on a map: herbs, cores and the flag. */
export class Contest {
  /**
   * Starts empty, because `begin` creates no herbs. `updateBox` adds a box at the first news about
   * its id and removes it when it is finished.
   */
  readonly boxes = new Map<number, CrossRivalBox>();
  readonly cores = new Map<number, CrossRivalFormationEntity>();
  flag: CrossRivalEssenceEntity | undefined;

  constructor(private readonly raid: CrossRivalMapRaid) {}

  begin(room: RoomRecord): void {
    // During the flag stage, there are no cores.
    const isFlagStage = GameModules.CrossRivalModel.getCrossRivalStage() === RivalStage.Flag;
    for (const core of isFlagStage ? [] : room.coreInfo) {
      const parsed = rooms().parseFormationData(core);
      const entity = new CrossRivalFormationEntity();
      this.cores.set(core.id, entity);
      entity.place(this.raid, parsed.x, parsed.y);
      for (const [i, one] of core.defenders.entries()) this.addDefender(entity, defenderId(core.id, i), one);
      entity.update(parsed);
    }
    // The flag depends on the position in the tables, not on the stage, so it can also stand on
    // the map while there are cores.
    const place = GameModules.Config.CrossRivalPositionConfig?.[RivalPlace.Flag]?.[1]?.position;
    if (place) {
      this.flag = new CrossRivalEssenceEntity();
      this.flag.place(this.raid, place.x, place.y);
      this.flag.update(room.flagInfo);
    }
    // Attacks that were already running are replayed last, because `attackCore` and `attackFlag`
    // do nothing if their target does not exist yet.
    for (const { core, playerId, time, atkTime } of room.coreAtkInfo) this.attackCore(core, playerId, time, atkTime);
    for (const { playerId, time, atkTime } of room.flagAtkInfo) this.attackFlag(playerId, time, atkTime);
  }

  end(): void {
    for (const thing of [...this.boxes.values(), ...this.cores.values()]) thing.dispose();
    this.flag?.dispose();
    this.flag = undefined;
    this.boxes.clear();
    this.cores.clear();
  }

  update(news: MapNews): void {
    for (const box of news.collects ?? []) this.updateBox(rooms().parseBoxData(box));
    // Cores come before defenders: a core that rises again refills its fallen defenders, and the
    // exact values for defenders in the same news must overwrite that.
    for (const core of news.cores ?? []) this.updateCore(core);
    // A `type` of 0 starts an attack; any other value stops it, with `subType` as the reason.
    for (const { type, subType, core, playerId, time, atkTime } of news.coreOperates ?? [])
      if (type) this.stopCore(core, playerId, subType);
      else this.attackCore(core, playerId, time, atkTime);
    for (const { id, bloodPer, targetId } of news.defenders ?? [])
      this.raid.setHp(id, bloodPer, stateOf({ bloodPer, targetId }), targetId);
    if (news.flagUpdate) this.flag?.update(news.flagUpdate);
    for (const { type, subType, playerId, time, atkTime } of news.flagOperates ?? [])
      if (type) this.stopFlag(playerId, subType);
      else this.attackFlag(playerId, time, atkTime);
  }

  // ---- actions of characters

  private begins(id: string, deed: Deed, at: CrossRivalBox | Stronghold, end: number, cycle: number): void {
    // `GetEntity` also creates a character who is still waiting to be displayed, so his action is
    // not lost.
    const entity = this.raid.GetEntity(id);
    if (!entity) return;
    // He has to stop first, or his old path would carry him away from the object again.
    this.raid.GetTeamByHandler(id)?.StopMove();
    this.raid.bringNear(entity, at);
    entity.m_Info.actionEvent[deed] = true;
    entity.showLineEff(at);
    // Without an end time, the bar remains empty.
    entity.recordBarData(true, end ? Math.max(0, end - GameServer.serverTimeMilli) : cycle, cycle, !!end);
  }

  private ends(id: string, deed: Deed): void {
    const entity = this.raid.GetEntity(id);
    if (!entity) return;
    const { actionEvent } = entity.m_Info;
    // Cleared before the check below, which looks at all actions; otherwise this one would count
    // as still running and its line would never disappear.
    actionEvent[deed] = false;
    // The line and the bar already belong to a newer action.
    if (Object.values(actionEvent).some(Boolean)) return;
    entity.hideLineEff();
    entity.recordBarData(false);
  }

  // ---- herbs

  updateBox(record: RivalBox): void {
    const { id, status, playerId, collectTime, sulpTime, x, y } = record;
    const isOpening = status === CrossRivalBoxStatus.opening;
    let box = this.boxes.get(id);
    // Read before `setData` passes the new record to the box, to find out whose action has to end.
    const before = box?.collector;
    // Also runs when the same player is interrupted by a fight. His line and bar are removed here,
    // and the paused bar is shown again further down.
    if (before && (before !== playerId || !isOpening)) this.ends(before, 'isInBox');
    // Handled before the creation of a box, so that news about a finished box which was never
    // shown does not create one.
    if (status === CrossRivalBoxStatus.finish) {
      box?.dispose();
      this.boxes.delete(id);
      return;
    }
    if (!box) {
      box = Object.assign(new CrossRivalBox(), { x, y });
      this.boxes.set(id, box);
      this.raid.mapViewPart?.mMapBottomEntityView.addChild(box);
    }
    box.setData(this.raid, record);
    // `sulpTime` is the time left, but `begins` expects an end time and subtracts the clock again.
    // With 4000 left of 10,000, the bar gets 4000 of 10,000.
    if (isOpening) this.begins(playerId, 'isInBox', box, GameServer.serverTimeMilli + sulpTime, collectTime);
    // The bar pauses while the player fights for the box.
    else if (status === CrossRivalBoxStatus.break)
      this.raid.GetEntity(playerId)?.recordBarData(true, sulpTime, collectTime);
  }

  // ---- cores

  private addDefender(core: CrossRivalFormationEntity, id: string, one: CoreDefender): void {
    // The spread comes first so that the id, name and status given here replace those of the
    // server's record. Without a map view, no entity is created and the core gets no defender.
    const entity = this.raid.addPerson({
      ...one,
      id,
      name: `${one.name}.${text(PUPPET)}`,
      camp: rooms().roomInfo?.campId,
      type: RivalKind.Defender,
      status: stateOf(one),
      notHide: true,
      noeUseScale: true,
    });
    if (entity) core.post(entity);
  }

  private updateCore(change: Omit<NonNullable<MapNews['cores']>[number], 'defenders'>): void {
    const core = this.cores.get(change.id);
    if (!core) return;
    // Compares with the old health, so it has to run before `core.update`. Only defenders at 0 are
    // refilled; those with health left keep it.
    if (core.core.hp <= 0 && change.hp > 0)
      for (const { m_Info } of core.mapEntityList)
        if (m_Info.hp <= 0) this.raid.setHp(m_Info.handle, FULL_HP, MapEntityStatus.None, '');
    core.update(change);
  }

  attackCore(id: number, player: string, end: number, cycle: number): void {
    const core = this.cores.get(id);
    if (core) this.attack(core, 'isInFormation', player, end, cycle);
  }

  stopCore(id: number, player: string, reason: number): void {
    const core = this.cores.get(id);
    // The line and bar of other players end here too, but what follows concerns just the player's
    // own attack.
    if (!core || !this.stop(core, 'isInFormation', player)) return;
    // The main character surely exists here, because `stop` returns true only if he does.
    if (reason === Ending.Fight) this.raid.getMainRole()!.m_Info.qinranBreak.core = id;
    else if (reason === Ending.Cycle && this.raid.goesOn) rooms().sendCoreAttack(id);
  }

  // ---- the flag

  attackFlag(player: string, end: number, cycle: number): void {
    if (this.flag) this.attack(this.flag, 'isInEssence', player, end, cycle);
  }

  stopFlag(player: string, reason: number): void {
    if (!this.flag || !this.stop(this.flag, 'isInEssence', player)) return;
    // The flag has no id, so a boolean is enough to note it, whereas a core is noted by its id.
    if (reason === Ending.Fight) this.raid.getMainRole()!.m_Info.qinranBreak.essence = true;
    else if (reason === Ending.Cycle && this.raid.goesOn) rooms().sendEssenceOpen();
  }

  private attack(at: Stronghold, deed: Deed, player: string, end: number, cycle: number): void {
    this.begins(player, deed, at, end, cycle);
    if (player === GameModules.ActorModel.actorID) this.showOwn(at, true);
  }

  /** Returns whether it was the player's own attack. */
  private stop(at: Stronghold, deed: Deed, player: string): boolean {
    this.ends(player, deed);
    // Checked after `ends`, so the display is cleared for everybody, even if the player's own
    // character is missing.
    const isOwn = player === GameModules.ActorModel.actorID && !!this.raid.getMainRole();
    if (isOwn) this.showOwn(at, false);
    return isOwn;
  }

  private showOwn(at: Stronghold, isAttacked: boolean): void {
    at.isAttacked = isAttacked;
    at.updateInfo();
  }

  /** Continues an attack that a fight has interrupted. */
  resume(): void {
    const own = this.raid.getMainRole();
    if (!own) return;
    const { qinranBreak } = own.m_Info;
    // Copies both values before the next line clears them in the same object.
    const { core, essence } = qinranBreak;
    // Cleared before the checks, so the note is used once. If the player has died or the attack
    // may not go on, it is dropped and cannot start an attack later.
    Object.assign(qinranBreak, { core: 0, essence: false });
    if (!this.raid.goesOn || own.m_Info.hp <= 0) return;
    // A core id of 0 means that no core was noted. If both are set, the core wins.
    if (core) rooms().sendCoreAttack(core);
    else if (essence) rooms().sendEssenceOpen();
  }

  /** Positions of cores and the flag for the small map. */
  points(): MapPoint[] {
    // The icon ends in 1 while the object has health and in 2 otherwise: a core with 0 health gets
    // `xyzf_icon_zhenfa_2`.
    const point = ({ hashCode: uid, x, y }: Stronghold, name: string, isUp: boolean): MapPoint => ({
      uid,
      team: Team.Other,
      type: EntityType.Actor,
      pos: { x, y },
      showIcon: `xyzf_icon_${name}_${isUp ? 1 : 2}`,
    });
    const cores = [...this.cores.values()].map((core) => point(core, 'zhenfa', core.core.hp > 0));
    return this.flag ? [...cores, point(this.flag, 'benyuan', this.flag.hp > 0)] : cores;
  }
}
