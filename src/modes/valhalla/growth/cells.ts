/*
 * Draws the cards, costs and step panels of the growth windows. A Material becomes a TileLook
 * through materialLook, to which the card adds its selection and an optional reset button, while
 * the cost cell compares the available with the needed amount. HeroStep combines the skill from
 * skillOf with the level limit for a number of stars.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import type { TileLook } from '../../../ui/tiles';
import { elementIcon, isHero, levelText } from '../heroes/cells';
import { levelLimit, PROMOTED_FROM, qualityOf } from '../heroes/rules';
import { skillOf } from './describe';
import type { Material } from './materials';

const LINED_UP = 30036024; // 上阵
const [SHORT, ENOUGH] = [0xeda393, 0xffffff];

/**
 * A level of 0 or less leaves the label empty, and kinds that are not heroes get no element icon.
 */
export const materialLook = ({ id, star, level, isEquip, isLock }: Material): TileLook => ({
  id,
  level: level > 0 ? levelText(level) : '',
  stars: star,
  element: isHero(id) ? elementIcon(id) : '',
  worn: isEquip,
  badge: isEquip ? text(LINED_UP) : '',
  gray: isLock,
});

export interface MaterialData extends Material {
  isSelect: boolean;
  /** Resets an upgraded card, so that it can be consumed. */
  reset?: () => void;
}

export interface ValhallaStarUpItem extends ValhallaStarUpItemSkin {}
/** Card that can be consumed. */
export class ValhallaStarUpItem extends ItemRenderer<MaterialData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Registered once per cell and reading this.data at the tap, so a cell that was given other
    // data calls the reset of its current card.
    this.resetBtn.addClickEvent(() => this.data.reset?.());
  }

  protected override dataChanged(): void {
    const { isSelect, reset } = this.data;
    this.tile.show({ ...materialLook(this.data), chosen: isSelect });
    this.resetBtn.visible = !!reset;
  }
}

/** A cost of a star upgrade, with the available amount. */
export interface StarCost {
  /** Item or hero kind; undefined for any hero. */
  id?: number;
  need: number;
  count: number;
}

export interface ValhallaHeroStarUpCostItem extends ValhallaHeroStarUpCostItemSkin {}
export class ValhallaHeroStarUpCostItem extends ItemRenderer<StarCost> {
  protected override dataChanged(): void {
    const { id, need, count } = this.data;
    // Without an id any hero will do, so a general picture with the quality PROMOTED_FROM stands
    // in for a specific tile.
    this.tile.show(
      id ? { id, element: isHero(id) ? elementIcon(id) : '' } : { picture: 'ylxq_icon_renyi', quality: PROMOTED_FROM },
    );
    this.countLab.text = `${count}/${need}`;
    // An exact match is enough: 3/3 uses ENOUGH, 2/3 uses SHORT.
    this.countLab.textColor = count < need ? SHORT : ENOUGH;
  }
}

export interface HeroStep extends HeroStepSkin {}
/** Properties of a hero with a number of stars. */
export class HeroStep extends Component {
  show(id: number, star: number): void {
    const { Config: tables } = GameModules;
    const skill = skillOf(id, star);
    this.starRow.star = star;
    this.skillItem.visible = !!skill;
    if (skill) this.skillItem.data = skill.item;
    this.nameLab.text = skill?.name ?? '';
    // Skill levels start at 1 while stars start at 0, so a hero without stars shows level 1.
    this.levelLab.text = levelText(star + 1);
    this.limitLab.text = say('等级上限{0}', levelLimit(tables, qualityOf(tables, id), star));
  }
}
