/*
 * Shows one effect on the board, either as a fixed picture or as a skeleton animation. init()
 * clears what the last use left behind, fills in the picture or the skeleton and starts the spin
 * if the row asks for one. playSpineAni() comes after it, because it plays the skeleton that
 * init() has created.
 */
import { Component, Tween } from '../../../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../../../ui/spine';
import type { EffectRow } from '../../fight/tables';
import { soon, speed } from '../pace';

const PICTURE = 1;
const TURN = 300;
const STAND_IN = 'sp_skill_baodian_154201';

export interface TeamFightEffect2 extends TeamFightEffectSkin {}
/** An effect on the board. Reused only for the same effect. */
export class TeamFightEffect2 extends Component {
  uid = 0;
  private spine: SkeletonAnimation | null = null;

  constructor(readonly effectId: number) {
    super();
    this.skinName = 'TeamFightEffectSkin';
    this.touchEnabled = this.touchChildren = false;
  }

  init(row: Pick<EffectRow, 'resType' | 'res' | 'isRotate' | 'scale'>, uid: number): void {
    this.uid = uid;
    // A reused effect may still carry the endless spin of its last use, which would otherwise go
    // on turning it.
    Tween.removeTweens(this);
    Object.assign(this, { rotation: 0, scaleX: 1, scaleY: 1, visible: true });
    const size = row.scale || 1;
    if (row.resType === PICTURE) {
      this.img.source = row.res;
      this.img.scaleX = this.img.scaleY = size;
    } else {
      this.createSpine(row.res);
      if (this.spine) this.spine.scaleX = this.spine.scaleY = size;
    }
    if (row.isRotate) Tween.get(this, { loop: true }).set({ rotation: 0 }).to({ rotation: 360 }, soon(TURN));
  }

  createSpine(name: string): void {
    // A reused effect keeps its skeleton; a second one would be added on top of the first.
    if (this.spine) return;
    this.spine = SpineHelper.createAsyncSpine(name);
    if (!this.spine) {
      console.warn(`未找到特效${name}，使用${STAND_IN}代替`);
      this.spine = SpineHelper.createAsyncSpine(STAND_IN);
    }
    if (this.spine) this.spGr.addChild(this.spine);
  }

  /** Static pictures have no animation and stay until the end of the fight. */
  playSpineAni(isLoop: boolean, done?: () => void): void {
    const { spine } = this;
    if (!spine) return;
    spine.setTimeScale(speed());
    const track = spine.setAnimation(0, 'a_1', isLoop);
    if (done) void track.waitTrackDispose().then(done);
  }
}
