import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { itemName } from '../../../ui/details';
import { showStanding } from '../../../ui/spine';
import { GrowthTile, type TileLook } from '../../../ui/tiles';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { jobIcon, jobOf } from './jobs';
import { elementOf, HERO, LEGEND, MOST_STARS, rowOf } from './rules';

const LEVEL = 30020021; // {0}级
const BOOK = 'ValhallaHandBookDetailView';

export const elementIcon = (id: number): string => ResDataPath.GetElementIcon(elementOf(GameModules.Config, id));
export const levelText = (level: number): string => text(LEVEL, level);
/** Appearance of a hero whose card shows an animated figure instead of a picture. */
const figureOf = (id: number, star?: number): number | undefined =>
  GameModules.ValhallaModel?.IsCardFaceShowSpine(id, star) ? rowOf(GameModules.Config, id)?.appearId : undefined;

export const isHero = (id: number): boolean => GameModules.Config.AssetsConfig?.[id]?.type === HERO;

/** Whether a hero's card arrives with an impact in the results of a summon: from quality 5 on. */
export const hasImpact = (id: number): boolean => isHero(id) && QualityUtil.getItemQualityById(id) > 4;

/** Opens the hand-book entry of a hero kind, with arrows to the others of its quality unless `isAlone`. */
export function tellOf(id: number, isAlone = false): void {
  if (rowOf(GameModules.Config, id)) openWindow(BOOK, id, true, isAlone);
}

export interface HeroIconData {
  id: number;
  count?: number;
  isNew?: boolean;
  /** Shows the effect of rare heroes around the card. */
  showLineSpine?: boolean;
}

/** Quality → effect around the card. */
const SHINES: Record<number, string> = {
  5: 'sp_ui_yingling_kbg_yellow',
  6: 'sp_ui_yingling_kbg_orange',
  7: 'sp_ui_yingling_kbg_red',
  9: 'sp_ui_yingling_kbg',
};

export interface ValhallaHeroIcon extends ValhallaHeroIconSkin {}
/** Card of a hero, or of an item. */
export class ValhallaHeroIcon extends ItemRenderer<HeroIconData> {
  protected override dataChanged(): void {
    const { id, count = 0, isNew = false, showLineSpine = false } = this.data;
    const quality = QualityUtil.getItemQualityById(id);
    this.frame.source = QualityUtil.getHeroQualityFrameBg(quality);
    const figure = figureOf(id);
    this.picture.source = isHero(id) && !figure ? ResDataPath.GetValhallaHalfById(id) : '';
    this.showPart('legendGroup', !!figure);
    if (figure) showStanding(this.figure, figure);
    this.icon.source = isHero(id) ? '' : ResDataPath.GetItemIconById(id);
    this.elementImg.source = isHero(id) ? elementIcon(id) : '';
    this.jobIcon.visible = isHero(id);
    this.jobIcon.setJobData(id);
    this.nameLab.text = itemName(id) + (isHero(id) ? '' : ` ×${count}`);
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.newImg.visible = isNew;
    this.shineSp.res = showLineSpine && isHero(id) ? (SHINES[quality] ?? '') : '';
  }
}

export interface HeroTileData {
  /** Hero kind; 0 for an empty place. */
  id: number;
  uid?: number;
  star?: number;
  level?: number;
  isEquip?: boolean;
  isLock?: boolean;
  select?: boolean;
  isRed?: boolean;
  /** Shows a button to the collection. */
  showDetailView?: boolean;
  /** Shows the occupation instead of the element. */
  showJob?: boolean;
}

/** A hero in a list, by kind or as an owned card. */
export class ValhallaItemIcon<Data extends HeroTileData = HeroTileData> extends GrowthTile<Data> {
  protected override look = ({ id, star, level = 0, isEquip, isLock, select, isRed, ...shows }: Data): TileLook => ({
    id,
    bust: figureOf(id, star),
    level: level > 0 ? levelText(level) : '',
    stars: star,
    element: shows.showJob ? jobIcon(jobOf(GameModules.Config, id)) : id > 0 ? elementIcon(id) : '',
    worn: isEquip,
    badge: isEquip ? text(30036024) : '', // 上阵
    locked: isLock,
    selected: select,
    red: isRed,
    tell: shows.showDetailView ? () => tellOf(id) : undefined,
  });
}

/** A skill and its level for a hero. */
export interface HeroSkillData {
  skillId?: number;
  quality?: number;
  level?: number;
  /** Additional levels from the boards. */
  exLv?: number;
  element?: number;
  /** Already used in fights. */
  isEquip?: boolean;
}

const [PLAIN, AWAY, RAISED] = [0xffffff, 0x7e7b7b, 0x83fc2a];

export interface ValhallaSkillItem extends ValhallaSkillItemSkin {}
/** A hero's skill or an empty slot. */
export class ValhallaSkillItem<Data extends HeroSkillData = HeroSkillData> extends ItemRenderer<Data> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { skillId = 0, quality = 0, level = 0, exLv = 0, element = 0, isEquip = false } = this.data;
    const { icon = '' } = GameModules.Config.SkillConfig?.[skillId] ?? {};
    this.addImg.visible = !icon;
    this.icon.source = icon;
    this.frame.source = icon && quality ? QualityUtil.getSkillQualityFrameBg(quality) : '';
    this.elementImg.source = element ? ResDataPath.GetElementIcon(element) : '';
    this.levelGroup.visible = level > 0;
    this.levelLab.text = String(Math.min(level + exLv, MOST_STARS + 1));
    this.levelLab.textColor = exLv > 0 ? RAISED : PLAIN;
    this.equippedGroup.visible = isEquip;
    this.content.tint = isEquip ? AWAY : PLAIN;
    this.shineSp.visible = !!icon && quality >= LEGEND && !isEquip;
  }
}

export interface ValhallaJobItemIcon extends ValhallaJobItemIconSkin {}
/** Icon of a hero's occupation. */
export class ValhallaJobItemIcon extends Component {
  /** Ignores ids that are no heroes. */
  setJobData(hero: number): void {
    const job = jobOf(GameModules.Config, hero);
    if (job) this.jobImg.source = jobIcon(job);
  }
}
