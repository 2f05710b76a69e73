/*
 * Buttons for fights with a multiplier, which draw themselves from the ticket data of one mode.
 * `init` fetches that data, subscribes to its events and draws once. A tap on the switch button
 * changes only the data; the event that follows makes the buttons of the same type redraw, so the
 * multiplier and the price stay in step. Detaching removes the listeners, and `init` adds them.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Button, type Group, type List } from '../../../engine';
import { CostItem, CostType } from '../../currency';
import { type MultipleTicketData, TicketCostType } from './MultipleTicketData';
import { MultipleTicketDataMgr } from './MultipleTicketDataMgr';

/** Base of buttons that show the ticket data of a mode and update with it. */
export abstract class TicketButton extends Button {
  protected tickets: MultipleTicketData | undefined;

  init(type: number): void {
    this.tickets = MultipleTicketDataMgr.ins().get(type);
    // The type at the end of the event name keeps changes in other modes from redrawing this
    // button.
    this.listen(`${MessageDef.MULTIPLE_TICKET_MULTIPLE_CHANGE}${type}`);
    this.refresh();
  }

  protected listen(event: string): void {
    MessageCenter.ins().addListener(event, this.refresh, this);
  }

  protected abstract refresh(): void;

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
  }
}

/** Shows the multiplier and switches to the next one. */
export class MultipleTicketSwitchBtn extends TicketButton {
  constructor() {
    super();
    this.skinName = 'BtnMultipleSkin';
    // Reads `tickets` at the time of the tap, because `init` sets it only after the constructor
    // has run.
    this.addClickEvent(() => this.tickets?.switch());
  }

  setMultipleTo(multiple: number): void {
    this.tickets?.setMultipleTo(multiple);
  }

  protected refresh(): void {
    this.label = this.tickets ? text(30020142, this.tickets.multiple) : 'error'; // {0}倍
  }
}

/** Like `MultipleTicketSwitchBtn`, visible only if the mode is unlocked and the player can choose more than 1. */
export class MultipleTicketChallengeSwitchBtn extends MultipleTicketSwitchBtn {
  protected override refresh(): void {
    super.refresh();
    // With a maximum of 1 there is nothing to switch to. The visibility is worked out only here,
    // so it changes with a refresh.
    this.visible = !!this.tickets?.isSystemOpen() && this.tickets.multipeMax > 1;
  }
}

/** Starts a fight and shows its price. */
export class MultipleTicketBtn extends TicketButton {
  declare costList: List;
  declare btnGroup: Group;

  override init(type: number): void {
    // Has to come first, because it sets `tickets`, which the code below reads.
    super.init(type);
    this.listen(`${MessageDef.MULTIPLE_TICKET_TICKET_ITEMS_CHANGE}${type}`);
    if (this.tickets?.costType === TicketCostType.Spread)
      for (const { id } of this.tickets.costTickets) this.listen(`ITEM_UPDATE${id}`);
  }

  protected refresh(): void {
    // Worked out anew on each refresh: with `Spread` the split depends on the tickets that the
    // player owns at this moment. Without ticket data the list is empty.
    const costs = this.tickets?.getMultipleCostTickets() ?? [];
    this.costList.updateData(costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count })));
  }

  setGrayAndEnabled(enabled: boolean): void {
    this.touchEnabled = enabled;
    Util.setGray(this.btnGroup, !enabled);
  }
}

/** Adds "x" before the number. */
export class MultipleTicketCostItem extends CostItem {
  protected override dataChanged(): void {
    super.dataChanged();
    // Has to follow the base method so that this text is the one that stays. Costs of other types
    // keep the text of the base.
    if (this.data?.costType === CostType.Prop) this.countLabel.text = `x${this.data.costCount}`;
  }
}
