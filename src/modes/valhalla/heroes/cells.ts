import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { itemName } from '../../../ui/details';
import { GrowthTile, type TileLook } from '../../../ui/tiles';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { elementOf, HERO, rowOf } from './rules';

const LEVEL = 30020021;

export const elementIcon = (id: number): string => ResDataPath.GetElementIcon(elementOf(GameModules.Config, id));
export const levelText = (level: number): string => text(LEVEL, level);
export const isHero = (id: number): boolean => GameModules.Config.AssetsConfig?.[id]?.type === HERO;

/** Shows what the hand-book tells of a kind, once there is one. */
export function tellOf(id: number): void {
  if (rowOf(GameModules.Config, id) && registry.get('ValhallaHandBookDetailView'))
    openWindow('ValhallaHandBookDetailView', id, true, true);
}

export interface HeroIconData {
  id: number;
  count?: number;
  isNew?: boolean;
}

export interface ValhallaHeroIcon extends ValhallaHeroIconSkin {}
/** A hero on his card, or a thing in his place. */
export class ValhallaHeroIcon extends ItemRenderer<HeroIconData> {
  protected override dataChanged(): void {
    const { id, count = 0, isNew = false } = this.data;
    const quality = QualityUtil.getItemQualityById(id);
    this.frame.source = QualityUtil.getHeroQualityFrameBg(quality);
    this.picture.source = isHero(id) ? ResDataPath.GetValhallaHalfById(id) : '';
    this.icon.source = isHero(id) ? '' : ResDataPath.GetItemIconById(id);
    this.elementImg.source = isHero(id) ? elementIcon(id) : '';
    this.nameLab.text = itemName(id) + (isHero(id) ? '' : ` ×${count}`);
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.newImg.visible = isNew;
  }
}

export interface HeroTileData {
  /** A kind of hero; 0 is an empty place. */
  id: number;
  uid?: number;
  star?: number;
  level?: number;
  isEquip?: boolean;
  isLock?: boolean;
  select?: boolean;
}

/** A hero in a list, by his kind alone or as the card that the player has. */
export class ValhallaItemIcon<Data extends HeroTileData = HeroTileData> extends GrowthTile<Data> {
  protected override look = ({ id, star, level = 0, isEquip, isLock, select }: Data): TileLook => ({
    id,
    level: level > 0 ? levelText(level) : '',
    stars: star,
    element: id > 0 ? elementIcon(id) : '',
    worn: isEquip,
    badge: isEquip ? text(30036024) : '',
    locked: isLock,
    selected: select,
  });
}
