import { EntityType } from '../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import { MapFsmState } from '../../battle/map/MapEntityFSM';
import { CreepsMoveTeam } from '../../battle/map/teams/plainTeams';
import { MathUtils, type XY } from '../../core/random/MathUtils';
import { GameServer } from '../../net/clock/GameServer';
import { CreepsFSM, type Neighbours } from './CreepsFSM';
import type { IdleMapRaid } from './IdleMapRaid';

const CHAT_EVERY = 10_000;
const SPEED = 0.75;
const RESTING = [MapFsmState.Idle, MapFsmState.Move];

const distance = (a: XY, b: XY): number => Math.hypot(a.x - b.x, a.y - b.y);

/** Manages the monsters of the home map. */
export class Creeps implements Neighbours {
  private readonly all = new Map<string, CreepsFSM>();
  /** The server time of the last speech bubble. */
  private dialogTimeStamp = GameServer.serverTimeMilli;

  constructor(private readonly raid: IdleMapRaid) {}

  add(handle: string, id: number, x: number, y: number): CreepsFSM | undefined {
    const creep = this.raid.CreateMonster(handle, id, x, y, EntityType.Creeps);
    if (!creep) return undefined;
    creep.m_Info.mSpeedBuff = SPEED;
    const fsm = new CreepsFSM(creep, this.raid.CreateTeamData(handle, [creep], CreepsMoveTeam), { x, y }, this);
    this.all.set(handle, fsm);
    return fsm;
  }

  /** Living monsters that are not in a fight. */
  private get free(): CreepsFSM[] {
    return [...this.all.values()].filter(({ entity }) => entity.canAttacked);
  }

  attackable(): number {
    return this.free.length;
  }

  /** Nearest free monster. */
  nearestTo(who: XY): string | undefined {
    const near = this.free.sort((a, b) => distance(a.entity, who) - distance(b.entity, who));
    return near[0]?.entity.GetHandle();
  }

  /** Returns the monster for a fight: the requested one, revived if necessary, or the nearest free one if another player is fighting it. */
  offer(handle: string, who: XY): string | undefined {
    const fsm = this.all.get(handle);
    if (fsm && !fsm.alive) fsm.revive();
    return fsm?.entity.canAttacked ? handle : this.nearestTo(who);
  }

  playerNear(creep: MapEntity): MapEntity | undefined {
    const { mEntityList, roleEnityType } = this.raid;
    const isNear = (other: MapEntity) =>
      other.GetInfo().type === roleEnityType && distance(other, creep) < CreepsFSM.interactRange;
    return [...mEntityList.values()].find(isNear);
  }

  /** Lets nearby monsters turn to a player who shows an emoji. */
  answer(player: MapEntity): void {
    for (const fsm of this.all.values())
      if (distance(fsm.entity, player) < CreepsFSM.interactRange) fsm.NeedInterract(player.GetHandle(), 500);
  }

  /** Sometimes lets a visible monster speak. */
  chat(): void {
    const now = GameServer.serverTimeMilli;
    if (now - this.dialogTimeStamp <= CHAT_EVERY) return;
    this.dialogTimeStamp = now;
    const [width, height] = [GameMap.viewPortWidth / 2, GameMap.viewPortHeight / 2];
    const near = this.free.filter(
      (fsm) => RESTING.includes(fsm.GetCurState()!) && this.raid.isNear(fsm.entity, width, height),
    );
    MathUtils.randomArray(near)?.TriggerDialog(false);
  }
}
