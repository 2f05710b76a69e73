import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { Component, frame, ItemTapEvent, type Scroller } from '../../../engine';
import type { PopupEntry, PopupUnlockItem } from './PopupListItem';

/** Direction in which a list opens from its button. */
export enum PopupListDirection {
  up = 0,
  down = 1,
}

type Choose = (index: number) => void;

export interface PopupList extends PopupListSkin {}

/** Drop-down list. When opening upwards it shows the entries in reverse order, but still returns the caller's index. */
export class PopupList extends Component {
  private _closeCall: (() => void) | null = null;

  initWithData(
    entries: readonly PopupEntry[],
    direction: PopupListDirection,
    selected: number,
    callback?: Choose | null,
    owner?: unknown,
  ): void {
    this.updateData(entries, direction, selected);
    this.initEventListener(entries, direction, selected, callback, owner);
  }

  updateData(entries: readonly PopupEntry[], direction: PopupListDirection, selected: number): void {
    const up = direction === PopupListDirection.up;
    this.currentState = up ? 'hookUp' : 'hookDown';
    this.popupList.updateData(up ? Util.deepCopy([...entries]).reverse() : [...entries], true);
    this.popupList.selectedIndex = up ? entries.length - 1 - selected : selected;
    this.validateNow();
  }

  initEventListener(
    entries: readonly PopupEntry[],
    direction: PopupListDirection,
    _selected: number,
    callback?: Choose | null,
    owner?: unknown,
  ): void {
    this.popupList.addEventListener(ItemTapEvent.ITEM_TAP, (event: ItemTapEvent) => {
      const { itemIndex } = event;
      const index = direction === PopupListDirection.up ? entries.length - 1 - itemIndex : itemIndex;
      this.tapped(event, () => callback?.call(owner, index));
    });
    this.bg.addClickEvent(this.close, this);
  }

  /** Reaction to a tap on an entry. */
  protected tapped(_event: ItemTapEvent, choose: () => void): void {
    choose();
    this.close();
  }

  /** Sets a callback for when the list closes, with or without a choice. */
  setEndCall(callback: () => void): void {
    this._closeCall = callback;
  }

  close(): void {
    this.stage?.touches.windowClosed(this);
    this.removeFromParent();
    this._closeCall?.();
  }
}

/** Scrollable drop-down list. Opens at the selected entry. */
export class PopupScrollList extends PopupList {
  declare scroll: Scroller;

  override initWithData(...args: Parameters<PopupList['initWithData']>): void {
    super.initWithData(...args);
    frame.afterRender(() => {
      if (!this.stage) return;
      UIUtils.ScrollToIndex(this.popupList, this.popupList.selectedIndex, this.scroll.height);
      this.onScroll();
    }, this);
  }

  protected onScroll(): void {}
}

export class PopupScrollList2 extends PopupList {}

/** Drop-down list with locked entries, which cannot be chosen. */
export class PopupUnlockList extends PopupScrollList {
  protected override tapped(event: ItemTapEvent, choose: () => void): void {
    if ((event.itemRenderer as PopupUnlockItem).isLocked) event.preventDefault();
    else super.tapped(event, choose);
  }
}

/** Reports every tap, even on locked entries, and stays open. */
export class PopupUnlockList2 extends PopupUnlockList {
  protected override tapped(_event: ItemTapEvent, choose: () => void): void {
    choose();
  }
}

export class ClimbingTowerPopupList extends PopupList {}
export class HorseRaceItemModePopupList extends PopupList {}
