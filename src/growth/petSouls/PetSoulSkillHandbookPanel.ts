/*
 * Lists the skills from the refining table in a window, with descriptions worked out for the
 * attributes it was opened with. The panel turns the table rows into pairs of id and attributes,
 * and each cell asks PetSoulModel for the finished text.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import type { Attributes } from '../../ui/values/attributes';
import { SkillState, SoulSkill } from './rules';

const TITLE = 30108003; // 洗练技能

export interface PetSoulSkillHandbookItem extends PetSoulSkillHandbookItemSkin {}
export class PetSoulSkillHandbookItem extends ItemRenderer<{ id: number; attrs: Attributes }> {
  protected override dataChanged(): void {
    const { id, attrs } = this.data;
    const { PetSoulModel: model, Config } = GameModules;
    // A missing row falls back to text id 0.
    this.nameLab.text = text(Config.PetSoulSkillDescribeConfig?.[id]?.name ?? 0);
    this.descLab.textFlow = parseMarkup(model.getSkillDescByIdAndAttrs(id, attrs));
    this.skillItem.data = { id, type: SoulSkill.Star, state: SkillState.Owned, petSoulAttrs: attrs };
  }
}

export interface PetSoulSkillHandbookPanel extends PetSoulSkillHandbookPanelSkin {}
/** All possible skills of a wash, with their strength for a certain soul. */
export class PetSoulSkillHandbookPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  /**
   * Opened without attributes, the window passes an empty set to the descriptions.
   */
  protected override OnOpen(attrs: Attributes = {}): void {
    this.commonWin.Title = text(TITLE);
    // A negative showSort keeps a skill out of the list. Filtering makes a new array, so the sort
    // below does not reorder the source rows.
    const rows = records(GameModules.Config.PetSoulSkillRefiningConfig).filter((row) => row!.showSort >= 0);
    rows.sort((a, b) => a!.showSort - b!.showSort);
    this.list.updateData(rows.map((row) => ({ id: row!.id, attrs })));
  }
}
