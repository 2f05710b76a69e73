/*
 * Draws the falling balloon and what comes out of it, a burst of coins or an equipment icon. A
 * balloon stores its landing point for its side, and both rewards start from that point, so the
 * balloon has to be shown first. Everything is added to one parent, whose children are searched
 * when the display is cleared.
 */
import { chain, FRAME, scale } from '../../../../core/effects/chain';
import { ExplodeItemAnimator } from '../../../../core/effects/ExplodeItemAnimator';
import { Component, type Container, Ease, Point, Tween } from '../../../../engine';
import type { Camp } from '../../constants';
import type { Point as Place } from '../show';
import type { DoubleTowerBattleHead } from './DoubleTowerBattleHead';
import { DoubleTowerEquipIcon } from './DoubleTowerBattleHead';

const COINS = 15;
/**
 * The fall and the stay are counted in frames.
 */
const FALL = 150;
const STAYS = 75;
/** Distance in px from the edge to the centre of an equipment icon. */
const MIDDLE = 75;

export interface DoubleTowerCoin extends DoubleTowerCoinSkin {}
export class DoubleTowerCoin extends Component {}

export interface DoubleTowerEquipBalloon extends DoubleTowerEquipBalloonSkin {}
/** A balloon with a reward. */
export class DoubleTowerEquipBalloon extends Component {
  PlayFallAnimation(): void {
    this.balloonSp.play('a_1');
  }
  PlayOpeningAnimation(): Promise<void> {
    return this.balloonSp.setAnimation(0, 'a_2', false).waitPlayEnd();
  }
  PlayOpenedAnimation(): void {
    this.balloonSp.play('a_3');
  }
}

/** Shows balloons and their rewards. The rules do not depend on these animations. */
export class Gifts {
  /**
   * Landing points in the parent's coordinates, replaced by each new balloon of the side.
   */
  private readonly places: Record<Camp, Place> = { 1: { x: 0, y: 0 }, 2: { x: 0, y: 0 } };

  constructor(
    private readonly parent: Container,
    private readonly headOf: (camp: Camp) => DoubleTowerBattleHead,
  ) {}

  /** Shows a balloon that comes down on a side and opens. */
  balloon(camp: Camp): void {
    const balloon = new DoubleTowerEquipBalloon();
    const { width, height } = this.parent;
    // In a parent of 640 x 1000, side 1 lands at (96, 560) and side 2 at (544, 340).
    const end = camp === 1 ? { x: 96, y: height * 0.56 } : { x: width - 96, y: height * 0.34 };
    this.places[camp] = end;
    Object.assign(balloon, { x: width / 2 - 60, y: -150, touchEnabled: false });
    // Index 0 puts the balloon behind the parent's other children.
    this.parent.addChildAt(balloon, 0);
    balloon.PlayFallAnimation();
    // The tween does not wait for the opening animation, so the stay includes it, and the balloon
    // goes 225 frames after its start.
    Tween.get(balloon)
      .to({ x: end.x - 60, y: end.y - 140 }, FALL * FRAME)
      .call(() => void balloon.PlayOpeningAnimation().then(() => balloon.PlayOpenedAnimation()))
      .wait(STAYS * FRAME)
      .call(() => balloon.removeFromParent());
  }

  coinBurst(camp: Camp): void {
    const request = { cls: DoubleTowerCoin, scale: 0.3, count: COINS, parent: this.parent };
    ExplodeItemAnimator.ins().playWithDefaultTrackData(request, this.places[camp]);
  }

  /** Shows an icon that moves from the balloon to the status bar of the side. */
  equipment(camp: Camp, id: number): void {
    const icon = new DoubleTowerEquipIcon();
    icon.data = id;
    const { x, y } = this.places[camp];
    // A negative horizontal scale mirrors the icon for side 2.
    const side = camp === 1 ? 1 : -1;
    const slot = this.headOf(camp).equipItem;
    // The slot lies in the status bar, so its point goes through global coordinates into those of
    // the parent, where the icon moves.
    const at = slot.localToGlobal(15, 15);
    const end = this.parent.globalToLocal(at.x, at.y, new Point());
    // The anchor in the middle makes the icon grow and shrink around its centre.
    Object.assign(icon, { anchorOffsetX: MIDDLE, anchorOffsetY: MIDDLE, x: x + 30, y: y - 30, ...scale(0) });
    this.parent.addChild(icon);
    chain(icon, [
      [6, { scaleX: 0.6 * side, scaleY: 0.6 }, Ease.backOut],
      [12, { x: end.x, y: end.y, scaleX: 0.2 * side, scaleY: 0.2 }, Ease.quadIn],
    ]).call(() => icon.removeFromParent());
  }

  clear(): void {
    // Loops over a copy, because removing a child changes the parent's list.
    for (const child of [...this.parent.children])
      if (child instanceof DoubleTowerEquipBalloon || child instanceof DoubleTowerEquipIcon) {
        Tween.removeTweens(child);
        child.removeFromParent();
      }
  }
}
