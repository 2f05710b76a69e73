import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { type Container, frame, type Group } from '../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../ui/spine';
import { GameMap } from '../map/GameMap';
import { FlyType } from './FlyType';

interface Place {
  x: number;
  y: number;
}

/** Direction of an effect. */
export enum EffDir {
  Right = 1,
  Left = 2,
}

interface Flight {
  from: Place;
  to: Place;
  time: number;
  duration: number;
}

/** An effect that is playing or will start later. */
export interface MapEffPlayData {
  mc: SkeletonAnimation;
  animName: string;
  /** Handle of the character that it follows. */
  bindHandle?: string;
  /** Draws the effect behind the character instead of in front. */
  isTargetBottom: boolean;
  isLoop: boolean;
  /** Delay before the start, and duration, in ms. −1 lasts until it is removed. */
  delay: number;
  catchTime: number;
  parent?: Container;
  flight?: Flight;
  isInit: boolean;
}

const LONGEST = 4000;
const SCALE = 0.42;
const DEFAULT_HIT = 'sp_skill_hit_normal_1001';
const DEFAULT_FLY = 'sp_skill_fly_normal_1001';

/** The effects on a map: hits, and projectiles between characters. */
export class MapEffMgr extends BaseSystem {
  private m_PlayMvList: MapEffPlayData[] = [];

  GetScale(_name: string): number {
    return SCALE;
  }

  /** Creates an effect that flies to a target and then disappears. */
  createMapEff(
    name: string | undefined,
    from: Place,
    to: Place,
    parent: Container,
    duration: number,
    animation = 'a_1',
    type = FlyType.Type4,
  ): void {
    const data = this.add(name || DEFAULT_FLY, animation);
    if (!data) return;
    const { mc } = data;
    Object.assign(data, { parent, isLoop: true, flight: { from, to, time: 0, duration } });
    const back = to.x < from.x;
    if (type === FlyType.Anim_Move && back) mc.scaleX *= -1;
    if (type !== FlyType.Normal) return;
    mc.rotation = (Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI;
    if (back) mc.scaleY *= -1;
  }

  /** Plays an effect on a character, at a certain part of the body. */
  PlayBecastEff(
    handle: string,
    { x, y }: Place,
    direction = EffDir.Right,
    name?: string,
    animation?: string,
  ): MapEffPlayData | undefined {
    const data = this.add(name || DEFAULT_HIT, animation || 'a_1');
    if (!data) return undefined;
    data.bindHandle = handle;
    Object.assign(data.mc, { x, y });
    if (direction === EffDir.Left) data.mc.scaleX *= -1;
    return data;
  }

  /** Plays an effect on the ground, below all characters. */
  PlayGroundEff(name: string, place: Place): MapEffPlayData | undefined {
    const data = this.add(name, 'a_1');
    if (data) Object.assign(data, { parent: GameMap.GetMap().mMapEntityView.drop });
    data?.mc.setPosition(place);
    return data;
  }

  private add(name: string, animName: string): MapEffPlayData | undefined {
    const mc = SpineHelper.createAsyncSpine(name);
    if (!mc) return undefined;
    mc.scaleX = mc.scaleY = this.GetScale(name);
    const data: MapEffPlayData = {
      mc,
      animName,
      isTargetBottom: false,
      isLoop: false,
      delay: 0,
      catchTime: LONGEST,
      isInit: false,
    };
    if (!this.m_PlayMvList.length) frame.start(this.Update, this);
    this.m_PlayMvList.push(data);
    return data;
  }

  Update(): void {
    this.m_PlayMvList = this.m_PlayMvList.filter((data) => this.goOn(data, frame.step));
    if (!this.m_PlayMvList.length) frame.stop(this.Update, this);
  }

  /** Updates an effect. Returns false when it is finished. */
  private goOn(data: MapEffPlayData, elapsed: number): boolean {
    const { mc, flight } = data;
    if (data.delay > 0) {
      data.delay -= elapsed;
      return true;
    }
    if (!data.isInit) {
      data.isInit = true;
      this.place(data);
    }
    const stays = flight ? this.fly(mc, flight, elapsed) : this.lasts(data, elapsed);
    if (!stays) mc.removeFromParent();
    return stays;
  }

  private fly(mc: SkeletonAnimation, flight: Flight, elapsed: number): boolean {
    flight.time += elapsed;
    const { from, to, time, duration } = flight;
    const share = Math.min(1, time / duration);
    mc.x = from.x + (to.x - from.x) * share;
    mc.y = from.y + (to.y - from.y) * share;
    return share < 1;
  }

  private lasts(data: MapEffPlayData, elapsed: number): boolean {
    if (data.catchTime === -1) return true;
    data.catchTime -= elapsed;
    return data.catchTime > 0;
  }

  private place(data: MapEffPlayData): void {
    const { mc, animName, bindHandle, isTargetBottom, isLoop, parent } = data;
    const target = bindHandle === undefined ? undefined : GameModules.RaidMgr.mMapRaid?.GetEntity(bindHandle);
    if (bindHandle !== undefined && !target) {
      data.catchTime = 0;
      return;
    }
    const space: Group | Container = target ?? parent ?? GameMap.GetMap().mMapEntityView.topLayer;
    space.addChildAt(mc, isTargetBottom ? 0 : space.numChildren);
    const track = mc.setAnimation(0, animName, isLoop);
    if (!isLoop) void track.waitPlayEnd().then(() => mc.removeFromParent());
  }
}
