/*
 * Gives map objects with HP their ring, their hit effect and the buttons to start or cancel an
 * attack. Subclasses supply the sizes, the labels and the requests to send, and call `showHp` and
 * `showButtons` when they redraw. `place` spreads the object over two map layers, and `dispose`
 * has to collect the pieces again.
 */
import { chain, scale } from '../../../core/effects/chain';
import { Component, type Group, type Label } from '../../../engine';
import type { CountDownLabel } from '../../../ui/progress';
import { HpCircleBar } from '../../../ui/progress';
import { playOnce, SpineHelper } from '../../../ui/spine';
import { hpShare, hpText } from '../hp';
import type { CrossRivalMapRaid } from '../scene/CrossRivalMapRaid';

const [GOOD, LOW] = [0x7bd35b, 0xe0533f];
const HIT = 'sp_ui_xianyuzhengfeng_sjbd';

/** Common base of cores and the flag: HP, and buttons above all characters. */
export abstract class Stronghold extends Component {
  /**
   * `declare` gives types only and creates no fields, so parts assigned during construction are
   * not reset.
   */
  declare hpGr: Group;
  declare hpLabel: Label;
  declare timeLabel: CountDownLabel;
  /** Buttons to start and stop an attack. */
  declare actionGr: Group;
  declare openBtn: Component;
  declare cancelBtn: Component;
  protected raid: CrossRivalMapRaid | undefined;
  /** The player is attacking it. */
  isAttacked = false;
  private ring: HpCircleBar | undefined;

  protected abstract readonly radius: readonly [outer: number, inner: number];
  protected abstract readonly isCore: boolean;
  /** Numbers, above all characters and their beams. */
  protected abstract readonly labels: Group;
  abstract updateInfo(): void;
  protected abstract attack(): void;
  protected abstract cancel(): void;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // `raid` is read at the time of the tap, so the button does nothing before `place` or after
    // `dispose`.
    this.openBtn.addClickEvent(() => this.raid?.approach(this, () => this.attack()), this);
    this.cancelBtn.addClickEvent(() => this.cancel(), this);
  }

  /** Adds it to the map. */
  place(raid: CrossRivalMapRaid, x: number, y: number): void {
    this.raid = raid;
    Object.assign(this, { x, y });
    raid.mapViewPart?.mMapBottomEntityView.addChild(this);
    for (const part of [this.labels, this.actionGr]) {
      // These parts leave their parent, so their position must become one on the map. The offset
      // comes from the part's current y: -40 on an object at 500 gives 460. This expects parts
      // that have not been moved before.
      Object.assign(part, { x, y: y + part.y });
      raid.mapViewPart?.mMapEntityView.AddToTopLayer(part);
    }
  }

  protected showHp(hp: number): void {
    // Created at first use, because the `radius` of a subclass is not yet set while this base
    // class is being constructed.
    if (!this.ring) {
      this.ring = new HpCircleBar(0, 0, ...this.radius);
      this.hpGr.addChild(this.ring.getDisplay());
    }
    const share = hpShare(hp, this.isCore);
    // The share is passed with a maximum of 1. Exactly half already counts as low.
    this.ring.updateHp(share, 1, share > 0.5 ? GOOD : LOW);
    this.hpLabel.text = hpText(hp);
  }

  protected showButtons(isOpen: boolean): void {
    // A change of `isAttacked` becomes visible only when this runs again. At most one of the two
    // buttons is shown.
    const canAct = isOpen && !!this.raid && !this.raid.isHome;
    this.openBtn.visible = canAct && !this.isAttacked;
    this.cancelBtn.visible = canAct && this.isAttacked;
  }

  /** Plays the hit effect. */
  showHit(): void {
    const blow = SpineHelper.createAsyncSpine(HIT);
    if (!blow) return;
    const near = () => Math.round(Math.random() * 30 - 15);
    Object.assign(blow, { x: near(), y: near() });
    this.hpGr.addChild(blow);
    void playOnce(blow).then(() => blow.removeFromParent());
    chain(this.hpGr, [
      [1, scale(0.93)],
      [2, scale(1.05)],
      [3, scale(1)],
    ]);
  }

  dispose(): void {
    this.raid = undefined;
    // Since `place` these are no longer children of the object, so removing it alone would leave
    // them on the map.
    this.labels.removeFromParent();
    this.actionGr.removeFromParent();
    this.removeFromParent();
  }
}
