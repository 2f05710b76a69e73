import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, frame, Group, HorizontalLayout, Image, type ItemTapEvent, parseMarkup } from '../../engine';
import type { Stack } from '../../ui/rows';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import type { BloodlineData } from './BloodlineModel';
import { skillLook, tierText } from './describe';
import type { BloodlineSkillInfo, Refined } from './rules';

const UNLOCKS_AT = 30036636; // {0}阶解锁
const RISES_AT = 30036641; // {0}阶提升

export interface BloodlineIcon {
  id?: number;
  uid?: number;
  element?: number;
  tier?: number;
  isWear?: boolean;
  /** Used in a preset. */
  isUsed?: boolean;
  /** `isLine`: displayed now. `select`: picked as a material. */
  isLine?: boolean;
  select?: boolean;
  /** Item used instead of a bloodline. */
  item?: Stack;
  red?: boolean;
  /** Slot waiting for a material; slot that is not needed. */
  empty?: boolean;
  lock?: boolean;
}

const [ENOUGH, SHORT] = [0xffffff, 0xc73c38];

/** A bloodline in a list or slot. */
export class BloodlineItemIcon extends GrowthTile<BloodlineIcon> {
  protected override dataChanged(): void {
    super.dataChanged();
    const { item } = this.data ?? {};
    const isShort = !!item && GameModules.ItemModel.GetItemCount(item.id) < item.count;
    this.countLab.textColor = isShort ? SHORT : ENOUGH;
  }

  protected override look(data: BloodlineIcon): TileLook {
    const { id, element, tier, item, isWear, isUsed } = data;
    if (item) return { id: item.id, count: `${GameModules.ItemModel.GetItemCount(item.id)}/${item.count}` };
    return {
      id,
      element: element ? ResDataPath.GetElementIcon(element) : '',
      level: tier ? tierText(tier) : '',
      worn: isWear,
      used: isUsed,
      selected: data.isLine,
      chosen: data.select,
      add: data.empty,
      locked: data.lock,
      red: data.red,
    };
  }
}

const ORDER = { worn: 2 ** 21, used: 2 ** 20, quality: 2 ** 15, tier: 2 ** 10 };

/** The equipped one first, optionally followed by those in presets, then by quality. */
export const inOrder = (list: readonly BloodlineData[], usedFirst = false): BloodlineData[] => {
  const { BloodlineModel: model } = GameModules;
  const place = ({ uid, id, quality, tierLv, isOutbound }: BloodlineData): number =>
    Number(isOutbound) * ORDER.worn +
    Number(usedFirst && model.isKept(uid)) * ORDER.used +
    quality * ORDER.quality +
    tierLv * ORDER.tier -
    id;
  return [...list].sort((a, b) => place(b) - place(a));
};

export const iconOf = ({ id, uid, element, tierLv, isOutbound }: BloodlineData): BloodlineIcon => ({
  id,
  uid,
  element,
  tier: tierLv,
  isWear: isOutbound,
  isUsed: !isOutbound && GameModules.BloodlineModel.isKept(uid),
});

export interface BloodlineStrip extends BloodlineStripSkin {}
/** Horizontal list of the player's bloodlines. A tap selects one. */
export class BloodlineStrip extends Component {
  choose: ((uid: number) => void) | undefined;
  /** The selected bloodline and its place in the list. */
  private place = '';

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.list.addEventListener('itemTap', ({ item }: ItemTapEvent) => this.choose?.((item as BloodlineIcon).uid ?? 0));
  }

  /** `calls`: marks the equipped one with a red dot. */
  show(current: number, scrolls: boolean, calls = false): void {
    const { list } = this;
    const icons = inOrder(GameModules.BloodlineModel.getBloodlineList()).map(iconOf);
    list.updateData(icons.map((icon) => ({ ...icon, isLine: icon.uid === current, red: calls && icon.isWear })));
    const at = icons.findIndex(({ uid }) => uid === current);
    const toCurrent = (): void => {
      const { gap } = list.layout as HorizontalLayout;
      const step = (list.contentWidth + gap) / Math.max(1, icons.length);
      const most = Math.max(0, list.contentWidth - list.width);
      list.scrollH = Math.min(most, Math.max(0, at) * step);
    };
    const place = `${current} ${at}`;
    // A newly opened window has no size before its first layout.
    if (scrolls && place !== this.place) frame.afterRender(toCurrent, this);
    this.place = place;
  }
}

/** Qualities of a bloodline's attributes, and its free slots. */
export class BloodlineStarList extends Group {
  starSize = 30;

  constructor() {
    super();
    this.layout = new HorizontalLayout();
    (this.layout as HorizontalLayout).gap = 2;
  }

  show(refineList: readonly Pick<Refined, 'star'>[], most: number): void {
    while (this.numChildren > most) this.children.at(-1)!.removeFromParent();
    for (let i = 0; i < most; i++) {
      const image = (this.children[i] as Image | undefined) ?? this.addChild(new Image());
      image.source = ResDataPath.getBloodlineStarImg(refineList[i]?.star ?? 0);
      image.width = image.height = this.starSize;
    }
  }
}

export interface BloodlineStarItem extends BloodlineStarItemSkin {}
/** Single star; 0 is a free slot. */
export class BloodlineStarItem extends ItemRenderer<{ quality?: number }> {
  protected override dataChanged(): void {
    this.starImg.source = ResDataPath.getBloodlineStarImg(this.data.quality ?? 0);
  }
}

export interface BloodlineTierCell extends BloodlineTierCellSkin {}
export class BloodlineTierCell extends ItemRenderer<{ tier: number }> {
  protected override dataChanged(): void {
    this.tierkLabel.text = String(this.data.tier);
  }
}

export interface BloodlineSkillTypeTipCell extends BloodlineSkillTypeTipCellSkin {}
/** Tag of a skill. The data is the tag id. */
export class BloodlineSkillTypeTipCell extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const row = GameModules.Config.BloodlineSkillTagConfig?.[this.data];
    this.bg.source = row?.icon ?? '';
    this.nameLab.text = text(row?.desc ?? 0);
    this.nameLab.stroke = 2;
    this.nameLab.strokeColor = row?.descColor ?? 0;
  }
}

export interface BloodlineDetailSkillItem extends BloodlineDetailSkillItemSkin {}
/** A skill with its name, its purpose and the requirement for its next level. */
export class BloodlineDetailSkillItem extends ItemRenderer<BloodlineSkillInfo> {
  protected override dataChanged(): void {
    const { skillId, isMax, lock, lockCondition, nextTier } = this.data;
    const { SkillConfig, BloodlineSkillConfig } = GameModules.Config;
    this.skillItem.data = skillLook(this.data);
    this.nameLab.text = text(SkillConfig?.[skillId]?.skillName ?? 0);
    this.descLab.textFlow = parseMarkup(text(SkillConfig?.[skillId]?.desc ?? 0));
    this.tagList.updateData(BloodlineSkillConfig?.[skillId]?.tags ?? []);
    const next = !isMax && nextTier ? text(RISES_AT, nextTier) : '';
    this.conditionLab.textFlow = parseMarkup(lock && lockCondition ? text(UNLOCKS_AT, lockCondition) : next);
  }
}
