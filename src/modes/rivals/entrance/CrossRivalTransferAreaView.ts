/*
 * Lets the player pick a line of a camp's map from a drop-down list, and provides the name and
 * crowd picture of a line for other views. The opener passes the button, the current line and two
 * callbacks. A tap on a line reports it through pick and closes the list, while a tap on the
 * background just closes it; closed runs in both cases.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject, ItemTapEvent } from '../../../engine';

const LINE = 30104050; // {0}线

export const lineName = (line: number): string => text(LINE, line + 1);
/** Icon that shows whether a line is crowded. */
export const crowdPicture = (count: number): string =>
  count >= (GameModules.Config.CrossRivalBaseConfig?.branchLineCrowdNum ?? Number.POSITIVE_INFINITY)
    ? 'xyzf_txt_yongji'
    : 'xyzf_txt_kongxian';

interface Line {
  id: number;
  count: number;
}

export interface CrossRivalTransferAreaItem extends CrossRivalTransferAreaItemSkin {}
export class CrossRivalTransferAreaItem extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    this.stateImg.source = crowdPicture(this.data.count);
    this.nameLab.text = lineName(this.data.id);
  }
}

export interface CrossRivalTransferAreaView extends CrossRivalTransferAreaViewSkin {}
/** List of the lines of a camp's map, beside its button. */
export class CrossRivalTransferAreaView extends BaseEuiView {
  /**
   * Called once when the list closes, by whatever way, and then dropped so that it cannot run for
   * a later opening.
   */
  private closed: (() => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.contentGroup;
    this._AddClick(this.bgGroup, this.CloseSelf);
  }

  protected override OnOpen(
    anchor: DisplayObject,
    camp: number,
    line: number,
    pick: (line: number) => void,
    closed?: () => void,
  ): void {
    this.closed = closed;
    const { CrossRivalModel: event } = GameModules;
    // Uses the counts the model already has and requests none. A line without a count is listed
    // with 0 players.
    const counts = event.GetCampPlayerCount(camp)?.count ?? [];
    const lines = Array.from(
      { length: event.getCrossRivalLineCount() },
      (_, id): Line => ({ id, count: counts[id] ?? 0 }),
    );
    this.list.updateData(lines);
    // A line that is not in the list gives -1, which Math.max turns into the first entry.
    this.list.selectedIndex = Math.max(
      0,
      lines.findIndex(({ id }) => id === line),
    );
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      // Picks before closing, so the opener has already changed its line when closed runs.
      pick(item.id);
      this.CloseSelf();
    });
    this.atEachSize(() => {
      // Takes the middle of the button's lower edge and converts it by way of the stage, because
      // button and list have different parents.
      const at = anchor.localToGlobal(anchor.width / 2, anchor.height);
      const { x, y } = this.contentGroup.parent!.globalToLocal(at.x, at.y);
      Object.assign(this.contentGroup, { x, y });
    });
  }

  protected override OnClose(): void {
    this.closed?.();
    this.closed = undefined;
  }
}
