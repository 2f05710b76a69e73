import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, TouchEvent } from '../../../engine';
import type { TileLook } from '../../../ui/tiles';
import { elementIcon, isHero, levelText } from '../heroes/cells';
import { levelLimit, PROMOTED_FROM, qualityOf } from '../heroes/rules';
import { skillOf } from './describe';
import type { Material } from './materials';

const LINED_UP = 30036024;
const [SHORT, ENOUGH] = [0xf66363, 0xffffff];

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
  /** It can be made new again, and then be used up. */
  reset?: () => void;
}

export interface ValhallaStarUpItem extends ValhallaStarUpItemSkin {}
/** Something that can be used up for a hero. */
export class ValhallaStarUpItem extends ItemRenderer<MaterialData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.resetBtn.addEventListener(TouchEvent.TAP, (event: TouchEvent) => {
      event.stopPropagation();
      this.data.reset?.();
    });
  }

  protected override dataChanged(): void {
    const { isSelect, reset } = this.data;
    this.tile.show({ ...materialLook(this.data), chosen: isSelect });
    this.resetBtn.visible = !!reset;
  }
}

/** What a star takes, and how much of it is there. */
export interface StarCost {
  /** An item, or a kind of hero; nobody in particular without one. */
  id?: number;
  need: number;
  count: number;
}

export interface ValhallaHeroStarUpCostItem extends ValhallaHeroStarUpCostItemSkin {}
export class ValhallaHeroStarUpCostItem extends ItemRenderer<StarCost> {
  protected override dataChanged(): void {
    const { id, need, count } = this.data;
    this.tile.show(
      id ? { id, element: isHero(id) ? elementIcon(id) : '' } : { picture: 'ylxq_icon_renyi', quality: PROMOTED_FROM },
    );
    this.countLab.text = `${count}/${need}`;
    this.countLab.textColor = count < need ? SHORT : ENOUGH;
  }
}

export interface HeroStep extends HeroStepSkin {}
/** What a hero has with so many stars. */
export class HeroStep extends Component {
  show(id: number, star: number): void {
    const { Config: tables } = GameModules;
    const skill = skillOf(id, star);
    this.starRow.star = star;
    this.skillItem.visible = !!skill;
    if (skill) this.skillItem.data = skill.item;
    this.nameLab.text = skill?.name ?? '';
    this.levelLab.text = levelText(star + 1);
    this.limitLab.text = say('等级上限{0}', levelLimit(tables, qualityOf(tables, id), star));
  }
}
