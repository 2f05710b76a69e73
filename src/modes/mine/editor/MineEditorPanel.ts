/*
 * Shows the grid of the manager, the blocks and groups to pick from, and the buttons for export,
 * import and clearing. The grid belongs to the manager; the panel holds one view for each cell and
 * hands the cells out again on each `refresh`. Imported text passes through `take`, which replaces
 * the grid only if the text can be read. The two exports of blocks first pass `isSound`, so a
 * layout with overlapping blocks is neither saved nor copied.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import type { MineTables } from '../tables';
import { eventText, filled, parsed, wrongLevels } from './layout';
import { MineEditorMgr } from './MineEditorMgr';
import { MineEditorBaseBlock, MineEditorBlock, MineEditorBlockGather, MineEditorEventBindPanel } from './views';

interface FileHandle {
  name: string;
  createWritable(): Promise<{ write(text: string): Promise<void>; close(): Promise<void> }>;
  getFile(): Promise<{ text(): Promise<string> }>;
}
/** File dialogs that only some browsers support. */
interface Pickers {
  showSaveFilePicker(how: object): Promise<FileHandle>;
  showOpenFilePicker(how: object): Promise<FileHandle[]>;
}

const accept = { 'application/json': ['.json'] };
/**
 * Where a browser lacks these functions, calling them throws. Both calls are inside `try`, so the
 * user sees a message instead.
 */
const pickers = globalThis as unknown as Pickers;
const tell = (message: string): void => UserWarn.ins().showWarnLabel(message);

export interface MineEditorPanel extends MineEditorPanelSkin {}
/** Editor in which designers arrange a part of the shaft and export it. */
export class MineEditorPanel extends BaseEuiView {
  static override IS_FULL = true;
  private _baseBlockList: MineEditorBaseBlock[][] = [];

  private get mgr(): MineEditorMgr {
    return MineEditorMgr.ins();
  }

  protected override OnOpen(): void {
    // Comes before the drawing below: it fills the map from which the cells take their event
    // pictures, and registers this panel for later refreshes.
    this.mgr.init(this);
    this.initEvent();
    const cell = this.mgr.Base_Block_Size;
    const rows = this.mgr.baseBLockDataList;
    this.baseBlockGr.removeChildren();
    this._baseBlockList = rows.map((line, row) =>
      line.map((_, col) => {
        const view = new MineEditorBaseBlock();
        // Blocks extend upwards and to the right, so they must cover the cells there.
        this.baseBlockGr.addChildAt(view, 0);
        view.x = col * cell;
        // Row 0 is the lowest line. With 10 rows of 80 pixels it gets y = (10 - 1) * 80 = 720, and
        // row 9 gets y = 0.
        view.y = (rows.length - (row + 1)) * cell;
        return view;
      }),
    );
    this.refresh();
    this.showPalette();
  }

  private showPalette(): void {
    this.blockGr.removeChildren();
    this.blockGatherGr.removeChildren();
    for (const row of records(GameModules.Config.MineBlockConfig)) {
      // The shape of a row with an id above 100 contains ids of blocks; the cell view makes the
      // same distinction when it places the selection.
      const isGroup = row.id > 100;
      const view = isGroup ? new MineEditorBlockGather() : new MineEditorBlock();
      (isGroup ? this.blockGatherGr : this.blockGr).addChild(view);
      view.show(row);
      if (isGroup) view.setScale(0.5);
      view.touchEnabled = true;
      view.addClickEvent(() => {
        this.mgr.selectBlock = row;
        this.markPicked(view);
      }, this);
    }
  }

  /**
   * Dims every entry but the picked one. With null all entries return to full opacity.
   */
  private markPicked(picked: DisplayObject | null): void {
    for (const view of [...this.blockGr.children, ...this.blockGatherGr.children])
      view.alpha = !picked || view === picked ? 1 : 0.5;
  }

  /**
   * Assigns the cells anew instead of only redrawing, because an import or a clearing replaces all
   * cell objects and the views would otherwise keep the old ones.
   */
  refresh(): void {
    for (const [row, line] of this._baseBlockList.entries())
      for (const [col, view] of line.entries()) view.show(this.mgr.getBaseBlock(row, col)!);
  }

  initEvent(): void {
    const { mgr } = this;
    const copy = (text: string, said: string) => void Util.copyToClipboard(text, said);
    // Pairs of a button and its action. The lists of events and of wrong levels are copied without
    // the check for overlaps; only the block data needs it.
    const taps: [DisplayObject, () => void][] = [
      [this.returnBtn, () => this.CloseSelf()],
      [this.outputBtn, () => this.isSound() && void this.writeFile(this.formatBlockConfigData(), '114514')],
      [this.outputBtn0, () => this.isSound() && copy(this.formatBlockConfigData(), say('成功复制到剪切板'))],
      [this.outputBtn1, () => copy(this.formatBlockEventInfo(), say('成功复制事件信息到剪切板'))],
      [
        this.outputBtn2,
        () => copy(JSON.stringify(wrongLevels(GameModules.Config as MineTables)), say('成功复制到剪切板')),
      ],
      [
        this.inputBtn,
        () =>
          void this.pickAndReadFile((text) => {
            tell(text);
            tip(this.take(text) ? say('导入成功') : say('读取文件错误，此配置文件非挖矿配置'));
          }),
      ],
      [
        this.inputBtn0,
        () =>
          askInTurn([{ text: say('是否导入块数据？导入会清空当前所有的数据') }], () => {
            // The field is emptied only after a successful import, so a refused text stays there.
            if (this.take(this.input0Lab.text)) this.input0Lab.text = '';
            else tip(say('输入数据错误，此配置文件非挖矿配置'));
          }),
      ],
      [this.clearBtn, () => askInTurn([{ text: say('是否清除所有的块数据？') }], () => mgr.clearAllBlockData())],
      [
        this.cancelSelectBtn,
        () => {
          mgr.selectBlock = null;
          this.markPicked(null);
        },
      ],
    ];
    for (const [button, act] of taps) this._AddClick(button, act);
  }

  /**
   * Any JSON array is accepted, and cells without usable data become empty: `[]` gives an empty
   * grid, while `{}` is refused and leaves the current grid as it is.
   */
  private take(text: string): boolean {
    const cells = parsed(text, GameModules.Config.MineBlockConfig ?? {});
    if (cells) this.mgr.changeAllBlockData(cells);
    return !!cells;
  }

  private isSound(): boolean {
    const isOverlapping = this.mgr.checkOverlap();
    if (isOverlapping) tip(say('有石块重叠，不能导出'));
    return !isOverlapping;
  }

  formatBlockConfigData(): string {
    return JSON.stringify(this.mgr.baseBLockDataList);
  }

  formatBlockEventInfo(): string {
    return eventText(this.mgr.baseBLockDataList);
  }

  formatBaseBlockDataList(): ReturnType<typeof filled> {
    return filled(this.mgr.baseBLockDataList, GameModules.Config.MineBlockConfig ?? {});
  }

  async writeFile(text: string, suggestedName: string): Promise<void> {
    try {
      const types = [{ description: say('保存文件'), accept }];
      const file = await pickers.showSaveFilePicker({ suggestedName, types });
      const writer = await file.createWritable();
      await writer.write(text);
      // The browser puts the text into the chosen file only when the stream is closed, so success
      // is reported after this.
      await writer.close();
      tell(`${say('保存成功: ')}${file.name}`);
    } catch (error) {
      tell(`${say('保存失败: ')}${error}`);
    }
  }

  async pickAndReadFile(done: (text: string) => void): Promise<void> {
    let text: string;
    try {
      const [file] = await pickers.showOpenFilePicker({ types: [{ description: say('选择文件'), accept }] });
      text = await (await file.getFile()).text();
    } catch (error) {
      tell(`${say('选择文件失败:')}${error}`);
      return;
    }
    // Called outside the `try`, so an error in the import is not reported as a failure to choose a
    // file. Cancelling the dialog ends in the `catch` and never gets here.
    done(text);
  }

  protected override OnClose(): void {
    // The selection of events is a single object that outlives this panel, so it is detached here.
    MineEditorEventBindPanel.hide();
    this.mgr.bindPanel = null;
  }
}
