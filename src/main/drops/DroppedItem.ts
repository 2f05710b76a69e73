/*
 * Displays one dropped item and moves it from the monster to its owner. SetItemData fills in the
 * picture and name, drop plays the fall, and FlyToTarget then moves the item frame by frame until
 * it arrives and the callback runs. Instances are reused, so clear has to undo what a flight
 * leaves behind.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { Component, Ease, resources, Tween } from '../../engine';
import { QualityUtil } from '../../ui/values/QualityUtil';

interface Place {
  x: number;
  y: number;
}

const EQUIPMENT = 3;
const FALLEN = 250;
const LIES = 400;
/** Initial speed in px per 1/60 s, and its increase per step. */
const FIRST_SPEED = 10;
const FASTER = 1.01;
const FRAME = 1000 / 60;

export interface DroppedItem extends DroppedItemSkin {}
/** An item dropped by a defeated monster, which flies to the winner. */
export class DroppedItem extends Component {
  override touchEnabled = false;
  override touchChildren = false;
  private flySpeed = FIRST_SPEED;
  private targetHandle = '';
  private callback: (() => void) | null = null;

  SetItemData(id: number): void {
    const row = GameModules.Config.AssetsConfig?.[id];
    const quality = QualityUtil.getQualityBg(row?.quality ?? 1);
    this.imgIcon.source = row ? this.pictureOf(row.icon, row.type) : '';
    this.spEff.loopAnim = `a_${quality}`;
    QualityUtil.setLabelQualityStyle(this.labName, quality);
    this.labName.text = text(row?.name ?? 0);
  }

  /**
   * Returns the icon unless it is equipment without a loaded picture. Then the first eight
   * characters are replaced: icon_4050102 becomes icon_3110102.
   */
  private pictureOf(icon: string, type: number): string {
    if (type !== EQUIPMENT || resources.has(`${icon}_png`)) return icon;
    const other = `icon_311${icon.slice(8)}`;
    console.warn(`缺少装备icon资源 ${icon}   用默认装备icon代替`);
    return other;
  }

  /** Drops the item, lets it lie briefly, then flies it to the owner. */
  drop(from: Place, to: Place, owner: string, arrived: () => void): void {
    this.setPosition(from);
    const size = (scale: number) => ({ scaleX: scale, scaleY: scale });
    // Two tweens run side by side: this one moves the item across the ground, the one on groupAll
    // makes it hop and grow. The hop's 0.55 and 0.45 add up to FALLEN, so both land together, and
    // the small bounce of 140 ms fits into the wait.
    Tween.get(this)
      .to({ ...to }, FALLEN, Ease.sineOut)
      .wait(LIES)
      .call(() => this.FlyToTarget(owner, arrived));
    Tween.get(this.groupAll)
      .set({ ...size(0.3), y: -20 })
      .to({ ...size(1), y: -70 }, FALLEN * 0.55, Ease.quadOut)
      .to({ y: 0 }, FALLEN * 0.45, Ease.quadIn)
      .to({ y: -14 }, 70, Ease.quadOut)
      .to({ y: 0 }, 70, Ease.quadIn);
  }

  FlyToTarget(handle: string, arrived: () => void): void {
    this.targetHandle = handle;
    this.callback = arrived;
    this.flySpeed = FIRST_SPEED;
    this.labName.visible = false;
    TimerManager.ins().doFrame(1, 0, this.fly, this);
  }

  private fly(elapsed: number): void {
    const owner = GameModules.RaidMgr.mMapRaid?.GetEntity(this.targetHandle);
    // Scales the step by elapsed time, so the speed doesn't depend on the frame rate. After 33.3
    // ms, two frames have passed: the first step is 20 px and the speed grows to 10.201.
    const frames = elapsed / FRAME;
    const way = this.flySpeed * frames;
    // The owner's position is read anew in each step, so the item follows him. If he has left the
    // map, the distance is 0 and the flight ends on the spot.
    const [dx, dy] = owner ? [owner.x - this.x, owner.y - this.y] : [0, 0];
    const distance = Math.hypot(dx, dy);
    this.flySpeed *= FASTER ** frames;
    // This also catches a distance of 0, by which the lines below would divide.
    if (distance <= way) {
      this.flyOver();
      return;
    }
    this.x += (dx / distance) * way;
    this.y += (dy / distance) * way;
  }

  private flyOver(): void {
    // Taken before clear, which sets the field to null. It is called last because it may hand the
    // item back for reuse.
    const { callback } = this;
    this.clear();
    callback?.();
  }

  /**
   * Stops the timer and both tweens, so that a reused item doesn't continue an old flight. The
   * callback is dropped without being called.
   */
  clear(): void {
    TimerManager.ins().removeAll(this);
    for (const part of [this, this.groupAll]) Tween.removeTweens(part);
    this.callback = null;
    this.labName.visible = true;
    this.removeFromParent();
  }
}
