/*
 * Shows one tab for each enabled event and, below them, the panel of the selected one. `refreshUI`
 * fetches the events, throws away the old panels and selects a tab through `changeIdx`, which
 * builds a panel on its first showing and later only toggles its visibility. The list, the map of
 * panels and the tab index belong together, so they are renewed together. The window closes itself
 * when no event is left.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ScrollTabBarToIndex } from '../../../core/ui/scrolling';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import type { MineEvent } from '../rules';
import { EventKind } from '../tables';
import { MineEventBattlePanel, MineEventChoiceRewardPanel, type MineEventPanel, MineEventShopPanel } from './panels';

/** Width and distance of the tabs, space beside them for the mark of the selected one, and the width of all at most. */
const [TAB, GAP, EDGE, TABS] = [45, 20, 4, 600];

/**
 * A kind that is not listed here has no panel, and `build` returns undefined for it.
 */
const panels: Partial<Record<EventKind, new () => MineEventPanel>> = {
  [EventKind.Box]: MineEventChoiceRewardPanel,
  [EventKind.Shop]: MineEventShopPanel,
  [EventKind.Battle]: MineEventBattlePanel,
};

const rowOf = ({ id }: MineEvent) => GameModules.Config.MineEventConfig?.[id];

export interface MineEventTabItem extends MineEventTabItemSkin {}
/** A small picture of an event. */
export class MineEventTabItem extends ItemRenderer<MineEvent> {
  protected override dataChanged(): void {
    this.iconImg.source = `${rowOf(this.data)?.eventPic}_${GameModules.MineModel.getLevelConfig()?.styleID ?? 'a'}`;
  }
}

export interface MineEventMainPanel extends MineEventMainPanelSkin {}
/** Window for the boxes, shops and fights that were found. */
export class MineEventMainPanel extends BaseEuiView {
  private _events: MineEvent[] = [];
  /**
   * Panels by the event's `uid`, not by tab index, since an index may mean another event after an
   * update.
   */
  private readonly _eventPanelMap = new Map<number, MineEventPanel>();
  /**
   * -1 means that no tab has been selected yet.
   */
  private _tabIdx = -1;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
    // Steps back and wraps round. With three tabs, index 0 is replaced by 3, which leads to tab 2.
    this._AddClick(this.leftBtn, () => this.changeIdx((this._tabIdx || this._events.length) - 1));
    // Wraps at the other end: with three tabs, (2 + 1) % 3 leads to tab 0.
    this._AddClick(this.rightBtn, () => this.changeIdx((this._tabIdx + 1) % this._events.length));
    this._AddItemClick(this.tabList, ({ itemIndex }: ItemTapEvent) => this.changeIdx(itemIndex));
  }

  protected override OnOpen(): void {
    this.observe('Mine_Dig_Event_Update', this.refreshUI);
    this.observe('Shop_Buy_Item', this.playerChanged);
    this.observe('Recharge_Info_Update', this.playerChanged);
    this.refreshUI();
  }

  /** Only shops show what the player has bought. A sold-out one disappears. */
  protected override playerChanged(): void {
    // A different number of events means that the tabs are outdated, so everything is rebuilt.
    // Otherwise refreshing the shops is enough.
    if (GameModules.MineModel.checkEnableEvents().length !== this._events.length) {
      this.refreshUI();
      return;
    }
    for (const panel of this._eventPanelMap.values()) if (panel instanceof MineEventShopPanel) panel.refresh();
  }

  refreshUI(): void {
    this._events = GameModules.MineModel.checkEnableEvents();
    const count = this._events.length;
    if (!count) {
      this.CloseSelf();
      return;
    }
    // Old panels still hold the event data from their `onInit`, so they are removed and built anew
    // from the current events.
    for (const panel of this._eventPanelMap.values()) panel.closeSelf();
    this._eventPanelMap.clear();
    // Three tabs need 45 * 3 + 20 * 2 + 8 = 183. Ten would need 638 and are cut to 600, and the
    // rest is scrolled.
    this.tabScroller.width = Math.min(TABS, TAB * count + GAP * (count - 1) + 2 * EDGE);
    this.tabList.updateData(this._events);
    for (const part of [this.tabScroller, this.leftBtn, this.rightBtn]) part.visible = count > 1;
    const isPast = this._tabIdx >= count;
    // The first opening selects the last event. Later the position is kept, or goes to 0 if the
    // list has become too short: index 2 with two events left.
    const next = this._tabIdx < 0 ? count - 1 : isPast ? 0 : this._tabIdx;
    // The old index belongs to the previous list, so `changeIdx` must not look for a panel to hide
    // with it.
    this._tabIdx = -1;
    this.changeIdx(next);
  }

  changeIdx(index: number): void {
    const before = this._events[this._tabIdx];
    const shown = before && this._eventPanelMap.get(before.uid);
    if (shown) shown.visible = false;
    this._tabIdx = index;
    this.tabList.selectedIndex = index;
    ScrollTabBarToIndex(this.tabList, this.tabScroller.width);
    const event = this._events[index];
    if (!event) {
      this.CloseSelf();
      return;
    }
    const panel = this._eventPanelMap.get(event.uid) ?? this.build(event);
    if (panel) panel.visible = true;
  }

  private build(event: MineEvent): MineEventPanel | undefined {
    // An event without a row counts as `Treasure`, which has no panel, so nothing is built.
    const Panel = panels[rowOf(event)?.type ?? EventKind.Treasure];
    if (!Panel) return undefined;
    const panel = new Panel();
    panel.horizontalCenter = panel.verticalCenter = 0;
    this.contentGr.addChild(panel);
    this._eventPanelMap.set(event.uid, panel);
    panel.onInit(event.uid);
    return panel;
  }
}
