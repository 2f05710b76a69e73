import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { AppInfo } from '../../launcher/app/AppInfo';
import { openWindow } from '../windows';

interface Way {
  way: number;
  item: number;
}

type Source = NonNullable<NonNullable<typeof GameModules.Config.ItemWayConfig>[number]>;

/** Type of a source that belongs to an activity. */
const ACTIVITY = -100;
const NOT_RUNNING = 30033713; // 活动未开启
/** Jump id of the payment window, hidden during an app store review. */
const RECHARGE = 108;
const SHOP_SCENE = 13;
/** Jump id of the bag. The `value` of such a source is the item that the player must open there. */
const BAG_SCENE = 5;

export interface ItemWayView extends ItemWayViewSkin {}

/** Lists the sources of an item. */
export class ItemWayView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(item: number): void {
    this.itemIcon.data = { id: item, count: 0 };
    this.itemIcon.setShowInfo(false);
    const ways = GameModules.Config.AssetsConfig?.[item]?.itemWay ?? [];
    const shown = AppInfo.ckState ? ways.filter(shownInReview) : ways;
    Util.setIncludeInLayoutVisible(this.emptyLabel, !shown.length);
    this.list.updateData(shown.map((way) => ({ way, item })));
  }
}

function shownInReview(way: number): boolean {
  const system = GameModules.Config.ItemWayConfig?.[way]?.systemId;
  return !!system && system !== ACTIVITY && system !== RECHARGE;
}

export interface ItemWayItem extends ItemWayItemSkin {}

/** A source: a button that leads there, or the reason why it is locked. */
export class ItemWayItem extends ItemRenderer<Way> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goBtn.addClickEvent(this.go, this);
  }

  protected override dataChanged(): void {
    const row = GameModules.Config.ItemWayConfig?.[this.data.way];
    this.titleLabel.text = row ? text(row.name) : '';
    const lock = row && this.lockOf(row);
    this.goBtn.visible = !!row?.systemId && !lock;
    this.lockLabel.visible = !!lock;
    this.lockLabel.text = lock ?? '';
  }

  /** Why the item cannot be obtained there yet; empty if it can. */
  private lockOf({ systemId = 0, sceneId, value = 0 }: Source): string {
    const { ActivityModel: events, UnlockSystem: systems } = GameModules;
    if (systemId === ACTIVITY)
      return events?.getFirstAvailableActivityByType(value)?.checkActivityAvailable() ? '' : text(NOT_RUNNING);
    if (systemId && !systems.isSystemUnlock(systemId)) return systems.getSystemUnlockTip(systemId);
    return sceneId === SHOP_SCENE ? (registry.get('ShopMainWindow')?.lockOf(value, this.data.item) ?? '') : '';
  }

  private go(): void {
    const { Config, ItemModel } = GameModules;
    const { sceneId, value, param } = Config.ItemWayConfig![this.data.way]!;
    const box = (sceneId === BAG_SCENE && value) || 0;
    // Without the item, the bag would be a dead end.
    if (Config.AssetsConfig?.[box]?.itemWay?.length && !ItemModel.GetItemCount(box)) {
      openWindow(ItemWayView, box);
      return;
    }
    const more = param || (sceneId === SHOP_SCENE ? this.data.item : undefined);
    GameModules.JumpSystem.jumpToView(sceneId, value, ...(more === undefined ? [] : [more]));
    GameModules.ViewManager.close(ItemWayView);
  }
}
