import { GameModules } from '../../../../core/modules/GameModules';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { CostType } from '../../../../ui/currency';
import { QualityUtil } from '../../../../ui/values/QualityUtil';
import { COIN, copiesAfter, TeamFightEquipItemType } from '../../run/rules';

/** A hero or equipment in a run. */
export interface HeroCellData {
  id: number;
  type: TeamFightEquipItemType;
  level?: number;
  /** A light shines on it. */
  isShowLightSpine?: boolean;
  notShowJob?: boolean;
  isShowUpFlag?: boolean;
  isShowcostData?: boolean;
  /** True: the price has the same colour whether or not the player can pay it. */
  isNotShowCostStatus?: boolean;
  isShowStage?: boolean;
  isShowProgress?: boolean;
  /** Copies collected for the next level. */
  value?: number;
}

/** Quality of equipment without one. */
const USUAL = 3;
/** Lights around the round frames of heroes and the square ones of equipment. */
const [HERO_LIGHT, EQUIP_LIGHT] = ['sp_ui_yaoling_sg_normal', 'sp_ui_kelingqu'];

export interface TeamFightStageItem1 extends TeamFightStageItem1Skin {}
/** Mark of a collected or missing copy. */
export class TeamFightStageItem1 extends ItemRenderer<boolean> {
  protected override dataChanged(): void {
    this.full.visible = this.data;
  }
}

export interface TeamFightStageItem2 extends TeamFightStageItem2Skin {}
/** Variant for levels that need more copies. */
export class TeamFightStageItem2 extends ItemRenderer<boolean> {
  protected override dataChanged(): void {
    this.full.visible = this.data;
  }
}

/** Undefined at the highest level. */
export function getProgressData(level: number, value = 0) {
  const cell = [TeamFightStageItem1, TeamFightStageItem2][level - 1];
  return cell && { cell, list: Array.from({ length: copiesAfter(level) }, (_, i) => i < value) };
}

export interface TeamFightHeroCell extends TeamFightHeroCellSkin {}
/** A hero or item of a run, in the shop, in the bag or in a fight. */
export class TeamFightHeroCell extends ItemRenderer<HeroCellData | null> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { id, type, level = 1, notShowJob = false, isShowUpFlag, isShowStage, isShowLightSpine } = this.data;
    const { TeamFightModel: model, Config: tables } = GameModules;
    const isHero = type === TeamFightEquipItemType.hero;
    const row = (isHero ? tables.TeamFightHeroConfig : tables.TeamFightEquipConfig)?.[id]?.[level];
    if (!row) return;
    this.heroGroup.visible = isHero;
    this.equipGroup.visible = !isHero;
    if (isHero) {
      this.heroFrame.source = `ui_yl_frame_${tables.ElfConfig?.[id]?.quality ?? 4}`;
      this.heroIcon.source = row.iconRes;
    } else {
      const quality = 'quality' in row ? row.quality : 0;
      this.equipFrame.source = QualityUtil.getItemQualityFrameBg(quality || USUAL);
      this.equipIcon.source = row.iconRes;
    }
    this.lightSp.visible = !!isShowLightSpine;
    if (isShowLightSpine) this.lightSp.res = isHero ? HERO_LIGHT : EQUIP_LIGHT;
    this.raceList.updateData(model.getLeftTopIcon(id, type, level, notShowJob));
    this.upImg.visible = !!isShowUpFlag;
    this.starImg.visible = !!isShowStage;
    this.starImg.source = `ylshop_bm_star_${level}`;
    this.showCost(this.data, level);
    this.showProgress(this.data, level);
  }

  private showCost({ id, type, isShowcostData, isNotShowCostStatus }: HeroCellData, level: number): void {
    this.costGroup.visible = !!isShowcostData;
    if (!isShowcostData) return;
    const costCount = GameModules.TeamFightModel.getShopCostCount(id, type, level);
    this.costItem.data = { costType: CostType.Prop, costId: COIN, costCount, notChangeColor: isNotShowCostStatus };
  }

  private showProgress({ isShowProgress, value }: HeroCellData, level: number): void {
    const progress = isShowProgress && getProgressData(level, value);
    this.progressList.visible = !!progress;
    if (!progress) return;
    this.progressList.itemRenderer = progress.cell;
    this.progressList.updateData(progress.list);
  }
}
