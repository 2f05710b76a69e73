/*
 * Shows a page of exchangeable boxes and a window with the contents and chances of one of them. A
 * tap on a cell passes the activity id and the row's type to the window, which looks the row up
 * again whenever it needs it instead of keeping a copy. The page itself sends no exchange; that
 * happens in the window, after a check of the price.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, parseMarkup } from '../../engine';
import { showInColumns } from '../../ui/columns';
import type { Stack } from '../../ui/rows';
import { percent } from '../../ui/values/percent';
import { openWindow } from '../../ui/windows';
import { eventPage, eventWindow, Guard } from '../base/eventWindow';
import type { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { isViewOnly, SEEN } from './dots';
import { showLastDay } from './lastDay';
import { BOXES, type ExchangeRow, Step, VOUCHER } from './rules';

const COLUMNS = 5;

interface Option extends Stack {
  icon: string;
  nameIcon: string;
  spineRes?: string;
  type: number;
  redPoint: boolean;
  disabled: boolean;
}

/**
 * The price is spread into the option, so its id and count are those of the cost item. The red dot
 * compares holdings with that price: for a count of 2, holding 2 sets it and holding 1 does not.
 */
const optionOf = (row: ExchangeRow): Option => ({
  ...row.cost,
  icon: row.icon,
  nameIcon: row.name,
  spineRes: row.spineRes,
  type: row.type,
  redPoint: GameModules.ItemModel.GetItemCount(row.cost.id) >= row.cost.count,
  disabled: isViewOnly(row),
});

export interface BoxDrawChangeItem extends BoxDrawChangeItemSkin {}
/** A box that can be selected. */
export class BoxDrawChangeItem extends Component {
  option: Option | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.faceGr, 1.1);
  }

  /**
   * Hides the cell if there is no option. A disabled box keeps its figure but loses its name,
   * price, red dot and touch.
   */
  show(option: Option | undefined): void {
    this.option = option;
    this.visible = !!option;
    if (!option) return;
    const { id, count, icon, nameIcon, spineRes = '', redPoint, disabled } = option;
    this.iconImg.visible = !spineRes;
    this.iconImg.source = spineRes ? '' : icon;
    // Runs only when the figure changes, so a redraw with the same one does not restart its
    // looping animation. Without a figure the resource is cleared and the plain icon shows
    // instead.
    if (this.boxSp.res !== spineRes) {
      this.boxSp.res = spineRes;
      if (spineRes) this.boxSp.setAnimation(0, 'a_1', true);
    }
    this.costGr.visible = this.nameImg.visible = this.touchEnabled = !disabled;
    this.redImg.visible = redPoint && !disabled;
    this.nameImg.source = nameIcon;
    if (!disabled) this.costItem.setPropData({ id, count });
  }
}

export interface BoxDrawChangeView extends BoxDrawChangeViewSkin {}
/** Boxes whose contents the player can choose. */
export class BoxDrawChangeView extends eventPage<ActivityBoxDrawData>({
  type: BOXES,
  guard: Guard.Known,
  events: [`${MessageDef.ITEM_UPDATE}${VOUCHER}`],
}) {
  private get options(): BoxDrawChangeItem[] {
    return this.optionGr.children as BoxDrawChangeItem[];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const cell of this.options)
      this._AddClick(cell, () => {
        const { activity } = this;
        // The option is read at the time of the tap, because the handlers are bound once while
        // each draw replaces the options.
        if (activity && cell.option && !cell.option.disabled)
          openWindow(BoxDrawChangeInfoPanel, activity.id, cell.option.type);
      });
  }

  protected override OnOpen(): void {
    super.OnOpen();
    // Recorded before the message goes out, so that dots recomputed in response already count the
    // tab as seen.
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN.exchange, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  protected draw(data: ActivityBoxDrawData): void {
    showLastDay(this, data);
    // The loop runs over the cells of the skin, not over the rows. With 3 rows and 4 cells, the
    // fourth gets undefined and hides; rows beyond the last cell do not appear.
    for (const [i, cell] of this.options.entries()) {
      const row = data.exchanges[i];
      cell.show(row && optionOf(row));
    }
  }
}

export interface BoxDrawChangeInfoItem extends BoxDrawChangeInfoItemSkin {}
export class BoxDrawChangeInfoItem extends ItemRenderer<Stack & { weight: number }> {
  protected override dataChanged(): void {
    const { id, count, weight } = this.data;
    this.itemIcon.data = { id, count };
    this.chanceLab.text = percent(weight);
  }
}

export interface BoxDrawChangeInfoPanel extends BoxDrawChangeInfoPanelSkin {}
/** Content of such a box with the probabilities. */
export class BoxDrawChangeInfoPanel extends eventWindow<ActivityBoxDrawData>({
  type: BOXES,
  guard: Guard.Known,
  end: 'oneDayMore',
}) {
  /**
   * Type of the exchange row on display, not its position in the list.
   */
  private box = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.changeBtn, this.change);
  }

  protected override OnOpen(_activity: number, box: number): void {
    // Set before the base class opens, so that a draw started there finds the right row.
    this.box = box;
    super.OnOpen();
  }

  /**
   * Undefined without an activity or a row of this type, so both users check it first.
   */
  private get row(): ExchangeRow | undefined {
    return this.activity?.exchanges.find(({ type }) => type === this.box);
  }

  protected draw(): void {
    const { row } = this;
    if (!row) return;
    const { spineRes = '', name, desc, rewards, cost, showIds = [] } = row;
    if (this.boxSp.res !== spineRes) {
      this.boxSp.res = spineRes;
      if (spineRes) this.boxSp.setAnimation(0, 'a_1', true);
    }
    this.nameImg.source = name;
    this.descLab.textFlow = parseMarkup(text(desc));
    showInColumns(this.rewardList, rewards, COLUMNS);
    this.costItem.setPropData(cost);
    this.currencyList.visible = showIds.length > 0;
    this.currencyList.updateData(showIds.map((itemId) => ({ itemId })));
  }

  private change(): void {
    const { row } = this;
    // If the player cannot pay, nothing is sent.
    if (!row || !GameModules.ItemModel.checkItemEnough(row.cost.id, row.cost.count)) return;
    this.operate(Step.Exchange, row.type);
  }
}
