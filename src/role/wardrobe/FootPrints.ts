import { GameConst } from '../../core/constants/GameConst';
import { ObjectPool } from '../../core/pool/ObjectPool';
import { TimerManager } from '../../core/timers/TimerManager';
import { type Container, Tween } from '../../engine';
import { type RoleShowSpine, type SkeletonAnimation, SpineHelper } from '../../ui/spine';
import { wearRow } from '../looks/tables';

const FRAME = GameConst.SEC_MILLI_PER_FRAME_60;
const STEP = 20 * FRAME;
const WAY_TIME = 60 * FRAME;
/** Movement of a footprint until it disappears. */
const AWAY = { x: -313, y: -20 };

/** Animated footprints of a figure that runs on the spot. Runs until it is closed. */
export class FootPrints {
  constructor(
    private readonly ground: Container,
    private readonly runner: RoleShowSpine,
    private readonly fashion: () => number,
    private readonly dust?: SkeletonAnimation,
  ) {
    dust?.setAnimation(0, 'a_1', true);
    this.PlayFootPrint();
    TimerManager.ins().doTimer(STEP, 0, this.PlayFootPrint, this);
  }

  private PlayFootPrint(): void {
    const { mountPlace } = this;
    if (this.dust && mountPlace) Object.assign(this.dust, { x: mountPlace.x, y: mountPlace.y });
    const look = wearRow(this.fashion())?.appearIds[0];
    if (!look) return;
    const print = ObjectPool.pop('FootPrint');
    this.ground.addChildAt(print, 0);
    const { x, y } = mountPlace ?? { x: 0, y: 0 };
    print.Play(look, { x, y });
    // Moves and disappears automatically.
    Tween.get(print).to({ x: x + AWAY.x, y: y + AWAY.y }, WAY_TIME);
  }

  /** Behind the mount, if the runner has one. */
  private get mountPlace(): { x: number; y: number } | null {
    const { swordSeat: mount } = this.runner;
    return mount?.loaded ? SpineHelper.getBonePosInNode(mount, 'p_smoke', this.ground) : null;
  }

  close(): void {
    TimerManager.ins().remove(this.PlayFootPrint, this);
  }
}
