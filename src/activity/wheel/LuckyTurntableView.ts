/*
 * Draws the wheel window and turns the wheel to the field that a spin has won. A tap runs the
 * checks in `spin` and sends the request; the answer returns through ActivityLuckytableData, which
 * finds the field and dispatches ACTIVITY_LUCKY_TURNTABLE_UPDATE. `show` then stores the opening
 * of the reward in `atEnd` and starts `Play`, and `end` redraws and runs it. While `isRolling` is
 * set, neither a redraw nor another spin gets through.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Tween } from '../../engine';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityLuckytableData } from './ActivityLuckytableData';
import { money } from './money';
import { CELLS, SPIN, WHEEL } from './rows';

const SPINS = 30033869; // 还能转动 {0} 次
const PAID = 30033871; // 活动期间已充值 {0} 再充值 {1} 可多转一次
const ALL_PAID = 30033908; // 所有转动次数都已得到
const NONE_LEFT = 30033877; // 没有转动次数了，充值可以得到更多次数
const BUSY = 30020146; // 正在进行中，请稍候
const [LIT, PLAIN] = [0x256e42, 0xfddd4c];
const PICTURES: Record<number, string> = {
  1: 'ui_qlnf_bm_yuanbao1',
  2: 'ui_qlnf_bm_yuanbao2',
  3: 'ui_qlnf_bm_yuanbao3',
};
/** Durations in ms of the rotation and of the pause before the reward. */
const [TURNS, RESTS] = [8000, 500];
const ROUNDS = 4;

export interface LuckyTurntableCell extends LuckyTurntableCellSkin {}
export class LuckyTurntableCell extends ItemRenderer<{ count: number; show: number }> {
  protected override dataChanged(): void {
    this.countLab.text = String(this.data.count);
    this.iconImg.source = PICTURES[this.data.show] ?? '';
    this.select(false);
  }

  select(isLit: boolean): void {
    this.litImg.visible = isLit;
    this.countLab.textColor = isLit ? LIT : PLAIN;
  }
}

export interface LuckyTurntableView extends LuckyTurntableViewSkin {}
/** Wheel that always returns more than it costs. */
export class LuckyTurntableView extends eventWindow<ActivityLuckytableData>({
  type: WHEEL,
  guard: Guard.SellingNow,
  events: ['Recharge_Info_Update'],
}) {
  /**
   * True from the arrival of a result until `end`. It is still false while the answer is awaited;
   * in that time a failing `operate` leads to the BUSY tip.
   */
  private isRolling = false;
  /** The player's currency after paying, shown while the wheel turns. */
  private unspent = 0;
  /** Continuation when the wheel stops or the player skips the animation. */
  private atEnd: (() => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.spinGroup, this.spin);
    this._AddClick(this.helpBtn, () => openWindow('LuckyTurntableTipsView'));
  }

  protected override OnOpen(): void {
    this.isRolling = false;
    this.observe('ACTIVITY_LUCKY_TURNTABLE_UPDATE', (place: number, rewards: RewardInfo) => this.show(place, rewards));
    super.OnOpen();
  }

  /**
   * Stops the tween so that its callbacks cannot run on a closed window, then hands out a pending
   * reward at once.
   */
  protected override OnClose(): void {
    Tween.removeTweens(this.wheelGroup);
    this.end();
  }

  private get cells(): LuckyTurntableCell[] {
    return this.cellGroup.children as LuckyTurntableCell[];
  }

  /** Do not reveal the result while the wheel turns. */
  protected draw(data: ActivityLuckytableData): void {
    if (this.isRolling) return;
    const { wheel } = data;
    const next = data.getNextRecharge();
    this.timesLab.textFlow = TextFlowUtils.generateTextFlow(text(SPINS, Math.max(0, data.getLastTimes())));
    UIUtils.ShowRedPoint(this.spinGroup, data.getLastTimes() > 0);
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(
      next < 0 ? text(ALL_PAID) : text(PAID, money(data.score), money(next)),
    );
    if (!wheel) return;
    // `show` writes `unspent` into this label, so the item must not refresh itself and reveal the
    // prize during the turn.
    this.currencyItem.data = { itemId: wheel.cost.id, isNotAutoRefresh: true };
    // Sorts a copy. The index in `wheel.rewards` is the field on the wheel, used for the cells
    // below and for the winning place, so the original order must stay.
    this.rewardList.updateData(
      [...wheel.rewards].sort((a, b) => b.count - a.count).map(({ id, count }) => ({ id, count })),
    );
    this.costImg.source = ResDataPath.GetImgByID(wheel.cost.id);
    this.costLab.text = String(wheel.cost.count);
    for (const [i, cell] of this.cells.entries()) if (wheel.rewards[i]) cell.data = wheel.rewards[i];
  }

  private spin(): void {
    const { activity } = this;
    if (!activity || this.isRolling) return;
    UIUtils.commonButtonClickTween(this.spinGroup, 1);
    if (activity.getLastTimes() <= 0) {
      // After the last level, payments give no more spins.
      tip(activity.getNextRecharge() < 0 ? ALL_PAID : NONE_LEFT);
      return;
    }
    const cost = activity.wheel?.cost;
    if (!cost || !GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) return;
    // Computed before the request, because the prize may already be in the stock when the wheel
    // starts: 500 held at a cost of 100 shows 400.
    const left = GameModules.ItemModel.GetItemCount(cost.id) - cost.count;
    if (this.operate(SPIN, 1)) this.unspent = left;
    else if (activity.checkActivityAvailable()) tip(BUSY);
  }

  private show(place: number, rewards: RewardInfo): void {
    this.isRolling = true;
    this.currencyItem.countLabel.text = CommonUtils.overLength(this.unspent);
    this.atEnd = () => GetRewardView.Open(rewards);
    this.Play(place);
  }

  /** Rotates the wheel until a field is below the pointer. */
  Play(place: number, start = -1, rounds = ROUNDS, duration = TURNS): void {
    const { wheelGroup } = this;
    if (start >= 0) wheelGroup.rotation = start;
    // Drops the full turns of the last spin. Otherwise a wheel resting at 1935 would turn
    // backwards to reach place 0 at 1800.
    wheelGroup.rotation %= 360;
    for (const cell of this.cells) cell.select(false);
    // With 8 cells, place 3 and 4 rounds, the target is 45 * 3 + 360 * 5 = 1935. The extra round
    // makes up for a start just below 360, so the wheel makes at least 4 full turns.
    const rotation = (360 / CELLS) * place + 360 * (rounds + 1);
    Tween.get(wheelGroup, { override: true })
      .to({ rotation }, duration, Ease.cubicOut)
      .call(() => this.cells[place]?.select(true))
      .wait(RESTS)
      .call(() => this.end());
  }

  /**
   * Reached from the tween and from OnClose. `atEnd` is cleared before it runs, so a reward opens
   * once, and `isRolling` is reset before the refresh, because `draw` would otherwise return at
   * once.
   */
  private end(): void {
    const { atEnd } = this;
    this.isRolling = false;
    this.atEnd = undefined;
    if (this.m_IsOpen) this.refresh();
    atEnd?.();
  }
}
