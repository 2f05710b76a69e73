/*
 * Draws the cabinets of a shop, each with two doors and three slots. A cabinet can be closed, show
 * hints through half-transparent doors, or open on its goods; each of these calls sets the doors
 * itself, so they can follow one another in different orders. The cabinet decides which slots are
 * visible, and a slot fills its own labels and images.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Component, Ease, Tween } from '../../engine';
import type { Stack } from '../../ui/rows';
import { playOver } from '../../ui/spine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { type SlotInfo, SlotKind } from './messages';
import { rowOf } from './rules';

/**
 * `OPEN` is the horizontal scale that remains of an open door, `AJAR` the opacity of a door during
 * a hint, and `DOOR` the time of a swing in ms.
 */
const [OPEN, AJAR, DOOR] = [0.1, 0.35, 260];
const SWAP = 400;

export interface CurioSlot extends CurioSlotSkin {}
/** Slot of a cabinet. */
export class CurioSlot extends Component {
  /** Shows an item. */
  show({ id, count }: Stack): void {
    this.frame.source = QualityUtil.getItemQualityFrameBg(QualityUtil.getItemQualityById(id));
    this.icon.source = ResDataPath.GetImgByID(id);
    // A curio itself shows no amount. Other items, pieces included, show theirs.
    this.countLab.text = rowOf(GameModules.Config, id) ? '' : `×${count}`;
    this.pieceImg.visible = GameModules.Config.AssetsConfig?.[id]?.type === PIECE;
    this.hintLab.text = '';
  }

  /** Shows only quality and type, after a reveal. */
  hint({ quality, type }: SlotInfo): void {
    this.frame.source = QualityUtil.getItemQualityFrameBg(quality);
    // Picture and amount are cleared because the slot may still hold those of an earlier item.
    this.icon.source = '';
    this.countLab.text = '';
    this.pieceImg.visible = type === SlotKind.CuriosPiece;
    this.hintLab.text = '?';
  }

  /** Replaces the item with an animation. */
  become(next: Stack): void {
    // The item shrinks to zero width in 200 ms, is exchanged while nothing of it can be seen, and
    // widens again in another 200 ms.
    Tween.get(this.thing, { override: true })
      .to({ scaleX: 0 }, SWAP / 2, Ease.quadIn)
      .call(() => this.show(next))
      .to({ scaleX: 1 }, SWAP / 2, Ease.quadOut);
  }
}
/**
 * Declared below the class that uses it. That works because `show` reads it only when called,
 * after the module has been loaded.
 */
const PIECE = 25;

export interface CurioCabinet extends CurioCabinetSkin {}
/** One of the three cabinets of a shop. */
export class CurioCabinet extends Component {
  get slots(): CurioSlot[] {
    return [this.slot0, this.slot1, this.slot2];
  }

  /** Slot of an item. Further items share the last one. */
  slotOf(place: number): CurioSlot {
    // Places 0 to 2 have their own slot; place 3 finds none and gets `slot2`.
    return this.slots[place] ?? this.slot2;
  }

  setSelected(isSelected: boolean): void {
    this.selectImg.visible = isSelected;
  }

  private swing(to: number, ms = DOOR): void {
    // The right door is a mirror image, so its scale has the opposite sign: closed is 1 and -1,
    // open is 0.1 and -0.1. `override` replaces a swing that is still running.
    Tween.get(this.leftDoor, { override: true }).to({ scaleX: to }, ms, Ease.quadOut);
    Tween.get(this.rightDoor, { override: true }).to({ scaleX: -to }, ms, Ease.quadOut);
  }

  /** Closes the doors and hides the content. */
  close(): void {
    this.leftDoor.alpha = this.rightDoor.alpha = 1;
    this.swing(1);
  }

  /** Makes the doors transparent: quality and type are visible. */
  hint(slots: readonly SlotInfo[]): void {
    for (const [i, slot] of this.slots.entries()) {
      slot.visible = !!slots[i];
      if (slots[i]) slot.hint(slots[i]);
    }
    this.slotGroup.alpha = 1;
    this.leftDoor.alpha = this.rightDoor.alpha = AJAR;
    // A duration of 0 shuts the doors at once, so that the hints are seen through closed doors and
    // not during a swing.
    this.swing(1, 0);
  }

  open(goods: readonly Stack[]): void {
    for (const [i, slot] of this.slots.entries()) {
      slot.visible = !!goods[i];
      if (goods[i]) slot.show(goods[i]);
    }
    this.slotGroup.alpha = 1;
    this.leftDoor.alpha = this.rightDoor.alpha = 1;
    this.swing(OPEN);
    // The delay grows with the index, 6, 9 and 12, so the items pop up one after another from left
    // to right in the order of `slots`.
    for (const [i, { thing }] of this.slots.entries())
      chain(thing, [[0, scale(0.2)], [6 + i * 3], [4, scale(1.12), Ease.quadOut], [3, scale(1), Ease.quadInOut]]);
  }

  /** Shakes the cabinet before it is opened. */
  shake(): void {
    chain(this, [
      [5, scale(1.06), Ease.cubicOut],
      [3, scale(1), Ease.sineInOut],
    ]);
  }

  celebrate(place: number): void {
    void playOver(this.slotOf(place).thing, 'sp_ui_shengji');
  }
}
