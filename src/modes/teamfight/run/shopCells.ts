/*
 * Draws the cells of the run's shop: offers, purchased heroes and equipment, and the odds of the
 * prices. A new `data` value leads to `dataChanged`, which redraws the cell from it, so parts that
 * differ between two values must be set there again. Offers ask the model how a purchase would
 * affect the pack; slots draw just what they are given. Both animations end at full scale and
 * leave `data` alone.
 */
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease } from '../../../engine';
import { percent } from '../../../ui/values/percent';
import { openWindow } from '../../../ui/windows';
import type { HeroCellData } from '../show/icons/TeamFightHeroCell';
import { COIN, type Offer, type PackEntry, TeamFightEquipItemType } from './rules';

const { hero } = TeamFightEquipItemType;

/** Shows the abilities of a hero or equipment. */
export function showInfo(id: number, type: TeamFightEquipItemType, level: number): void {
  // May be undefined; the star goes only to the hero window.
  const star = GameModules.ElfModel.getElfDataById(id)?.star;
  if (type === hero) openWindow('TeamFightHeroInfoPanel', [id], 0, true, level, star);
  else openWindow('TeamFightBattleEquipPanel2', { id, lv: level });
}

/**
 * Merges the parts of the skin into the type of the class, so `infoBtn`, `card` and others need no
 * field declarations. The other cells do the same.
 */
export interface TeamFightShopHeroCell extends TeamFightShopHeroCellSkin {}
/** An offer in the shop, or an empty place after it was bought. */
export class TeamFightShopHeroCell extends ItemRenderer<{ offer: Offer | null }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.infoBtn.addEventListener('touchTap', () => {
      // Read at the time of the tap, because the listener is added once while the offer changes.
      const { offer } = this.data;
      if (offer) showInfo(offer.id, offer.type, 1);
    });
  }

  protected override dataChanged(): void {
    const { TeamFightModel: model } = GameModules;
    const { offer } = this.data;
    // An empty place hides its content, not the cell itself.
    this.content.visible = !!offer;
    if (!offer) return;
    const { id, type } = offer;
    const { isCanUpLevel, isCanUpStar } = model.isUpLevelAndUpStar(id, type);
    const look: HeroCellData = {
      id,
      type,
      level: 1,
      isShowcostData: true,
      isShowUpFlag: isCanUpStar,
      isShowLightSpine: isCanUpLevel,
    };
    this.card.data = look;
    this.nameLab.text = text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);
    Util.setGray(this.content, model.isMaxStar(id, type));
  }

  /** Turns the card over. */
  flip(): void {
    chain(this.content, [
      [2, { scaleX: 0 }],
      [1, { scaleX: 0.1 }],
      [4, { scaleX: 1 }, Ease.sineOut],
      [3, { scaleX: 0.95 }],
      [4, { scaleX: 1 }],
    ]);
  }
}

export interface Slot {
  type: TeamFightEquipItemType;
  entry?: PackEntry;
  /** The player is dragging it. */
  isHeld?: boolean;
}

export interface TeamFightShopBottomHeroCell extends TeamFightShopBottomHeroCellSkin {}
/** Slot for a purchased hero or equipment. */
export class TeamFightShopBottomHeroCell extends ItemRenderer<Slot> {
  protected override dataChanged(): void {
    const { type, entry, isHeld } = this.data;
    this.currentState = type === hero ? 'hero' : 'equip';
    // A held card is hidden but still gets its data below, so it is up to date when it reappears.
    this.card.visible = !!entry && !isHeld;
    // The card of an empty slot keeps its old data, unseen.
    if (!entry) return;
    const { id, level, exp: value } = entry;
    this.card.data = { id, type, level, value, isShowStage: true, isShowProgress: true };
  }

  /** Animation after merging a copy. */
  bounce(): void {
    chain(this.card, [
      [2, { scaleX: 0.9, scaleY: 0.9 }],
      [3, { scaleX: 1.1, scaleY: 1.1 }],
      [4, { scaleX: 1, scaleY: 1 }],
    ]);
  }
}

/** Text styles for available and for later properties. */
const [HAS, HAS_NOT] = ['goldDeep', 'inkFaint'] as const;

export interface TeamFightShowCostRateCell extends TeamFightShowCostRateCellSkin {}
/** Probability of a price. */
export class TeamFightShowCostRateCell extends ItemRenderer<{ id: number; weight: number }> {
  protected override dataChanged(): void {
    const { id, weight } = this.data;
    this.icon.source = ResDataPath.GetImgByID(COIN);
    this.costLab.text = String(id);
    this.rateLab.text = percent(weight, 0, Math.floor);
    // A price of weight 0 stays listed, in the fainter style.
    this.currentState = weight > 0 ? HAS : HAS_NOT;
  }
}
