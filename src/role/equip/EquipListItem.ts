/*
 * Draws a piece of equipment as a cell with frame, icon, level, stars, glow and optional marks.
 * New data, set directly or through setData, is drawn by dataChanged, while an empty slot is drawn
 * by SetEmpty. Both work on the same controls, so whatever one of them hides or writes, the other
 * has to set again.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { resources } from '../../engine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import type { Equip } from './EquipModel';

export interface EquipItemData {
  equip?: Equip | null;
  showUnderBg?: boolean;
  /** Marks pieces that change the player's appearance. */
  showSkin?: boolean;
  /** Marks pieces that would increase the player's power. */
  showUpArrow?: boolean;
  isExtra?: boolean;
}

const LEVEL = 30020021; // {0}级
/** The text ids of the slot names start after this one. */
const SLOT = 30020103; // 激活成功
/**
 * Below 18 there is no glow, 18 to 25 show the first effect, and 26 and above the second.
 */
const [GLOWS, GLOWS_MORE] = [18, 26];

/** Picture of a piece. Falls back to that of its type. */
export function equipIcon(id: number): string {
  const icon = GameModules.Config.AssetsConfig?.[id]?.icon ?? '';
  if (!icon || resources.has(icon)) return icon;
  console.warn(`缺少装备icon资源 ${icon}   用默认装备icon代替`);
  // The first eight characters are exchanged and the rest is kept: a missing icon_3120001 becomes
  // icon_3110001.
  return `icon_311${icon.slice(8)}`;
}

export interface EquipListItem extends EquipListItemSkin {}
/** A piece of equipment, wherever pieces are listed. */
export class EquipListItem extends ItemRenderer<EquipItemData> {
  setData(equip: Equip | null | undefined, showUnderBg = false): void {
    // The marks for look, power and extra pieces are left out, so dataChanged turns them off.
    this.data = { equip, showUnderBg };
  }

  /** Shows an empty slot. */
  SetEmpty(type: number): void {
    this.underBg.visible = true;
    for (const part of [this.frame, this.icon, this.levelLab, this.skinImg, this.starList, this.glow])
      part.visible = false;
    this.upArrow.visible = this.extraImg.visible = false;
    this.typeLab.text = text(SLOT + type);
  }

  protected override dataChanged(): void {
    const { equip, showUnderBg = false, showSkin, showUpArrow = false, isExtra = false } = this.data ?? {};
    // Without a piece the cell keeps its last picture; callers use SetEmpty to clear it.
    if (!equip) return;
    const { quality = 1, param = 0 } = GameModules.Config.AssetsConfig?.[equip.id] ?? {};
    const look = showSkin ? GameModules.Config.FashionConfig?.[param] : undefined;
    this.typeLab.text = '';
    this.underBg.visible = showUnderBg;
    this.frame.source = QualityUtil.getItemQualityFrameBg(QualityUtil.getQualityBg(quality));
    this.icon.source = equipIcon(equip.id);
    this.levelLab.text = text(LEVEL, equip.lv);
    this.skinImg.visible = !!look;
    if (look) {
      const covered = (GameModules.FashionModel?.GetCurFashionSkin(look.type) ?? 0) > 0;
      this.skinImg.source = covered ? 'ui_zb_huanhua_2' : 'ui_zb_huanhua_1';
    }
    const { starNum = 0 } = GameModules.Config.QualityConfig?.[quality] ?? {};
    this.starList.updateData(Array.from({ length: starNum }, (_, i) => i));
    // The glow depends on the piece's own quailty, whereas frame and stars use the quality
    // configured for its id.
    this.glow.visible = equip.quailty >= GLOWS;
    if (this.glow.visible)
      this.glow.res = equip.quailty < GLOWS_MORE ? 'sp_ui_zhujiemian_djkg3_normal' : 'sp_ui_zhujiemian_djkg4_normal';
    // A cell that was empty before would keep these parts hidden without this line.
    this.frame.visible = this.icon.visible = this.levelLab.visible = this.starList.visible = true;
    this.upArrow.visible = showUpArrow;
    this.extraImg.visible = isExtra;
  }
}

export class EquipListItemStar extends ItemRenderer<number> {}
