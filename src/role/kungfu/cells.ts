/*
 * Draws skills and kung-fu types for the character panel and the selection window.
 * `KungfuSkillCell` turns its data into icon, level and lock, and keeps `isLocked` for the drag
 * code. `ResetKungfuItem` builds such data from a config row and hands it to its own skill list.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { SkillDetailType } from '../../ui/skills';
import { openWindow } from '../../ui/windows';
import type { KungfuRow, SkillEntry } from './skills';

const UNLOCKS_AT = 30030133; // 级解锁

export interface KungfuSkillCellData {
  /** The index of the skill. */
  index: number;
  skillData: SkillEntry;
}

export interface KungfuSkillCell extends KungfuSkillCellSkin {}
/** A skill with its position. */
export class KungfuSkillCell extends ItemRenderer<KungfuSkillCellData> {
  /**
   * Derived from the data; it is false until the first data arrives.
   */
  isLocked = false;

  protected override dataChanged(): void {
    const { id, level, isUnlock, unlockLv, isShowName } = this.data.skillData;
    const row = GameModules.Config.SkillConfig?.[id];
    this.isLocked = !isUnlock;
    this.icon.source = row?.icon ?? '';
    Util.setGray(this.icon, !isUnlock);
    // Level −1 hides the group, as `ResetKungfuItem` needs for skills shown without a level.
    this.levelGroup.visible = isUnlock && level >= 0;
    this.levelLab.text = String(level);
    this.lockLab.visible = this.lockImg.visible = !isUnlock;
    this.lockLab.text = `${unlockLv}${text(UNLOCKS_AT)}`;
    this.nameLab.text = isShowName ? text(row?.skillName ?? 0) : '';
  }
}

/** Skill cell in the comparison of kung-fu types. A tap shows the details. */
export class ResetKungfuSkillCell extends KungfuSkillCell {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // `data` is read at the time of the tap, so a cell that has been given another skill opens the
    // right details.
    this.addClickEvent(() => {
      const skillItemData = { id: this.data.skillData.id, skillType: SkillDetailType.Skill };
      openWindow('Skill2Detail', { skillItemData }, this);
    });
  }
}

export interface ResetKungfuItem extends ResetKungfuItemSkin {}
/** A kung-fu type with its skills. */
export class ResetKungfuItem extends ItemRenderer<KungfuRow & { isSelect: boolean }> {
  protected override dataChanged(): void {
    const { id, icon, nameIcon, tags, color, lineColor, atkId, skillId, isSelect } = this.data;
    const isOwn = id === GameModules.RoleModel.kungfuId;
    this.icon.source = icon;
    this.nameImg.source = nameIcon;
    [this.tag0, this.tag1].forEach((label, i) => {
      label.text = text(tags[i] ?? 0);
      // The table holds hexadecimal text: 'ff8000' becomes 16744448. A leading '#' would give NaN.
      label.textColor = Number.parseInt(color, 16);
    });
    this.selectImg.visible = isSelect;
    // Marks the type the player has now, independently of the one selected in the list.
    this.ownImg.visible = this.glowLine.visible = isOwn;
    this.glowLine.tint = Number.parseInt(lineColor, 16);
    this.baseLine.tint = isOwn ? Number.parseInt(color, 16) : 0x8d8a80;
    // The basic attack takes index 0, as in `ownSkills`. The entries count as unlocked, so no lock
    // or grey icon appears whatever the player's level is.
    const skills = [atkId, ...skillId].map((skill, index) => ({
      index,
      skillData: { id: skill, level: -1, isUnlock: true, unlockLv: 0, isShowName: true },
    }));
    this.skillList.updateData(skills);
  }
}

export interface SkillTagItem extends SkillTagItemSkin {}
/** A symbol for the effect of a skill, such as healing or burning. */
export class SkillTagItem extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.image.source = this.data;
  }
}
