import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease, Image, Tween } from '../../../engine';
import { HomelandConst } from '../HomelandConst';
import { starList } from '../rules';

const BUILDING = 35;
const LEVEL = 30030033; // 级
const [SHORT, PLAIN, GREY] = [0xff6a5a, 0xffffff, 0x8c9296];

/** A card of a building. */
export interface BuildingCard {
  /** Id of a building, or of a quality, which stands for any building of it. */
  id: number;
  lv: number;
  /** -1: hides the stars. */
  star: number;
  lock?: boolean;
  redPoint?: boolean;
  canActivate?: boolean;
  select?: boolean;
  /** Number of copies. With `needCount`, the required number is shown too. */
  buildCount?: number;
  needCount?: number;
}

/** A star of a building. Its colour depends on the level. */
export class HomelandStar extends ItemRenderer<number> {
  private readonly star = new Image();

  protected override createChildren(): void {
    super.createChildren();
    Object.assign(this.star, { width: 22, height: 22 });
    this.addChild(this.star);
  }

  protected override dataChanged(): void {
    this.star.source = HomelandConst.STAR_RES[this.data] ?? null;
  }
}

export interface HomelandBuildingListItem extends HomelandBuildingListItemSkin {}
/** Card of a building, used by all windows. */
export class HomelandBuildingListItem extends ItemRenderer<BuildingCard> {
  protected override dataChanged(): void {
    const { id, lv, star, lock, redPoint, canActivate, select, buildCount, needCount } = this.data;
    const { HomelandBuildingConfig, AssetsConfig } = GameModules.Config;
    const row = HomelandBuildingConfig?.[id];
    const isBuilding = AssetsConfig?.[id]?.type === BUILDING;
    this.iconImg.source = isBuilding
      ? ResDataPath.GetImgByID(id)
      : (HomelandConst.QUALITY_ANY_BUILDING_NAME[id] ?? null);
    this.nameLab.visible = isBuilding;
    this.nameLab.text = isBuilding ? ResDataPath.GetItemNameById(id) : '';
    this.bgImg.source =
      (row ? HomelandConst.BUILDING_QUALITY_BG_RES[row.qualityId] : HomelandConst.QUALITY_ANY_BUILDING_BG[id]) ?? null;

    const isCounted = buildCount !== undefined;
    this.countLab.text = isCounted
      ? `${buildCount}${needCount === undefined ? '' : `／${needCount}`}`
      : `${lv}${text(LEVEL)}`;
    this.countLab.visible = isCounted || lv > 0;
    this.countLab.textColor = isCounted && needCount !== undefined ? SHORT : PLAIN;
    this.starList.visible = star >= 0;
    if (star >= 0) this.starList.updateData(starList(star));
    // Land has no icon, because it is the normal place for buildings.
    this.typeImg.source =
      (row?.placeType ?? []).flatMap((type) => (type === 1 ? [] : (HomelandConst.BUILDING_TYPE_RES[type] ?? [])))[0] ??
      null;

    this.lockGr.visible = !!lock && !canActivate;
    this.contentGr.tint = this.lockGr.visible ? GREY : PLAIN;
    this.activeGr.visible = !!canActivate;
    this.redImg.visible = !!redPoint;
    this.selectImg.visible = !!select;
  }

  /** Turns the card around its vertical axis. */
  initAni(): void {
    Object.assign(this.cardGr, { visible: false, x: 176, scaleX: 0 });
  }

  startAni(done?: () => void): void {
    this.cardGr.visible = true;
    Tween.get(this.cardGr, { override: true })
      .to({ x: 97, scaleX: 0.44 }, 50)
      .to({ x: 22, scaleX: 0.87 }, 50)
      .to({ x: -4, scaleX: 0.96, scaleY: 1.04 }, 100, Ease.quadOut)
      .to({ x: 0, scaleX: 1, scaleY: 1 }, 100)
      .call(() => done?.());
  }

  endAni(): void {
    Tween.removeTweens(this.cardGr);
    Object.assign(this.cardGr, { visible: true, x: 0, scaleX: 1, scaleY: 1 });
  }
}
