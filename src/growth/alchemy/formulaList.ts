/*
 * Prepares the collapsible list of formulas and draws it. formulaGroups picks and sorts the
 * groups; whoever shows them adds the chosen id and the two callbacks, giving the data of one tab.
 * The tab turns its formulas into lines for the inner list and reports taps through those
 * callbacks, without changing the fold state or the choice itself.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import type { FormulaRow } from './rules';

// A group of formulas that can be collapsed.

export interface FormulaGroup {
  type: number;
  formulas: FormulaRow[];
  isOpen: boolean;
}

export interface FormulaGroupData extends FormulaGroup {
  /**
   * Id of the chosen formula, compared with the formulas of the group to mark a line.
   */
  chosen: number;
  choose(formula: FormulaRow): void;
  fold(): void;
}

/**
 * A formula is owned while the player holds at least one item with its id.
 */
export const isOwned = ({ id }: FormulaRow): boolean => GameModules.ItemModel.GetItemCount(id) > 0;

/** Owned formulas first. */
export const inOrder = (formulas: readonly FormulaRow[]): FormulaRow[] =>
  [...formulas].sort((a, b) => Number(isOwned(b)) - Number(isOwned(a)) || a.priority - b.priority);

/** Formula groups available at the player's stage, latest first. Owned formulas are always listed. */
export function formulaGroups(): FormulaGroup[] {
  const stage = GameModules.RoleModel.roleInfo?.stage ?? 1;
  // The first formula in table order stands for the stage of its group. Filtering therefore comes
  // before inOrder, which may move another formula to the front, and a group must not be empty.
  return [...GameModules.AlchemyModel.getTypeFormulaCfgMap()]
    .filter(([, formulas]) => stage >= formulas[0].stageId || formulas.some(isOwned))
    .sort(([a], [b]) => b - a)
    .map(([type, formulas]) => ({ type, formulas: inOrder(formulas), isOpen: false }));
}

export interface AlchemyFormulaSelectTabItem extends AlchemyFormulaSelectTabItemSkin {}
export class AlchemyFormulaSelectTabItem extends ItemRenderer<FormulaGroupData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handlers read this.data at the moment of the tap, so they act on the group shown then,
    // even if the renderer has been given another one since.
    this.checkGr.addClickEvent(() => this.data.fold());
    this.list.addEventListener('itemTap', ({ item }: ItemTapEvent) => this.data.choose((item as Line).formula));
  }

  protected override dataChanged(): void {
    const { type, formulas, isOpen, chosen } = this.data;
    const name = text(GameModules.Config.AlchemyBaseConfig?.typeName[type] ?? 0);
    // Owned and total number after the name: 2 of 5 formulas give "2/5".
    this.titleLab.text = `${name} ${formulas.filter(isOwned).length}/${formulas.length}`;
    this.arrowImg.rotation = isOpen ? -90 : 90;
    // A closed list also gives up its space, so the groups below move up.
    Util.setIncludeInLayoutVisible(this.list, isOpen);
    const lines = formulas.map((formula): Line => ({ formula, isChosen: formula.id === chosen }));
    this.list.updateData(lines);
  }
}

interface Line {
  formula: FormulaRow;
  isChosen: boolean;
}

export interface AlchemyFormulaSelectTabCellItem extends AlchemyFormulaSelectTabCellItemSkin {}
export class AlchemyFormulaSelectTabCellItem extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    const { formula, isChosen } = this.data;
    this.currentState = isChosen ? 'chosen' : 'normal';
    // The formula is pictured by the item of its first quality entry, so it needs at least one.
    this.icon.source = ResDataPath.GetImgByID(Object.values(formula.qualityWeights)[0]!.id);
    this.nameLab.text = ResDataPath.GetItemNameById(formula.id);
    this.lockImg.visible = !isOwned(formula);
  }
}
