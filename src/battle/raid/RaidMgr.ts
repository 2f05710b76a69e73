import { MessageCenter } from '../../core/bus/MessageCenter';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { registry } from '../../core/modules/registry';
import { frame, guard } from '../../engine';
import type { Raid } from './Raid';

/** The scene to enter, and where. */
export interface GameMapData {
  fubenID: number;
  fbType: number;
  mapX: number;
  mapY: number;
}

export interface MapScene extends Raid {
  mMapId: number;
  mFbType: number;
}

/** After a hidden page the first step is no longer than this. */
const LONGEST_STEP = 250;

/** Kind of map → the class that runs it. */
const MAP_RAIDS: Record<number, string> = { 1: 'IdleMapRaid', 3: 'TempleMapRaid', 5: 'DungeonPetSoulMutlMapRaid' };

/** One place for a scene: a new one takes over at the beginning of a step. */
class Slot<T extends Raid> {
  /** The newest scene, which may still be waiting. */
  latest: T | undefined;
  private current: T | undefined;
  private next: T | undefined;
  private last = 0;

  enter(raid: T): void {
    this.next = this.latest = raid;
  }

  clear(): void {
    const raid = this.latest;
    this.latest = this.current = this.next = undefined;
    if (!raid) return;
    raid.mIsExit = true;
    raid.OnExit();
  }

  step(now: number): void {
    const elapsed = Math.min(now - (this.last || now), LONGEST_STEP);
    this.last = now;
    const { next } = this;
    if (next) {
      this.next = undefined;
      if (this.current) {
        this.current.mIsExit = true;
        guard(() => this.current!.OnExit());
      }
      this.current = next;
      next.mIsExit = false;
      guard(() => next.OnEnter());
    }
    guard(() => this.current?.DoUpdate(elapsed));
  }
}

/** Steps the map, and the fight before it, in every frame. */
export class RaidMgr extends BaseSystem {
  private readonly map = new Slot<MapScene>();
  private readonly battle = new Slot<Raid>();

  protected override Init(): void {
    frame.start(this.UpdateTime, this);
    MessageCenter.ins().addListener('RECONNET_SUCCESS', this.ClearBattleRaid, this);
  }

  UpdateTime(now: number): undefined {
    this.map.step(now);
    this.battle.step(now);
  }

  get mMapRaid(): MapScene | undefined {
    return this.map.latest;
  }

  get mBattleRaid(): Raid | undefined {
    return this.battle.latest;
  }

  GetCurMapRaid(): MapScene | undefined {
    return this.map.latest;
  }

  /** Makes the scene of a map; it runs from the next step on. */
  EnterNewMapRaid(data: GameMapData): MapScene {
    const GameMap = registry.get('GameMap');
    GameMap?.parser(data);
    const name = MAP_RAIDS[data.fbType];
    if (!name) console.error(`GetMapRaid not def fbtype => ${data.fbType}, fbid => ${data.fubenID}`);
    const Scene = registry.get(name ?? 'MapRaid') ?? registry.get('MapRaid');
    const raid: MapScene = Object.assign(new Scene(), { mMapId: data.fubenID, mFbType: data.fbType });
    this.map.enter(raid);
    GameMap?.UpdateScene();
    raid.Init();
    return raid;
  }

  MapRaidClear(): void {
    this.map.clear();
  }

  SetNextBattleRaid(raid: Raid): void {
    this.battle.enter(raid);
  }

  ClearBattleRaid(): void {
    this.battle.clear();
  }

  OnMapClick(x: number, y: number): void {
    this.mMapRaid?.OnMapClick(x, y);
  }
}
