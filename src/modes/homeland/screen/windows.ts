/*
 * Holds the small windows around a homeland's income and its layout codes. The income window
 * recalculates its cells from the model on a timer and leaves collecting to the model. The layout
 * windows form two directions: one takes a typed code and asks the model for that layout, another
 * shows which buildings are lacking and applies the layout on confirmation, and a third displays
 * the player's own code. The windows keep no more than the data handed to them on opening;
 * requests and changes go through the homeland model.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemIconData } from '../../../ui/items/ItemIcon';
import { openWindow } from '../../../ui/windows';
import type { BuildingCard } from '../buildings/HomelandBuildingListItem';
import { BuildingType } from '../HomelandConst';
import type { MissingBuilding, SharedLayout } from '../model/HomelandModel';

const LAYOUT_CODE = 30107118; // 布局码
const NO_CODE = 30107117; // 请输入布局码
const SHARE_CODE = 30107165; // 我的布局码
const CODE_SHARE = 15;
const GREY = 0x8c9296;

interface Income {
  itemData: ItemIconData;
  showFull: boolean;
}

export interface HomelandIncomeCell extends HomelandIncomeCellSkin {}
/** The material of a building. */
export class HomelandIncomeCell extends ItemRenderer<Income> {
  protected override dataChanged(): void {
    const { itemData, showFull } = this.data;
    this.itemIcon.data = itemData;
    // White leaves the icon's colours as they are; a count of 0 greys it out.
    this.itemIcon.tint = itemData.count ? 0xffffff : GREY;
    this.fullGr.visible = showFull;
  }
}

export interface HomelandIncomePanel extends HomelandIncomePanelSkin {}
/** Shows the materials produced during the player's absence. */
export class HomelandIncomePanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
    this._AddClick(this.collectBtn, () => {
      this.CloseSelf();
      GameModules.HomelandModel.sendHomelandCollect(-1);
    });
  }

  protected override OnOpen(): void {
    // The amounts grow while the window is open, so the list is computed afresh every second
    // instead of once.
    this.AddLoopTimer(1000, () => this.list.updateData(this.getDescListData()));
  }

  getDescListData(): Income[] {
    const { HomelandBuildingConfig, HomelandBuildngResourceConfig } = GameModules.Config;
    const model = GameModules.HomelandModel;
    return records(HomelandBuildingConfig)
      .filter(({ type }) => type === BuildingType.RESOURCE)
      .map(({ id }) => {
        const count = model.getNowResBuildingCount(id);
        // The kind of material is read from the row of level 1, whatever level the building has
        // now. Without such a row the id is 0.
        const material = HomelandBuildngResourceConfig?.[id]?.[1]?.material.id ?? 0;
        return {
          itemData: { id: material, count, countAlwaysShow: true } as ItemIconData,
          showFull: (model.getResBuildingCfg(id)?.materialMax ?? 0) <= count,
        };
      });
  }
}

export interface HomelandLayoutPanel extends HomelandLayoutPanelSkin {}
/** Input for the code of a shared layout. */
export class HomelandLayoutPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.confirmBtn, this.onConfirmClick);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(LAYOUT_CODE);
    // Clears what was typed earlier, so a reopened window starts empty.
    this.codeInput.text = '';
  }

  private onConfirmClick(): void {
    // Spaces around a pasted code are dropped. If nothing remains, the hint appears and the window
    // stays open for another try.
    const code = this.codeInput.text.trim();
    if (!code) {
      tip(NO_CODE);
      return;
    }
    GameModules.HomelandModel.sendHomelandGetShareLayout(code);
    // The window closes without waiting for the answer to the request.
    this.CloseSelf();
  }
}

export interface HomelandLayoutMissingPanel extends HomelandLayoutMissingPanelSkin {}
/** Lists the buildings of a shared layout that the player does not have. He can use the layout without them. */
export class HomelandLayoutMissingPanel extends BaseEuiView {
  /**
   * Kept from opening until confirmation, because the click handler receives no layout of its own.
   */
  private layoutData: SharedLayout | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.confirmBtn, this.onConfirmClick);
  }

  protected override OnOpen(missing: readonly MissingBuilding[], layoutData: SharedLayout): void {
    this.layoutData = layoutData;
    this.commonWin.Title = text(LAYOUT_CODE);
    const cards = missing.map(
      ({ id, haveCount, needCount }): BuildingCard => ({
        id,
        lv: 0,
        star: -1,
        lock: !GameModules.HomelandModel.isBuildingUnlock(id),
        buildCount: haveCount,
        needCount,
      }),
    );
    this.list.updateData(cards);
  }

  private onConfirmClick(): void {
    // The layout is passed on as it was received; the missing buildings are not removed from it
    // here.
    if (this.layoutData) GameModules.HomelandModel.takeSharedLayout(this.layoutData);
    this.CloseSelf();
  }
}

export interface HomelandShareCodeView extends HomelandShareCodeViewSkin {}
/** Shows the code of the player's layout, to copy or share it. */
export class HomelandShareCodeView extends BaseEuiView {
  private code = '';

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    // The field is read at the click, so the button copies the code given at the latest opening.
    this._AddClick(this.copyBtn, () => Util.copyToClipboard(this.code));
    this._AddClick(this.confirmBtn, this.CloseSelf);
    this._AddClick(this.shareBtn, () =>
      openWindow('ShareSelectionView', (channel: number) =>
        GameModules.ShareModel.sendShareData(CODE_SHARE, [], channel),
      ),
    );
  }

  /**
   * Opened without a code, the window shows and copies an empty text.
   */
  protected override OnOpen(code = ''): void {
    this.code = code;
    this.commonWin.Title = text(SHARE_CODE);
    this.codeLab.text = code;
  }
}
