/*
 * Fills a list with one row for each skill and quality pair in the passive skill table, all at the
 * same level, when the window opens.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { SkillDetailType, type SkillItemData } from '../../ui/skills/kinds';
import { MOST_PASSIVE_LEVEL } from './rules';

const TITLE = 30030635; // 被动技能一览

export interface MountAttrShowView extends MountAttrShowViewSkin {}
/** All passive skills of mounts at their highest level. A tap shows the details. */
export class MountAttrShowView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    const all = Object.entries(GameModules.Config.SwordPassiveSkillConfig ?? {}).flatMap(([id, qualities]) =>
      Object.keys(qualities ?? {}).map((quality) => ({ id: Number(id), quality: Number(quality) })),
    );
    // Highest quality first, then lowest id: quality 5 with id 2 comes before quality 4 with id 1.
    // Both were converted from string keys, so the subtraction compares numbers.
    all.sort((a, b) => b.quality - a.quality || a.id - b.id);
    this.list.updateData(
      all.map(
        (skill): SkillItemData => ({ ...skill, skillType: SkillDetailType.Mount, showLevel: MOST_PASSIVE_LEVEL }),
      ),
    );
  }
}
