/*
 * Shows the effects that a skill or blessing has at its levels. The panel passes its lines to a
 * list, which draws them with the cell class held in `cell`, so a variant of the panel only has to
 * name another cell. `SkillInfoItem` stands apart from this: it receives a skill id and reads the
 * description from the configuration itself.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';

/** Effect unlocked at a level. */
export interface SkillInfoShowCellData {
  /**
   * The strings here are finished texts and not text ids. `des` may contain the markup that
   * `generateTextFlow` understands.
   */
  name: string;
  lv?: number;
  tip?: string;
  des: string;
  state?: 'unlock' | 'lock';
}

export interface SkillInfoShowCell extends SkillInfoShowCellSkin {}
export class SkillInfoShowCell extends ItemRenderer<SkillInfoShowCellData> {
  protected override dataChanged(): void {
    // Missing fields get defaults: level 0, an empty tip and the state `lock`.
    const { name, lv = 0, tip = '', des, state = 'lock' } = this.data;
    this.labName.text = name;
    this.labLv.text = text(30020021, lv); // {0}级
    this.labTip.text = tip;
    this.labDes.textFlow = TextFlowUtils.generateTextFlow(des);
    this.currentState = state;
  }
}

/** Row of a blessing in the guild temple, without levels and details. */
export class AllianceTempleBuffSkillInfo extends SkillInfoShowCell {
  protected override dataChanged(): void {
    // Has to run first, because it sets the state from the data, which would replace `unlock` with
    // `lock` for lines without a state.
    super.dataChanged();
    this.labLv.visible = this.labTip.visible = false;
    this.currentState = 'unlock';
  }
}

export interface SkillInfoShowPanel extends SkillInfoShowPanelSkin {}

/** Lists what each level unlocks. */
export class SkillInfoShowPanel extends BaseEuiView {
  /**
   * `initUI` reads this field, so it must run after construction, when a subclass has put its own
   * class here. The wide type allows that replacement.
   */
  protected readonly cell: new () => ItemRenderer = SkillInfoShowCell;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.list.itemRenderer = this.cell;
  }

  protected override OnOpen(lines: readonly SkillInfoShowCellData[]): void {
    this.list.updateData(lines);
  }
}

export class AllianceTempleBuffSkillInfoPanel extends SkillInfoShowPanel {
  static override NEEDS_GUILD = true;
  protected override readonly cell = AllianceTempleBuffSkillInfo;
}

export interface SkillInfoItem extends SkillInfoItemSkin {}

/** A level of a skill, reached or not. */
export class SkillInfoItem extends ItemRenderer<{ skillId: number; isUnlock?: boolean }> {
  protected override dataChanged(): void {
    const { skillId, isUnlock } = this.data;
    const row = GameModules.Config.SkillConfig?.[skillId];
    // Without a row the description is emptied, so a reused cell does not keep the text of another
    // skill.
    this.labDesc.textFlow = row ? TextFlowUtils.generateTextFlow(text(row.desc)) : [];
    // The level is the last digit of the skill id: 1203 gives level 3.
    this.labLv.text = isUnlock ? say('{0}级可解锁', skillId % 10) : say('{0}级', skillId % 10);
    this.labDesc.textColor = isUnlock ? 0x797979 : 0x57d47d;
    this.labLv.textColor = isUnlock ? 0x797979 : 0xcabb93;
  }
}
