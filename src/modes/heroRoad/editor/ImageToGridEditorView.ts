/*
 * Loads a painted picture as a grid of cell classes and lets it be corrected by touch. The
 * vertical scroll policy doubles as the mode switch: while it is 'off' touches paint cells,
 * otherwise a tap tests a path from the last tested point. Opening labels the paint button and
 * starts the loading. The export reads the generator's grid as it stands at that moment, painted
 * cells included.
 */
import { SheetExportUtil } from '../../../core/text/SheetExportUtil';
import { say } from '../../../core/text/say';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { TouchEvent } from '../../../engine';
import { compressGridRow, EColorValue } from '../grid';
import { type Colors, MapGenerator } from './MapGenerator';

const PICTURE = 'heropath_path_001_png';
const COLORS: Colors = {
  [EColorValue.Walkable]: [255, 255, 255],
  [EColorValue.Obstacle]: [0, 0, 0],
  [EColorValue.Fall]: [135, 96, 193],
};
const KINDS = 3;
/**
 * The names are picked by enum value, so their order must follow EColorValue.
 */
const nameOf = (value: EColorValue): string => [say('可走'), say('阻挡'), say('坠落')][value];

export interface ImageToGridEditorView extends ImageToGridEditorViewSkin {}
/** Developer tool: shows the grid of a painted picture, lets cells be painted, and exports it. */
export class ImageToGridEditorView extends BaseEuiView {
  readonly generator = new MapGenerator();
  /** Numbers the rows from below. */
  reverseY = false;

  protected override initUI(): void {
    this.viewGr.addChild(this.generator);
    this.scroller.bounces = false;
    this._AddClick(this.gridBtn, () => {
      this.generator.gridGraphics.visible = !this.generator.gridGraphics.visible;
    });
    // From the initial Obstacle (1) the brush goes to Fall (2), then (2 + 1) % 3 = 0 gives
    // Walkable.
    this._AddClick(this.paintBtn, () => {
      this.generator.operateGrid = (this.generator.operateGrid + 1) % KINDS;
      this.showPaint();
    });
    this._AddClick(this.scrollBtn, () => {
      // Describes the state after the click: a policy of 'off' is about to become 'auto'.
      const isOn = this.scroller.scrollPolicyV === 'off';
      this.scroller.scrollPolicyV = this.scroller.scrollPolicyH = isOn ? 'auto' : 'off';
      this.scrollBtn.label = isOn ? say('滚动') : say('绘制');
    });
    this._AddClick(this.downloadBtn, this.onDownloadCompressedBtnClick);
    this._AddClick(this.closeBtn, this.CloseSelf);
    const paint = ({ stageX, stageY }: TouchEvent): void => {
      if (this.scroller.scrollPolicyV === 'off') this.generator.paint(this.generator.globalToLocal(stageX, stageY));
    };
    this.generator.SetTouchEvent(paint, paint, ({ stageX, stageY }, isTap) => {
      if (isTap && this.scroller.scrollPolicyV !== 'off')
        this.generator.test(this.generator.globalToLocal(stageX, stageY));
    });
  }

  protected override OnOpen(): void {
    this.showPaint();
    // Not awaited, so OnOpen returns before the picture has loaded. Until then the grid is empty
    // and an export does nothing.
    void this.init();
  }

  async init(): Promise<void> {
    await this.generator.generateGrid(PICTURE, COLORS);
  }

  private showPaint(): void {
    this.paintBtn.label = nameOf(this.generator.operateGrid);
  }

  private onDownloadCompressedBtnClick(): void {
    const { grids } = this.generator;
    if (!grids.length) return;
    // With reverseY the first of 50 rows is exported as row 49 and the last as row 0.
    new SheetExportUtil().export({
      tableName: say('英雄战争地图(压缩版)'),
      headInfo: ['row', 'compressedGrids'].map((key) => ({ key, label: key })),
      data: grids.map((cells, i) => ({
        row: this.reverseY ? grids.length - 1 - i : i,
        compressedGrids: compressGridRow(cells),
      })),
    });
  }
}
