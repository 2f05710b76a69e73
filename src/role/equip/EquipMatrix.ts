import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import { CommonUtils } from '../../core/util/CommonUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { LayerManager } from '../../core/view/LayerManager';
import { Component, ItemTapEvent, type List } from '../../engine';
import { keepReadable } from '../../ui/readable';
import type { Equip } from './EquipModel';

/** A waiting piece, with its effect on the player's power. */
interface Row {
  equip: Equip;
  showUpArrow: boolean;
  power: number;
  isExtra?: boolean;
}

/** States of the loop that opens boxes. */
const [SETTLE, EQUIP] = [2, 6];
/** Time in ms in which an automatic sale can be cancelled. */
const AUTO_SALE_TIME = 500;
const MOST_IN_ROW = 5;
const SCROLLS_FROM = 10;
const SCROLL_HEIGHT = 250;
/** Width in px of a column with its gap. */
const COLUMN = 136;
/** The number of columns that fits into the separate window. */
const COLUMNS = 4;

export interface EquipMatrixItem extends EquipMatrixItemSkin {}
/** Cell of a piece with its effect on the player's power. */
export class EquipMatrixItem extends ItemRenderer<Row> {
  protected override dataChanged(): void {
    const { equip, showUpArrow, power, isExtra } = this.data;
    this.equipItem.data = { equip, showUpArrow, isExtra, showUnderBg: true };
    this.powerLab.text = showUpArrow ? `+${CommonUtils.overLength(power)}` : '';
    // The number of pieces determines the scale of the grid.
    keepReadable(this, this.powerLab, this.equipItem.levelLab);
  }
}

/** Shared code of the grid on the main screen and the one in a window. */
class Grid {
  listInfo: Equip[] = [];
  isAutoSale = false;
  /** The automatic sale has started, so taps are ignored. */
  isTimeOut = false;

  constructor(
    private readonly owner: { CloseSelf(): void; showMode(isAutoSale: boolean): void },
    private readonly list: List,
  ) {}

  open(isAutoSale: boolean): void {
    this.isAutoSale = isAutoSale;
    this.isTimeOut = false;
    this.owner.showMode(isAutoSale);
    if (isAutoSale) TimerManager.ins().doTimer(AUTO_SALE_TIME, 1, this.sellAll, this);
  }

  close(): void {
    TimerManager.ins().removeAll(this);
    dispatch(MessageDef.SHOW_EQUIP_WAITING);
  }

  private sellAll(): void {
    this.isTimeOut = true;
    const { BoxLayerModel: loop } = GameModules;
    // Automatic opening may have sold the pieces already.
    if (loop.isInState(EQUIP)) {
      loop.addSaleList(this.listInfo);
      loop.changeState(SETTLE);
    }
    this.owner.CloseSelf();
  }

  endAutoSale(): void {
    if (!this.isAutoSale) return;
    TimerManager.ins().removeAll(this);
    this.isAutoSale = this.isTimeOut = false;
    this.owner.showMode(false);
  }

  /** Shows the unequipped pieces, the most useful first. If there are none, returns false and keeps the last ones for the closing animation. */
  refresh(withExtras: boolean): boolean {
    this.listInfo = GameModules.BoxLayerModel.waitingEquips;
    const worth = new Map(this.listInfo.map((equip) => [equip, GameModules.EquipModel.gainOf(equip)]));
    const rows = this.listInfo.map((equip): Row => {
      const power = worth.get(equip)!;
      return { equip, power, showUpArrow: power > 0, isExtra: withExtras && equip.isExtra };
    });
    if (rows.length) this.list.updateData(rows.sort((a, b) => b.power - a.power));
    return rows.length > 0;
  }

  tapPiece({ item }: ItemTapEvent): void {
    if (this.isTimeOut) return;
    const automation = registry.get('OpenBoxAutoSettingModel');
    if (this.isAutoSale && automation?.isOpen) automation.isOpen = false;
    this.endAutoSale();
    const { equip } = item as Row;
    GameModules.BoxLayerModel.dealSingleEquip(equip, !GameModules.EquipModel.isHaveEquip(equip.type));
  }

  tapSellAll(): void {
    const { BoxLayerModel: loop } = GameModules;
    const pieces = this.listInfo;
    loop.CheckSaleWarnWin(pieces, () => {
      loop.addSaleList(pieces);
      loop.changeState(SETTLE);
    });
  }

  /** Closing the grid without a choice also stops automatic opening, which would wait for the choice. */
  tapBackground(): void {
    if (this.isTimeOut || this.isAutoSale) return;
    const automation = registry.get('OpenBoxAutoSettingModel');
    if (automation?.isOpen) automation.isOpen = false;
    this.owner.CloseSelf();
  }
}

export interface EquipMatrixLayer extends EquipMatrixLayerSkin {}
/** Undecided equipment, shown on the main screen. */
export class EquipMatrixLayer extends Component {
  private grid!: Grid;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.visible = false;
    this.grid = new Grid(this, this.list);
    this.list.addEventListener(ItemTapEvent.ITEM_TAP, this.grid.tapPiece, this.grid);
    this.bg.addClickEvent(this.grid.tapBackground, this.grid);
    this.saleAllBtn.addClickEvent(this.grid.tapSellAll, this.grid);
  }

  ShowPanel(isAutoSale = false): void {
    this.visible = true;
    MessageCenter.ins().addListener(MessageDef.EQUIP_MATRIX_VIEW_UPDATE, this.refresh, this);
    this.grid.open(isAutoSale);
    this.refresh(false);
  }

  /** If pieces of earlier boxes are left, the player must decide about them himself. */
  private refresh(hasLeftovers = false): void {
    if (hasLeftovers) this.grid.endAutoSale();
    if (!this.grid.refresh(true)) {
      this.CloseSelf();
      return;
    }
    const { length } = this.grid.listInfo;
    this.list.width = COLUMN * Math.min(MOST_IN_ROW, length);
    this.list.scaleX = this.list.scaleY = length >= MOST_IN_ROW ? 0.7 : 0.85;
    this.scroller.height = length > SCROLLS_FROM ? SCROLL_HEIGHT : Number.NaN;
  }

  showMode(isAutoSale: boolean): void {
    this.currentState = isAutoSale ? 'autoOpen' : 'normal';
    // The background catches all taps on the screen.
    this.bg.visible = !isAutoSale;
  }

  CloseSelf(): void {
    if (!this.visible) return;
    this.visible = false;
    this.list.updateData([]);
    MessageCenter.ins().removeAll(this);
    this.grid.close();
  }

  protected override detached(): void {
    super.detached();
    this.CloseSelf();
  }
}

export interface EquipMatrixView extends EquipMatrixViewSkin {}
/** Undecided equipment in a separate window. */
export class EquipMatrixView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main_Up;
  private grid!: Grid;

  protected override initUI(): void {
    this.grid = new Grid(this, this.list);
    this._AddItemClick(this.list, (event) => this.grid.tapPiece(event as ItemTapEvent));
    this._AddClick(this.bg, () => this.grid.tapBackground());
    this._AddClick(this.saleAllBtn, () => this.grid.tapSellAll());
  }

  protected override OnOpen(isAutoSale = false): void {
    this.observe(MessageDef.EQUIP_MATRIX_VIEW_UPDATE, this.refresh);
    this.grid.open(isAutoSale);
    this.refresh();
  }

  private refresh(): void {
    if (!this.grid.refresh(false)) this.CloseSelf();
    else this.list.width = COLUMN * Math.min(COLUMNS, this.grid.listInfo.length);
  }

  showMode(isAutoSale: boolean): void {
    this.saleAllBtn.visible = !isAutoSale;
  }

  protected override OnClose(): void {
    this.grid.close();
  }
}
