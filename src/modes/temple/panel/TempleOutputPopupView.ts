/*
 * Shows the tasks of the square in a list that can be folded away. TempleOutputPopupView fetches
 * the tasks from TempleTaskPartData, turns each into a row and passes the rows to its list;
 * TempleOutputPopupItem draws a row and looks up icon, title and target in TempleTaskConfig by the
 * task's id. initEvent fills the list and subscribes to TEMPLE_TASK_UPRATE, which rebuilds all
 * rows, and removeEvent ends that subscription.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { foldOut } from '../../../ui/effects/foldOut';
import { TempleTaskPartData } from '../parts/TempleTaskPartData';

const [DONE, OPEN] = [0x4aff46, 0xffffff];

interface Row {
  index: number;
  taskId: number;
  count: number;
  isLast: boolean;
}

export interface TempleOutputPopupItem extends TempleOutputPopupItemSkin {}
/** A task of today, with its progress. */
export class TempleOutputPopupItem extends ItemRenderer<Row> {
  protected override dataChanged(): void {
    const { taskId, count, isLast } = this.data;
    const { icon = '', name = 0, times = 0 } = GameModules.Config.TempleTaskConfig?.[taskId] ?? {};
    // A target of -1 has no end: a count of 3 shows as (3/∞) and keeps the open colour, whereas 5
    // of 5 turns green.
    const isEndless = times === -1;
    this.imgIcon.source = icon;
    this.labTitle.text = text(name);
    this.labProcess.text = `(${count}/${isEndless ? '∞' : times})`;
    this.labProcess.textColor = !isEndless && count >= times ? DONE : OPEN;
    this.imgLine.visible = !isLast;
  }
}

export interface TempleOutputPopupView extends TempleOutputPopupViewSkin {}
/** Today's tasks on the square. */
export class TempleOutputPopupView extends Component {
  /**
   * Static, so the folded state outlasts a single view and is shared by all of them.
   */
  static isOpen = true;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.groupSwitch.addClickEvent(() => {
      TempleOutputPopupView.isOpen = !TempleOutputPopupView.isOpen;
      this.updateUI(true);
    });
  }

  initEvent(): void {
    MessageCenter.ins().addListener(MessageDef.TEMPLE_TASK_UPRATE, this.showRows, this);
    this.updateUI();
  }

  removeEvent(): void {
    MessageCenter.ins().removeAll(this);
  }

  /**
   * The first display sets the folded state without animation; only a click on the switch animates
   * it.
   */
  updateUI(isAnimated = false): void {
    const { isOpen } = TempleOutputPopupView;
    this.imgBtnState.scaleX = isOpen ? 1 : -1;
    foldOut(this.groupContent, isOpen, isAnimated);
    this.showRows();
  }

  private showRows(): void {
    const tasks = TempleTaskPartData.getTaskInfos();
    const rows = tasks.map(({ id, count }, index): Row => {
      return { index, taskId: id, count, isLast: index === tasks.length - 1 };
    });
    this.list.updateData(rows);
  }
}
