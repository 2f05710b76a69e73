/*
 * Draws the cells for suits, for their colours or levels, and for the star rating. Renderers fill
 * their skins in dataChanged, with pictures and names looked up in the config tables by suit and
 * dyeing. A tap on a colour button changes nothing by itself: it dispatches a message with the
 * dyeing, and the highlight depends on the isSelect that the cell is given. For the rating,
 * starsOf splits a star total into a stage and its lit stars.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, resources } from '../../engine';
import { isLinkageSuit, suitRow, variantRow } from '../looks/suits';
import { showEnd } from './cells';

const { INITIAL_ROLE_SUIT, SUIT_STAGE_STAR_COUNT } = GameConst;
const STAGE = 30033336; // 阶
const GRADE = 30033326; // 时装等阶 {0}

/** The row of the initial clothes in one of their colours. */
export const startingRow = (dyeing: number, job = -1, variant = -1) => {
  const { kungfuId, subJob } = GameModules.RoleModel;
  // Negative arguments stand for the player's own job and variant. 0 is a valid index, so it
  // cannot serve as the default. A missing table or row gives undefined.
  const rows = GameModules.Config.FashionColorPlayerConfig?.[job < 0 ? kungfuId : job];
  return rows?.[variant < 0 ? subJob : variant]?.[dyeing];
};

export interface SuitEntry {
  suitId: number;
  dyeingItem: number;
  isSelect: boolean;
  isUnlock: boolean;
  /** 1: available for a limited time; 2: the colour can be changed. */
  tagType: number;
  endTime: number;
  isVip: boolean;
}

export interface DisguiseSuitItem extends DisguiseSuitItemSkin {}
/** A suit in the wardrobe. */
export class DisguiseSuitItem extends ItemRenderer<SuitEntry> {
  protected override dataChanged(): void {
    const { suitId, dyeingItem, isSelect, isUnlock, tagType, endTime, isVip } = this.data;
    const row = suitRow(suitId);
    const { subJob } = GameModules.RoleModel;
    this.currentState = isUnlock ? 'normal' : 'lock';
    this.selectImg.visible = isSelect;
    // The initial clothes take their banner and name from the player's job; for other suits this
    // stays undefined and the suit's own row is used.
    const initial = suitId === INITIAL_ROLE_SUIT ? startingRow(0) : undefined;
    // A suit without a banner for this subJob falls back to its first banner.
    this.bannerImg.source = initial?.banner ?? row?.banner[subJob] ?? row?.banner[0] ?? '';
    this.nameLab.text = text(initial?.name ?? row?.name ?? 0);
    this.dyeImg.source = dyeingItem > 0 ? (GameModules.Config.AssetsConfig?.[dyeingItem]?.icon ?? '') : '';
    // The tag type is the index: 0 has no picture, and a type beyond 2 also ends up with an empty
    // source.
    this.tagImg.source = ['', 'xsrw_bm_xianding', 'yr_bm_xuancaibq'][tagType] ?? '';
    this.vipImg.visible = isVip;
    showEnd(this.timeLab, endTime);
  }
}

export interface DyeingEntry {
  id: number;
  /**
   * Index of the colour; for a linkage suit it is the level.
   */
  dyeing: number;
  isSelect: boolean;
  isUnlock: boolean;
  isUse: boolean;
}

export interface DisguiseSuitDyeingItem extends DisguiseSuitDyeingItemSkin {}
/** A colour or a level of a suit. */
export class DisguiseSuitDyeingItem extends ItemRenderer<DyeingEntry> {
  protected override dataChanged(): void {
    const { id, dyeing, isSelect, isUnlock, isUse } = this.data;
    this.currentState = isUnlock ? 'normal' : 'lock';
    this.selectImg.visible = isSelect;
    this.usedImg.visible = isUse;
    const icon = (id === INITIAL_ROLE_SUIT ? startingRow(dyeing)?.icon : variantRow(id, dyeing)?.icon) ?? '';
    const isWoman = GameModules.RoleModel.getSelfSex() === 1 && id !== INITIAL_ROLE_SUIT;
    // The variant with the suffix _nv is used if such a resource exists; otherwise women see the
    // common icon. The initial clothes keep the icon of their row.
    this.headImg.source = isWoman && resources.has(`${icon}_nv`) ? `${icon}_nv` : icon;
    // A linkage suit shows its level as stars, so level 3 gives three list items. Other suits pass
    // an empty list, which also clears stars left from earlier data.
    const stars = isLinkageSuit(id) ? dyeing : 0;
    this.starList.updateData(Array.from({ length: stars }, (_, i) => i));
  }
}

export interface DisguiseSuitStar extends DisguiseSuitStarSkin {}
/**
 * The number is not drawn: how many stars appear depends on the length of the list.
 */
export class DisguiseSuitStar extends ItemRenderer<number> {}

export interface DisguiseSuitColorItem extends DisguiseSuitColorItemSkin {}
/** Colour button on the arc next to the figure. */
export class DisguiseSuitColorItem extends ItemRenderer<{
  suitId: number;
  dyeing: number;
  isSelect: boolean;
  isUse: boolean;
}> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The dyeing is read at the time of the click, so the handler stays correct when the cell gets
    // new data.
    this.addClickEvent(() => dispatch(MessageDef.DISGUIS_UPDATE_SUIT_DYEING, this.data.dyeing));
  }

  protected override dataChanged(): void {
    const { suitId, dyeing, isSelect, isUse } = this.data;
    const { colorIcon = '', color = 'ffffff' } = variantRow(suitId, dyeing) ?? {};
    this.lockImg.visible = !GameModules.FashionModel.IsSuitActive(suitId, dyeing);
    this.alpha = isSelect ? 1 : 0.42;
    this.glowImg.visible = isSelect;
    // The colour is stored as hexadecimal text without a prefix: 'ff0000' becomes 16711680.
    // Without a row the glow is white.
    this.glowImg.tint = Number.parseInt(color, 16);
    this.icon.source = isSelect ? `${colorIcon}_2` : colorIcon;
    this.usedImg.visible = isUse;
  }
}

const RADIUS = 240;

/** The colours of a suit, arranged in an arc beside the figure. */
export class DisguiseSuitColorPanel extends Component {
  setData(suitId: number, chosen: number): void {
    // Old cells are removed before the type is checked, so a hidden panel keeps none from the
    // previous suit.
    this.removeChildren();
    const { FashionModel: looks } = GameModules;
    this.visible = suitRow(suitId)?.isSuit === GameConst.ESuitType.changeColor;
    if (!this.visible) return;
    const colors = looks.getAllSuit(false).filter((suit) => suit.suitId === suitId);
    // The arc widens by 15 degrees per colour between 60 and 90: up to three colours span 60, four
    // span 75, five or more span 90.
    const spread = Math.min(90, Math.max(60, 60 + (colors.length - 3) * 15));
    colors.forEach(({ dyeing }, i) => {
      const cell = new DisguiseSuitColorItem();
      cell.data = { suitId, dyeing, isUse: looks.IsSuitWorn(suitId, dyeing), isSelect: dyeing === chosen };
      // A single colour is placed in the centre.
      const angle = colors.length > 1 ? spread / 2 - (i * spread) / (colors.length - 1) : 0;
      // Angles run from half the spread down to its negative. Three colours get 30, 0 and -30
      // degrees, which puts them at y -120, 0 and 120, with the middle one furthest left at x
      // -240.
      const turn = (angle * Math.PI) / 180;
      cell.x = -RADIUS * Math.cos(turn);
      cell.y = -RADIUS * Math.sin(turn);
      this.addChild(cell);
    });
  }
}

/** Stage and number of lit stars. */
export function starsOf(star: number): { stage: number; lit: number } {
  // A full stage must show all its stars instead of a remainder of 0. With five stars per stage, 5
  // gives stage 1 with 5 lit, 6 gives stage 2 with 1 lit, and 0 gives stage 0 with none.
  const lit = star % SUIT_STAGE_STAR_COUNT || (star ? SUIT_STAGE_STAR_COUNT : 0);
  return { stage: Math.floor((star - 1) / SUIT_STAGE_STAR_COUNT) + 1, lit };
}

export interface DisguiseSuitScore extends DisguiseSuitScoreSkin {}
/** Total stars of the player's outfits. */
export class DisguiseSuitScore extends ItemRenderer<{ star: number }> {
  protected override dataChanged(): void {
    // A total above the maximum is shown as the maximum, for the badge as well as for the stage.
    const star = Math.min(this.data.star, GameModules.FashionModel.GetSuitMaxStar());
    const { stage, lit } = starsOf(star);
    this.badgeImg.source = GameModules.Config.FashionColorAttrConfig?.[star]?.icon ?? '';
    this.stageLab.text = `${stage}${text(STAGE)}`;
    // Pictures for lit stars come first: 2 lit of 5 gives the endings 1, 1, 0, 0, 0.
    const stars = Array.from({ length: SUIT_STAGE_STAR_COUNT }, (_, i) => `yr_bm_star_${i < lit ? 1 : 0}`);
    this.starList.updateData(stars);
  }
}

export interface DisguiseSuitScoreStar extends DisguiseSuitScoreStarSkin {}
/** A star of the rating, active or not. */
export class DisguiseSuitScoreStar extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.image.source = this.data;
  }
}

export interface DisguiseSuitScoreInfoItem extends DisguiseSuitScoreInfoItemSkin {}
/** Bonus for a number of stars. */
export class DisguiseSuitScoreInfoItem extends ItemRenderer<{ star: number; now: number; isNext: boolean }> {
  protected override dataChanged(): void {
    const { star, now, isNext } = this.data;
    const row = GameModules.Config.FashionColorAttrConfig?.[star];
    // The next goal is tested first, so isNext wins over the comparison with the current total.
    this.currentState = isNext ? 'next' : star <= now ? 'reached' : 'ahead';
    // The badge shows the stars this row asks for, not the player's total.
    this.score.data = { star };
    this.activeImg.visible = star === now;
    this.gradeLab.text = text(GRADE, text(row?.gradeId ?? 0));
    this.attrList.updateData(
      Object.entries(row?.attrs ?? {}).map(([id, val]) => ({ id: Number(id), val, isAdd: true, size: 20 })),
    );
  }
}
