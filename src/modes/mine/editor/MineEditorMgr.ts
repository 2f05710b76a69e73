/*
 * Holds the grid, the picked block or group and the open panel in one shared object. The panel
 * calls `init` on opening, before anything is drawn, because the pictures of events come from
 * `eventTypecfgMap`. Cells are also changed in place by the views, which then have to call
 * `refresh` on the panel themselves.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { MineBlockRow, MineEventRow } from '../tables';
import { type EditorCell, emptyGrid, filled } from './layout';
import type { MineEditorPanel } from './MineEditorPanel';

/** Data of the mine editor. It is kept while the window is closed. */
export class MineEditorMgr {
  private static instance: MineEditorMgr | undefined;
  static ins = (): MineEditorMgr => (MineEditorMgr.instance ??= new MineEditorMgr());

  readonly Base_Block_Size = 80;
  readonly styleId = 'a';
  baseBLockDataList: EditorCell[][] = emptyGrid();
  selectBlock: MineBlockRow | null = null;
  bindPanel: MineEditorPanel | null = null;
  eventTypecfgMap = new Map<number, MineEventRow[]>();

  init(panel: MineEditorPanel): void {
    this.bindPanel = panel;
    this.selectBlock = null;
    this.eventTypecfgMap.clear();
    for (const row of records(GameModules.Config.MineEventConfig))
      this.eventTypecfgMap.set(row.type, [...(this.eventTypecfgMap.get(row.type) ?? []), row]);
  }

  /**
   * Returns undefined beyond the edge of the grid, so a group placed near the edge can skip those
   * cells.
   */
  getBaseBlock(row: number, col: number): EditorCell | undefined {
    return this.baseBLockDataList[row]?.[col];
  }

  changeAllBlockData(cells: EditorCell[][]): void {
    this.baseBLockDataList = cells;
    this.bindPanel?.refresh();
  }

  clearAllBlockData(): void {
    this.changeAllBlockData(emptyGrid());
  }

  checkOverlap(): boolean {
    return filled(this.baseBLockDataList, GameModules.Config.MineBlockConfig ?? {}).overlaps.length > 0;
  }
}
