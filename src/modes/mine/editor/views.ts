/*
 * Draws the cells of the grid, the entries to pick from and the selection of an event. A click on
 * a cell writes the picked block or group into the manager's cells; with nothing picked, a click
 * on a block opens the selection of events. Both ways change the cell objects in place and then
 * ask the panel for a refresh, which passes the cells back to the views. Sizes are in cells of 80
 * pixels, and rows of a shape count upwards while y counts downwards.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, type DisplayObject, type ItemTapEvent } from '../../../engine';
import type { MineBlockRow } from '../tables';
import type { EditorCell } from './layout';
import { MineEditorMgr } from './MineEditorMgr';

const CELL = 80;
const mgr = MineEditorMgr.ins;
const blockOf = (id: number): MineBlockRow | undefined => GameModules.Config.MineBlockConfig?.[id];

/**
 * Uses the first row of the type for the picture. A type without rows, such as one from an
 * imported text, gives an empty source.
 */
function eventPicture(type: number): string {
  const row = mgr().eventTypecfgMap.get(type)?.[0];
  return row ? `${row.eventPic}_${mgr().styleId}` : '';
}

export interface MineEditorBaseBlock extends MineEditorBaseBlockSkin {}
/** A cell of the grid. */
export class MineEditorBaseBlock extends Component {
  data!: EditorCell;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.touchGr.addClickEvent(this.change, this);
  }

  show(data: EditorCell): void {
    this.data = data;
    const block = blockOf(data.blockId);
    const [high, wide] = [block?.shape.length ?? 1, block?.shape[0].length ?? 1];
    this.blockImg.source = block?.picTimeRes[0] ?? '';
    // The picture starts at the bottom of its cell and grows upwards: a block two cells high gets
    // height 160 and y = 80 - 160 = -80, so it also covers the cell above.
    Object.assign(this.blockImg, { width: wide * CELL, height: high * CELL, y: CELL - high * CELL });
    this.eventImg.source = eventPicture(data.eventType);
    this.posLab.text = `[${data.pos.join(',')}]`;
  }

  /** Places the selected block or group in this cell, or opens the selection of an event. */
  private change(): void {
    const { selectBlock } = mgr();
    const { data } = this;
    const [row, col] = data.pos;
    if (selectBlock && selectBlock.id > 100)
      for (const [up, ids] of selectBlock.shape.entries())
        for (const [right, blockId] of ids.entries()) {
          const cell = mgr().getBaseBlock(row + up, col + right);
          if (!cell) continue;
          // A 0 in the group empties the cell, and its event goes too, since an event needs a
          // block. A group with the shape `[[3, 0]]` on row 2, column 5 writes 3 to [2, 5] and
          // clears [2, 6].
          cell.blockId = blockId;
          if (!blockId) cell.eventType = 0;
        }
    else if (selectBlock) data.blockId = selectBlock.id;
    else if (data.blockId) MineEditorEventBindPanel.show(this);
    // Redraws the whole grid, because a group changes neighbouring cells as well.
    mgr().bindPanel?.refresh();
  }
}

export interface MineEditorBlock extends MineEditorBlockSkin {}
/** A block in the selection. */
export class MineEditorBlock extends Component {
  row!: MineBlockRow;

  show(row: MineBlockRow): void {
    this.row = row;
    const [high, wide] = [row.shape.length, row.shape[0].length];
    this.resImg.source = row.picTimeRes[0] ?? '';
    Object.assign(this.resImg, { width: wide * CELL, height: high * CELL });
    Object.assign(this.baseList, { width: wide * CELL, height: high * CELL });
    this.width = wide * CELL;
    this.height = high * CELL;
  }
}

/** A group of blocks in the selection. */
export class MineEditorBlockGather extends Component {
  row!: MineBlockRow;

  show(row: MineBlockRow): void {
    this.row = row;
    this.width = row.shape[0].length * CELL;
    this.height = row.shape.length * CELL;
    for (const [up, ids] of row.shape.entries())
      for (const [right, id] of ids.entries()) {
        const member = blockOf(id);
        // Empty places and unknown ids add no view, but still count in the size of the group.
        if (!member) continue;
        const view = new MineEditorBlock();
        this.addChild(view);
        view.show(member);
        view.x = right * CELL;
        // Row 0 is at the bottom here too. In a group two rows high (160 pixels), a block one cell
        // high gets y = 160 - 80 = 80 in row 0, and y = 0 in row 1.
        view.y = this.height - (member.shape.length + up) * CELL;
      }
  }
}

export interface MineEditorEventBindItem extends MineEditorEventBindItemSkin {}
export class MineEditorEventBindItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.iconImg.source = eventPicture(this.data);
  }
}

export interface MineEditorEventBindPanel extends MineEditorEventBindPanelSkin {}
/** Selects the type of event for a block. */
export class MineEditorEventBindPanel extends Component {
  /**
   * One panel is created at the first use and moved to the next cell afterwards.
   */
  private static shown: MineEditorEventBindPanel | undefined;
  private cell: MineEditorBaseBlock | null = null;

  static show(cell: MineEditorBaseBlock): void {
    const { bindPanel } = mgr();
    if (!bindPanel) return;
    MineEditorEventBindPanel.shown ??= new MineEditorEventBindPanel();
    const panel = MineEditorEventBindPanel.shown;
    panel.cell = cell;
    // The panel needs its parent and its list before `setPos`, which returns early without a
    // parent and reads the final size.
    bindPanel.addChild(panel);
    panel.updateUI();
    panel.setPos();
  }

  static hide(): void {
    MineEditorEventBindPanel.shown?.removeFromParent();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.deleteBtn.addClickEvent(() => this.bind(0), this);
    this.list.addEventListener('itemTap', ({ item }: ItemTapEvent) => this.bind(item as number), this);
  }

  updateUI(): void {
    // The map keeps the order of the table, so the types are sorted for display.
    this.list.updateData([...mgr().eventTypecfgMap.keys()].sort((a, b) => a - b));
  }

  private bind(type: number): void {
    // Type 0 removes the event. The cell is checked again because only a cell with a block can
    // hold an event.
    if (this.cell?.data.blockId) this.cell.data.eventType = type;
    MineEditorEventBindPanel.hide();
    mgr().bindPanel?.refresh();
  }

  /** Places the panel above the cell, or below it if there is no space. */
  setPos(): void {
    const { cell, parent } = this;
    const host = parent as DisplayObject | null;
    if (!host) return;
    // The list has just been filled, so the layout is brought up to date before width and height
    // are read.
    this.validateNow();
    const corner = cell?.localToGlobal(0, 0);
    const at = corner && host.globalToLocal(corner.x, corner.y);
    const middle = at ? at.x + CELL / 2 : host.width / 2;
    // Centres the panel on the cell but keeps it inside the host: for a panel 300 wide and a cell
    // middle at 40, 40 - 150 = -110 becomes 0.
    this.x = Math.max(0, Math.min(host.width - this.width, middle - this.width / 2));
    if (!at) this.y = (host.height - this.height) / 2;
    else this.y = at.y >= this.height ? at.y - this.height : at.y + CELL;
  }
}
