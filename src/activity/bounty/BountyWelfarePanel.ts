/*
 * Lets the player exchange points, earned by spending jade, for goods. The panel joins each
 * configured row with its use count, the current points and a callback, and hands the result to a
 * cell. The cell shows whether the row is still open and, when tapped, works out the largest
 * possible amount and opens the purchase window. The chosen amount returns through the callback to
 * the panel, which sends the claim. The red dot relies on the same calculation of the largest
 * amount.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { CostType } from '../../ui/currency';
import { openWindow } from '../../ui/windows';
import { BaseActivityData } from '../base';
import { eventWindow, Guard } from '../base/eventWindow';
import { BOUNTY, type BountyRow, mostExchanges, POINTS } from './rules';

const MISSING = 30033565; // 再消费{0}
const POINT = 30033566; // 得1积分
const OVER = 30033967; // 活动已结束，积分今日仍可兑换
const TIMES = 30033568; // 已换{0}/{1}
const EXCHANGE = 30020040; // 兑换
const DONE = 30020187; // 已售罄
const NO_POINTS = 30033569; // 积分不足
const NO_MORE = 30033570; // 兑换次数已用完
const [HELP, READ] = [52, 'BountyWelfareRead'];
const [RED, GREEN] = ['C73C38', '3a902d'];

/** Points for spent jade, which give rewards. `score` holds the points, `record` the jade counted towards the next one. */
export class ActivityBountyWelfarData extends BaseActivityData {
  override activityType = BOUNTY;

  get rows(): BountyRow[] {
    return records(GameModules.Config.Activity12Config?.[this.id]);
  }

  get price(): number {
    return GameModules.Config.Activity12TypeConfig?.[this.id]?.scorePrice ?? 0;
  }
}
BaseActivityData.Type(BOUNTY)(ActivityBountyWelfarData);

/**
 * A configured row joined with the player's own state: `records` is how often the row was used,
 * `dataScore` how many points he holds.
 */
interface Exchange extends BountyRow {
  records: number;
  dataScore: number;
  exchange(count: number): void;
}

export interface BountyWelfareCell extends BountyWelfareCellSkin {}
export class BountyWelfareCell extends ItemRenderer<Exchange> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.exchangeBtn.addClickEvent(() => this.ask());
  }

  protected override dataChanged(): void {
    const { count, score, rewards, records, dataScore } = this.data;
    // A negative count never closes the row. With a limit of 3, two uses leave it open and the
    // third greys the button. Missing points do not close it; `ask` reports them instead.
    const isOpen = count < 0 || records < count;
    this.rewardItem.data = rewards[0];
    this.costItem.data = { costType: CostType.Prop, costId: POINTS, costCount: score, notChangeColor: true };
    Util.setGaryEnabled(this.exchangeBtn, !isOpen);
    this.exchangeBtn.label = text(isOpen ? EXCHANGE : DONE);
    const color = dataScore < score ? RED : GREEN;
    // Rows without a limit and used-up rows show no counter. Its colour depends on whether the
    // points cover the price, not on the uses left.
    this.timesLab.textFlow = parseMarkup(count < 0 || !isOpen ? '' : text(TIMES, records, count, color));
  }

  private ask(): void {
    const { score, rewards, records, dataScore, exchange } = this.data;
    const most = mostExchanges(this.data, records, dataScore);
    // Points are tested before the limit, so a player who lacks both is told about the points.
    // With 250 points, a price of 100 and 4 of 5 uses spent, `most` is min(2, 1) = 1.
    if (dataScore < score) tip(NO_POINTS);
    else if (!most) tip(NO_MORE);
    else {
      const title = text(EXCHANGE);
      const oneCost = { id: POINTS, count: score };
      const options = { itemList: [rewards[0]], maxCount: most, title, btnLab: title, oneCost, callback: exchange };
      openWindow('CommonMultipleBuyItemPanel', options);
    }
  }
}

export interface BountyWelfarePanel extends BountyWelfarePanelSkin {}
/** Rewards for spent jade. Points can still be exchanged after the end. */
export class BountyWelfarePanel extends eventWindow<ActivityBountyWelfarData>({
  type: BOUNTY,
  guard: Guard.Quiet,
  end: 'stay',
}) {
  static checkShowRedPoint(): boolean {
    const data = ActivityBountyWelfarData.getActivityData();
    // `OnOpen` sets this mark, so once the panel has been seen the dot stays off while the mark
    // lasts, even if goods are still affordable.
    if (!data || GameModules.TemporaryRecordsModel.checkLoginRecord(READ)) return false;
    return data.rows.some((row) => mostExchanges(row, data.getRecordsCount(row.index), data.score) > 0);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.mWindowHelpId = HELP;
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    GameModules.TemporaryRecordsModel.setLoginRecord(READ, true);
    // Sent after the mark is set, because `checkShowRedPoint` reads the mark when the dot is
    // worked out again.
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  protected draw(data: ActivityBountyWelfarData): void {
    const isRunning = !data.hasEnded();
    this.countDown.visible = isRunning;
    // At a price of 20 with 7 jade already counted, the label asks for 13 more.
    this.tipLab.text = isRunning ? text(MISSING, data.price - data.record) : text(OVER);
    this.pointLab.text = text(POINT);
    for (const part of [this.jadeImg, this.pointImg, this.pointLab]) Util.setIncludeInLayoutVisible(part, isRunning);
    const score = data.getActivityScore();
    this.scoreItem.data = { itemId: POINTS, fixCount: score, isNotAutoRefresh: true, isHideAddBtn: true };
    this.list.updateData(
      data.rows.map((row) => ({
        ...row,
        records: data.getRecordsCount(row.index),
        dataScore: score,
        // Binds the row's index, so that the cell only has to supply the amount.
        exchange: (count: number) => this.claimOne(0, row.index, count),
      })),
    );
  }
}
