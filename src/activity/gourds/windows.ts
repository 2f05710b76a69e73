/*
 * Holds the event's side windows: packs, probabilities, tasks, coin shop and illustrated help.
 * Most of them get the event's data through draw and only fill their lists from it. The shop works
 * differently: it builds on the common exchange shop and looks up the data itself, because it must
 * still open on the day after the end. Packs and coin goods come from the same shop table and are
 * told apart by whether an entry has a name.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import type { HelpRow } from '../../ui/popups/help/SysHelpContent';
import { CommonActivityExchangeShopPanel } from '../../ui/shop';
import type { ShopEntry } from '../../ui/shop/CommonExchangeShopPanel';
import { percent } from '../../ui/values/percent';
import { eventWindow, Guard } from '../base/eventWindow';
import { taskListOf } from '../base/tables';
import { ActivityFuluData } from './ActivityFuluData';
import { LOOKED, packsOf } from './dots';
import { type Arrangement, BEST, COIN, GOURDS } from './rows';
import { EXAMPLES } from './rules';

const GIFTS = 20074011; // 福禄礼包
const IS_OVER = 30033519; // 活动已结束
const DAY = 86_400_000;
/** By prize class, best first: the outline of the probability and the scale of the name. */
const INKS = [0x000000, 0x901813, 0x9b4601, 0x6d3272, 0x325b73, 0x3f6017];
/**
 * Index 0 is the fallback for an unknown class. Class 1 gives 0.35 and class 5 gives 0.55, while a
 * class 6 would get scale 1 and a black outline.
 */
const SCALES = [1, 0.35, 0.4, 0.48, 0.5, 0.55];

export interface FuluGiftPanel extends FuluGiftPanelSkin {}
/** Packs with bells, some of them free. */
export class FuluGiftPanel extends eventWindow<ActivityFuluData>({
  type: GOURDS,
  guard: Guard.SellingNow,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(GIFTS);
  }

  protected draw(data: ActivityFuluData): void {
    // The list is keyed by shopId, which identifies a pack across redraws while its buy count
    // changes.
    this.list.replaceRows(packsOf(data), ({ shopId }) => shopId);
  }
}

export interface FuluPropItem extends FuluPropItemSkin {}
/** Row of a combination with its probability and rewards. */
export class FuluPropItem extends ItemRenderer<Arrangement> {
  protected override dataChanged(): void {
    const { type, image, bottomImage, showRate, rewards, prize } = this.data;
    this.bottomImg.source = bottomImage;
    this.wordImg.source = image;
    this.wordImg.scaleX = this.wordImg.scaleY = SCALES[prize] ?? SCALES[0];
    // Shows a fixed example instead of drawn gourds: type 4 gives 5, 5, 5, 4, 4, three of one
    // colour and two of another.
    this.gourdList.updateData(EXAMPLES[type]);
    this.rateLab.text = percent(showRate, 2);
    this.rateLab.strokeColor = INKS[prize] ?? INKS[0];
    this.rewardList.updateData(rewards);
  }
}

export interface FuluPropPanel extends FuluPropPanelSkin {}
/** All combinations with their probabilities. */
export class FuluPropPanel extends eventWindow<ActivityFuluData>({ type: GOURDS }) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw(data: ActivityFuluData): void {
    this.list.updateData(data.arrangements);
    const times = data.getPanelConfig()?.guaranteedTimes ?? 0;
    this.tipLab.text = say('连续{0}次没有凑成“{1}”，下一次必定凑成', times, text(BEST));
  }
}

export interface FuluTaskPanel extends FuluTaskPanelSkin {}
export class FuluTaskPanel extends eventWindow<ActivityFuluData>({ type: GOURDS }) {
  /**
   * Id of the event whose tasks are on display. 0 means none yet, so the first draw fills the
   * list.
   */
  private shownId = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw({ id }: ActivityFuluData): void {
    // Later draws for the same event leave the task list alone; only another id passes in a new
    // one.
    if (id !== this.shownId) this.tasks.show(taskListOf(id));
    this.shownId = id;
  }
}

/** Shop for coins. Stays open one day after the end. */
export class FuluShopPanel extends CommonActivityExchangeShopPanel {
  /**
   * Checks that data exists, not that time is left, so the shop can open after the draws have
   * ended. Only an explicit false suppresses the tip; any other argument, also undefined, shows
   * it.
   */
  static override openCheck(showTip: unknown = true): boolean {
    const isOpen = !!ActivityFuluData.getActivityData();
    if (!isOpen && showTip !== false) tip(IS_OVER);
    return isOpen;
  }

  override getActivityData = (): ActivityFuluData | null => ActivityFuluData.getActivityData();

  protected override OnOpen(): void {
    super.OnOpen();
    this.commonWin.Title = say('福禄铺');
    // Counts down to the closing of the shop, one day after the event's own end.
    this.initCountDown((this.getActivityData()?.endTime ?? 0) + DAY);
    // Hides the red dot until the next login.
    GameModules.TemporaryRecordsModel.setLoginRecord(LOOKED, true);
  }

  /** Entries with a name are packs, sold in another window. */
  override getShopCfgList(): ShopEntry[] {
    // The exact opposite of the filter in packsOf, so an entry appears in one of the two windows
    // and never in both.
    return super.getShopCfgList().filter(({ name }) => !name);
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: COIN }]);
  }
}

export interface SysHelpFuluItem extends SysHelpFuluItemSkin {}
export class SysHelpFuluItem extends ItemRenderer<{ icon: string; desc: number }> {
  protected override dataChanged(): void {
    const { icon, desc } = this.data;
    this.picture.source = icon;
    this.contentLabel.textFlow = parseMarkup(text(desc));
    // The index counts from 0, so the first picture is labelled 1.
    this.stepLab.text = String(this.itemIndex + 1);
  }
}

export interface SysHelpContentFulu extends SysHelpContentFuluSkin {}
/** Illustrated instructions. */
export class SysHelpContentFulu extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(help?: HelpRow): void {
    this.commonWin.Title = text(help?.name ?? 0);
    // Passes a copy, so the list does not share its array with the config row. Without a row the
    // list is empty.
    this.list.updateData([...(help?.pictureShow ?? [])]);
  }
}
