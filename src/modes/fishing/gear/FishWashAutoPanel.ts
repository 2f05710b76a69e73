/*
 * Lets the player choose when automatic washing should stop, and starts it. The controls change
 * the shared settings object directly, so the stop check sees each choice at once, and closing the
 * window writes the settings to storage. Every change is followed by a full redraw from that
 * object, which keeps the check boxes and labels true to it. Starting sets the shared flag, which
 * the wash window answers by beginning the run.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView, WindowHelpId } from '../../../core/view/BaseEuiView';
import type { Button, ToggleButton } from '../../../engine';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList, PopupUnlockList2 } from '../../../ui/popups/lists/PopupList';
import { ANY, FishWashAutoSettingModel, LINES } from './FishWashAutoSettingModel';
import { askBeforeWash } from './losses';

const TITLE = 30035944; // 自动洗竿
const ANYTHING = 30030121; // 任意属性
const PIECES = 30035946; // 条
const NO_TYPE = 30035948; // 请先选择想要的灵性
const NO_CONDITION = 30035951; // 请至少勾选一项条件
const FROM_LEVEL = 30035952; // 垂钓{0}级可以洗出

const typeName = (type: number): string =>
  type === ANY ? text(ANYTHING) : text(GameModules.Config.FishWashAttrDescConfig?.[type]?.name ?? 0);
const countText = (count: number): string => count + text(PIECES);
const levels = () => records(GameModules.Config.FishLevelConfig);
/**
 * Relies on washCount being listed in ascending order, as it takes the last entry for the largest.
 * An empty list gives 0.
 */
const mostAt = ({ washCount }: { washCount: { count: number }[] }): number => washCount.at(-1)?.count ?? 0;

export interface FishWashAutoPanel extends FishWashAutoPanelSkin {}
/** Settings of automatic washing. It stops at the first condition that is met. */
export class FishWashAutoPanel extends BaseEuiView {
  /**
   * This is the model's live object, not a copy. Init replaces that object, so a panel created
   * earlier would go on editing the old one.
   */
  private readonly config = FishWashAutoSettingModel.autoConfig;

  /** Check box and the two attribute buttons of each line. */
  private get lines(): [tick: ToggleButton, first: Button, second: Button][] {
    // The order must match LINES, since the position in this array selects the settings line that
    // a control changes.
    return [
      [this.conditionConfirm1CheckBox, this.filter11CheckBox, this.filter12CheckBox],
      [this.conditionConfirm2CheckBox, this.filter21CheckBox, this.filter22CheckBox],
      [this.conditionConfirm3CheckBox, this.filter31CheckBox, this.filter32CheckBox],
    ];
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.lines.forEach(([tick, ...buttons], i) => {
      this._AddClick(tick, () => this.tickLine(LINES[i]));
      for (const [slot, button] of buttons.entries())
        this._AddClick(button, () => this.chooseType(button, LINES[i], slot as 0 | 1));
    });
    this._AddClick(this.minCountConfirmCheckBox, () => {
      const { fishing_min_attr_count: least } = this.config;
      least.isSelected = !least.isSelected;
      this.updateViewUI();
    });
    this._AddClick(this.filterMinCountCheckBox, this.chooseCount);
    this._AddClick(this.startBtn, this.start);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.updateViewUI();
  }

  protected override OnClose(): void {
    // The one place in this window that saves; choices made before closing exist only in memory.
    FishWashAutoSettingModel.updateRecord();
  }

  private updateViewUI(): void {
    const { fishing_attr_type: lines, fishing_min_attr_count: least } = this.config;
    this.lines.forEach(([tick, ...buttons], i) => {
      const { isSelected, typeArr } = lines[LINES[i]];
      tick.selected = isSelected;
      buttons.forEach((button, slot) => {
        button.label = typeName(typeArr[slot]);
      });
    });
    this.minCountConfirmCheckBox.selected = least.isSelected;
    this.filterMinCountCheckBox.label = countText(least.count);
  }

  private tickLine(key: number): void {
    const line = this.config.fishing_attr_type[key];
    // A line with two free slots would match every result and end the run at the first wash, so it
    // cannot be ticked. The redraw below also resets the check box that was just tapped.
    const isEmpty = line.typeArr.every((type) => type === ANY);
    if (isEmpty) tip(NO_TYPE);
    line.isSelected = !isEmpty && !line.isSelected;
    this.updateViewUI();
  }

  private chooseType(button: Button, key: number, slot: 0 | 1): void {
    const line = this.config.fishing_attr_type[key];
    const types = FishWashAutoSettingModel.fishing_wash_attr_type;
    openDropDown(button, {
      list: new PopupScrollList(),
      host: this,
      entries: types.map((type) => ({ str: typeName(type) })),
      selected: Math.max(0, types.indexOf(line.typeArr[slot])),
      choose: (index) => {
        line.typeArr[slot] = types[index];
        // Choosing a real attribute ticks the line by itself. Choosing ANY unticks it only if the
        // other slot is free too: from [7, 3] to [ANY, 3] the tick stays, from [7, ANY] to [ANY,
        // ANY] it goes.
        if (types[index] !== ANY) line.isSelected = true;
        else if (line.typeArr.every((type) => type === ANY)) line.isSelected = false;
        this.updateViewUI();
      },
    });
  }

  private chooseCount(): void {
    const all = levels();
    const own = GameModules.Config.FishLevelConfig?.[GameModules.FishingModel.getFishLv()];
    // The range runs from the first count of the first level to the last count of the last level.
    const [fewest, most] = [all[0]?.washCount[0]?.count ?? 1, mostAt(all[all.length - 1] ?? { washCount: [] })];
    // With 1 and 5 as limits this gives 1, 2, 3, 4, 5. With no level table the limits are 1 and 0,
    // and the lower bound on the length still leaves one entry.
    const counts = Array.from({ length: Math.max(1, most - fewest + 1) }, (_, i) => fewest + i);
    // At a level whose largest count is 3, the choices 4 and 5 are locked. Without a row for the
    // player's level, all are.
    const isLocked = (count: number): boolean => !own || count > mostAt(own);
    const { fishing_min_attr_count: least } = this.config;
    const list = new PopupUnlockList2();
    openDropDown(this.filterMinCountCheckBox, {
      list,
      host: this,
      entries: counts.map((count) => ({ str: countText(count), isUnlock: isLocked(count) })),
      selected: Math.max(0, counts.indexOf(least.count)),
      choose: (index) => {
        const count = counts[index];
        // A locked count leaves the setting alone and names the first listed level that reaches
        // it.
        if (isLocked(count)) tip(FROM_LEVEL, all.find((row) => mostAt(row) >= count)?.id ?? 0);
        else least.count = count;
        list.close();
        this.updateViewUI();
      },
    });
  }

  private start(): void {
    const cost = GameModules.Config.FishBaseConfig?.washCost;
    if (!cost || !GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) return;
    const { fishing_attr_type: lines, fishing_min_attr_count: least } = this.config;
    // At least one condition is required, because otherwise no result could ever end the run.
    if (!least.isSelected && !LINES.some((key) => lines[key].isSelected)) {
      tip(NO_CONDITION);
      return;
    }
    askBeforeWash(() => {
      // Setting the flag notifies the wash window at once, before this window closes.
      FishWashAutoSettingModel.isOpen = true;
      this.CloseSelf();
    });
  }
}
WindowHelpId(165)(FishWashAutoPanel);
