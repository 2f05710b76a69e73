/*
 * Builds the festival's window with its three pages and, here as well, the page for packs. The
 * window draws the scene above the pages: on opening the kite is put on the ground, and `draw`
 * then lets it rise to the height that matches the points of the round. Meanwhile three kites sway
 * in an endless loop. The pack page lists the event's packs and reports a red point while a free
 * one is available.
 */
import { chain } from '../../core/effects/chain';
import { Item } from '../../core/ids';
import { Ease, Tween } from '../../engine';
import { PackCell } from '../../ui/shop';
import { canBuy, isFreePack, type PackRow } from '../../ui/shop/packs';
import { type SystemPage, TabPopup } from '../../ui/window';
import { eventPage, eventView } from '../base/eventWindow';
import { ActivityKiteGiftData } from './ActivityKiteGiftData';
import { KiteGiftExchange } from './KiteGiftExchange';
import { KiteGiftTask } from './KiteGiftTask';
import { KITES } from './rules';

const SHOP = 30033847; // 礼包
const HELP = 57;
/** The name of a pack: free, for items, for money. */
const [FREE, ITEMS, MONEY] = [4271953, 11550752, 11218733];

export class KiteGiftShopItem extends PackCell {
  protected override readonly shines = true;

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    this.nameLab.textColor = colorOf(data);
    // Can only hide what the base class has just shown, so it has to come after the inherited
    // `dataChanged`.
    this.worthGroup.visible &&= canBuy(data);
  }
}

/**
 * A pack with a `payId` gets the money colour before the check for free packs is even made.
 */
const colorOf = (pack: PackRow): number => {
  if (pack.payId) return MONEY;
  return isFreePack(pack) ? FREE : ITEMS;
};

export interface KiteGiftShop extends KiteGiftShopSkin {}
export class KiteGiftShop extends eventPage<ActivityKiteGiftData>({
  type: KITES,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  static override NAME = SHOP;

  static checkShowRedPoint = (): boolean => !!ActivityKiteGiftData.getRunning()?.hasFree();

  protected draw(data: ActivityKiteGiftData): void {
    this.list.replaceRows(data.packs, ({ shopId }) => shopId);
  }
}

/** Position of the kite at the start and at the end of the track, in percent. */
const [GROUND, SKY] = [86, 6];

export interface KiteGiftMain extends Omit<KiteGiftMainSkin, 'commonWin'> {}
/** The kite festival: wind lifts a kite, and each height has its own offers. */
export class KiteGiftMain extends eventView<ActivityKiteGiftData>()(TabPopup, { type: KITES }) {
  protected override initUI(): void {
    super.initUI();
    this.mWindowHelpId = HELP;
  }

  protected pages(): SystemPage[] {
    // The currencies are the same for all pages: the items that the exchanges cost, in ascending
    // order of id, then jade.
    const items = [...(this.activity?.costIds ?? []), Item.Jade];
    // The order is the page index by which callers open the window: 0 tasks, 1 exchange, 2 packs.
    return [
      { page: KiteGiftTask, red: 'KiteGiftTask', items },
      { page: KiteGiftExchange, items },
      { page: KiteGiftShop, red: 'KiteGiftShop', items },
    ];
  }

  protected override OnOpen(...args: unknown[]): void {
    // Before the inherited opening, so that the first `draw` animates the rise from the ground
    // instead of from the last position.
    this.kiteGr.y = GROUND;
    super.OnOpen(...args);
    // Each kite swings up, down and back to the `y` it had on opening, so the loop doesn't drift.
    // The steps last 40, 70 and 36 for the first kite but 58, 96 and 50 for the third, which keeps
    // them out of step.
    for (const [i, kite] of [this.kiteImg, this.farImg1, this.farImg2].entries())
      chain(
        kite,
        [
          [40 + 9 * i, { rotation: 7, y: kite.y - 7 }, Ease.sineInOut],
          [70 + 13 * i, { rotation: -8, y: kite.y + 5 }, Ease.sineInOut],
          [36 + 7 * i, { rotation: 0, y: kite.y }, Ease.sineInOut],
        ],
        true,
      );
  }

  /** More points raise the kite. */
  protected draw(data: ActivityKiteGiftData): void {
    this.bannerImg.source = data.getConfig()?.banner ?? '';
    const { points, length } = data.track;
    // `SKY` is the smaller number, so points reduce `y`: 50 of 100 give 86 - 80 × 0.5 = 46. In the
    // last round points can exceed the length; the minimum then holds the kite at 6. A length of 0
    // is replaced by 1 to avoid dividing by zero.
    const y = GROUND + (SKY - GROUND) * Math.min(1, points / (length || 1));
    // Replaces a rise that is still running, so that two updates in quick succession don't pull
    // the kite to different heights.
    Tween.get(this.kiteGr, { override: true }).to({ y }, 900, Ease.cubicOut);
  }
}
