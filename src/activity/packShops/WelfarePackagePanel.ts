/*
 * Shows packs that turn free once enough boxes have been opened, with a bar for the progress.
 * `draw` adds a `claim` callback to each row, which lets a cell reach the window's `operate`
 * without knowing the window. A tap then claims or buys, depending on `isfree`.
 */
import { chain } from '../../core/effects/chain';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { parseMarkup, Tween } from '../../engine';
import { PackCell } from '../../ui/shop/PackCell';
import { canBuy, leftOf } from '../../ui/shop/packs';
import { eventWindow } from '../base/eventWindow';
import { ActivityWelfarePackageData, type WelfarePack } from './data';
import { WELFARE } from './rules';

const BOXES_FIRST = 30033720; // 再开{0}个宝箱，福袋免费
/** Request codes: claim all packs that are free now. */
const [FREE, ALL] = [0, -1];

type Pack = WelfarePack & { claim(): void };

export interface WelfarePackageCell extends WelfarePackageCellSkin {}
/** Pack that becomes free after a number of opened boxes, and then hops until it is claimed. */
export class WelfarePackageCell extends PackCell<Pack> {
  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { isfree, needs, remainingTimes } = data;
    // A free pack may have used up its limit. It then keeps the free button but gets neither dot
    // nor hop.
    const isDue = isfree && leftOf(data) > 0;
    if (isfree) this.buyBtn.setFree();
    if (isfree) UIUtils.ShowRedPoint(this.buyBtn, isDue);
    // `remainingTimes` is 0 for a free pack and −1 for one that boxes never make free, so both
    // hide the progress.
    Util.setIncludeInLayoutVisible(this.freeGroup, canBuy(data) && remainingTimes > 0);
    // The colours of the text are too dark for the bar.
    const words = parseMarkup(text(BOXES_FIRST, remainingTimes));
    this.freeLab.text = words.map((run) => run.text).join('');
    this.freeBar.maximum = Math.max(1, needs);
    // With 60 needed and 45 remaining the bar stands at 15 of 60.
    this.freeBar.value = needs - remainingTimes;
    this.bagImg.source = isDue ? 'welfare_bag_free' : 'welfare_bag';
    // A cell can receive data again while its bag is hopping. The old animation has to end and the
    // bag return to 0, or a claimed one could keep moving or stay raised.
    Tween.removeTweens(this.bagImg);
    this.bagImg.y = 0;
    if (isDue) chain(this.bagImg, [[5, { y: -14 }], [5, { y: 0 }], [3, { y: -5 }], [3, { y: 0 }], [40]], true);
  }

  protected override buy(): void {
    if (this.data.isfree) this.data.claim();
    else super.buy();
  }
}

export interface WelfarePackagePanel extends WelfarePackagePanelSkin {}
/** Packs, some of which become free by opening boxes. */
export class WelfarePackagePanel extends eventWindow<ActivityWelfarePackageData>({
  type: WELFARE,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  static checkShowRedPoint = (): boolean => !!ActivityWelfarePackageData.getActivityData()?.hasFree();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw(data: ActivityWelfarePackageData): void {
    const claim = (): void => void this.operate(FREE, ALL);
    const packs = data.packs.map((pack): Pack => ({ ...pack, claim }));
    // The key includes `isfree`, so it changes when a pack turns free or stops being free.
    this.list.replaceRows(packs, ({ shopId, isfree }) => `${shopId} ${isfree}`);
  }
}
