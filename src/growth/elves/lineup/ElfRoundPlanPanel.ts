/*
 * Offers the presets of acting order in a bubble beside an anchor and reports the tapped one to
 * the caller. Opening turns the preset table into list entries, each of which draws its rounds in
 * a nested list. A tap hands over the preset's id and closes the bubble, and closing runs the
 * caller's second callback.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject, ItemTapEvent } from '../../../engine';
import { BubbleView } from '../../../ui/popups/bubbles/BubbleView';

interface Plan {
  id: number;
  /** Round in which each slot acts. */
  list: number[];
  isChosen: boolean;
}

export interface ElfRoundPlanItem extends ElfRoundPlanItemSkin {}
export class ElfRoundPlanItem extends ItemRenderer<Plan> {
  protected override dataChanged(): void {
    this.imgSelect.visible = this.data.isChosen;
    this.list.updateData(this.data.list);
  }
}

export interface ElfRoundLabItem extends ElfRoundLabItemSkin {}
export class ElfRoundLabItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.labRound.text = String(this.data);
  }
}

export interface ElfRoundPlanPanel extends ElfRoundPlanPanelSkin {}
/** Selection of the order in which the line-up acts. */
export class ElfRoundPlanPanel extends BubbleView {
  private choose: ((plan: number) => void) | undefined;
  private closed: (() => void) | undefined;

  protected override initUI(): void {
    super.initUI();
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      // The choice is reported before closing, so the caller already has it when `closed` runs.
      this.choose?.((item as Plan).id);
      this.CloseSelf();
    });
  }

  protected override OnOpen(anchor: DisplayObject, chosen = 0, choose?: (plan: number) => void, closed?: () => void) {
    Object.assign(this, { choose, closed });
    const plans = Object.entries(GameModules.Config.ElfBaseConfig?.fightPlan ?? {});
    // An id missing from the table makes the search return −1, which is raised to 0: the first
    // preset is then marked instead of none.
    const at = Math.max(
      0,
      plans.findIndex(([id]) => Number(id) === chosen),
    );
    this.list.updateData(plans.map(([id, list], i) => ({ id: Number(id), list, isChosen: i === at })));
    this.placeAt(anchor, true);
  }

  protected override OnClose(): void {
    super.OnClose();
    this.closed?.();
  }
}
