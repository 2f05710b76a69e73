import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { AppInfo } from '../../launcher/app/AppInfo';

interface Way {
  way: number;
  item: number;
}

/** Type of a source that belongs to an activity. */
const ACTIVITY = -100;
const NOT_RUNNING = 30033713; // 活动未开启
/** Jump id of the payment window, hidden during an app store review. */
const RECHARGE = 108;
const SHOP_SCENE = 13;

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
    const system = row?.systemId;
    const isEvent = system === ACTIVITY;
    const isOpen = isEvent
      ? !!GameModules.ActivityModel?.getFirstAvailableActivityByType(row?.value ?? 0)?.checkActivityAvailable()
      : !!system && GameModules.UnlockSystem.isSystemUnlock(system);
    this.goBtn.visible = isOpen;
    this.lockLabel.visible = !!system && !isOpen;
    if (!system || isOpen) return;
    this.lockLabel.text = isEvent ? text(NOT_RUNNING) : GameModules.UnlockSystem.getSystemUnlockTip(system);
  }

  private go(): void {
    const { sceneId, value, param } = GameModules.Config.ItemWayConfig![this.data.way]!;
    const more = param || (sceneId === SHOP_SCENE ? this.data.item : undefined);
    GameModules.JumpSystem.jumpToView(sceneId, value, ...(more === undefined ? [] : [more]));
    GameModules.ViewManager.close(ItemWayView);
  }
}
