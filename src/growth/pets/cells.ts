import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, Ease, Tween } from '../../engine';
import type { Stack } from '../../ui/rows';
import { playOnce, showStanding } from '../../ui/spine';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { elementIconOf } from './describe';
import { isFood, type Pet, qualityOf, rowOf } from './rules';

const LEVEL = 30020021; // {0}级
const PLACE_NAMES = [30032334, 30032335, 30032336]; // 主宠 / 副宠 / 三宠
const PLAIN = 0xffffff;
/** Scales and durations in ms of the landing animation. */
const SPRING = [
  [1.4, 133],
  [0.8, 133],
  [1, 167],
] as const;
const GROWN = 500;

export interface PetPlace {
  isUnlock: boolean;
  petData: Pet | null;
  /** Equipment slot. */
  slot?: number;
  isRed?: boolean;
  /** Price of the next slot in jade. */
  unLockCost?: number;
}

/** Shared display code of both kinds of slots. */
function show(cell: PetMainEquipItem | PetMainComposeItem, { isUnlock, petData }: PetPlace): void {
  const row = rowOf(GameModules.Config, petData);
  cell.currentState = isUnlock ? (row ? 'normal' : 'empty') : 'lock';
  showStanding(cell.spine, ResDataPath.GetSpineShow(row?.appearId));
  if (row) QualityUtil.SetQualityShowBG(cell.qualityBg, row.quality);
  else Object.assign(cell.qualityBg, { source: 'panel_inset_png', tint: PLAIN });
  cell.elementIcon.source = elementIconOf(row);
  cell.lockImg.visible = !!petData?.locked;
}

export interface PetMainEquipItem extends PetMainEquipItemSkin {}
/** A slot for an equipped pet. */
export class PetMainEquipItem extends ItemRenderer<PetPlace> {
  protected override dataChanged(): void {
    const { slot = 0, petData, isRed } = this.data;
    show(this, this.data);
    this.titleLabel.text = text(PLACE_NAMES[slot]);
    this.levelLabel.text = petData ? text(LEVEL, petData.level) : '';
    this.redPoint.visible = !!isRed;
  }
}

export interface PetMainComposeItem extends PetMainComposeItemSkin {}
/** Slot of the board. */
export class PetMainComposeItem extends ItemRenderer<PetPlace> {
  protected override dataChanged(): void {
    const { petData, isUnlock, unLockCost } = this.data;
    show(this, this.data);
    this.levelLabel.text = petData ? String(petData.level) : '';
    this.expImg.visible = !!petData && isFood(GameModules.Config, petData);
    this.fieldLockImg.visible = !isUnlock && !unLockCost;
    this.costItem.visible = !!unLockCost;
    if (unLockCost) this.costItem.setPropData({ id: 1, count: unLockCost });
  }

  private spring(): void {
    const { spine } = this;
    const usual = 0.5;
    const tween = Tween.get(spine, { override: true }).set({ scaleX: usual * 0.6, scaleY: usual * 0.6 });
    for (const [size, ms] of SPRING) tween.to({ scaleX: usual * size, scaleY: usual * size }, ms, Ease.sineInOut);
  }

  /** Animation when a new pet has arrived. */
  playReachAnim(): void {
    this.spring();
  }

  /** Plays the merge effect. `then` is called at its end. */
  playCompSpine(then?: () => void): void {
    this.spring();
    GameModules.SoundManager?.PlayEffect('pet_gain_mp3');
    void playOnce(this.compSpine);
    if (then) Tween.get(this.compSpine, { override: true }).wait(GROWN).call(then);
  }

  /** Darkens cells that cannot take the dragged pet. */
  setMask(isDim: boolean): void {
    this.content.alpha = isDim ? 0.4 : 1;
  }
}

export interface PetEggButton extends PetEggButtonSkin {}
/** An egg with the number of available ones. */
export class PetEggButton extends Component {
  private egg = 0;
  /** The animation of the latest hatching egg. */
  private hatching: object | undefined;

  show(egg: number, place: number, price?: Stack): void {
    if (!this.egg) this.spine.res = `sp_ui_pet_egg${place}`;
    this.egg = egg;
    const count = GameModules.ItemModel.GetItemCount(egg);
    const next = price ? 0 : GameModules.ItemModel.getTimeItemNextRestoreTime(egg);
    this.countLabel.text = String(count);
    this.redPoint.visible = GameModules.PetModel.canHatch(egg);
    this.timeLabel.visible = this.timeLabel.includeInLayout = next > 0;
    if (next > 0) this.timeLabel.SetEndMilliTime(next);
    else this.timeLabel.Stop();
    this.eggCostItem.visible = this.eggCostItem.includeInLayout = !!price && count <= 0;
    if (price) this.eggCostItem.setPropData(price);
    if (!this.hatching) this.rest();
  }

  private rest(): void {
    const action = GameModules.ItemModel.GetItemCount(this.egg) > 0 ? 'a_3' : 'a_1';
    if (!this.spine.isRepeating(action)) this.spine.setAnimation(0, action, true);
  }

  /** Animation of a hatching egg, which is then reset. */
  async hatch(): Promise<void> {
    const track = this.spine.setAnimation(0, 'a_2');
    this.hatching = track;
    await track.waitTrackDispose();
    // The player may have opened the next egg.
    if (this.hatching !== track) return;
    this.hatching = undefined;
    this.rest();
  }
}

interface PetIcon {
  id: number;
  uid?: number;
  quality?: number;
  level?: number;
  isUse?: boolean;
  locked?: boolean;
  chosen?: boolean;
}

/** A pet in a list. */
export class PetIconItem extends GrowthTile<PetIcon> {
  protected override look = ({ id, level, isUse, locked, chosen }: PetIcon): TileLook => ({
    id,
    quality: qualityOf(GameModules.Config, { id }),
    level: level ? text(LEVEL, level) : '',
    worn: isUse,
    locked,
    chosen,
  });

  /** Shows an empty slot that can be filled. */
  setAdd(): void {
    this.show({ add: true });
  }

  setChoose(chosen: boolean): void {
    this.show({ ...this.look(this.data), chosen });
  }
}
