/*
 * Shows the rewards for wind in the current round and claims them. `draw` turns each step of the
 * event's `track` into a row with its state, and all rows share one claim request without a score,
 * so a tap on one row claims whatever is due. The page then scrolls to the first row not yet taken
 * and shows the round and today's wind. Its button opens the window with the daily tasks.
 */
import { RedTrees } from '../../core/red/trees';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { RewardState, rewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { eventPage } from '../base/eventWindow';
import { ActivityKiteGiftData } from './ActivityKiteGiftData';
import { KITES, Step } from './rules';

const TAB = 30033845; // 乘风
const TURN = 30033849; // 第{0}/{1}轮
const TODAY = 30033856; // 今日风力 {1}/{2}
/** Text colours for a daily amount below its maximum and at it. */
const [OPEN, FULL] = ['#c5523f', '#286257'];

interface Reach {
  score: number;
  /**
   * Points of the whole round, the same in each row and not reduced by the rows before.
   */
  points: number;
  rewards: readonly Stack[];
  state: RewardState;
  claim(): void;
}

export interface KiteGiftTaskItem extends KiteGiftTaskItemSkin {}
/** Row of a reward for wind points. */
export class KiteGiftTaskItem extends ItemRenderer<Reach> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Both handlers read `this.data` when tapped, so they stay right if the row later gets other
    // data. The button passes on each tap, the rewards just while they wait to be claimed.
    this.claimBtn.addClickEvent(() => this.data.claim());
    this.rewardList.addClickEvent(() => this.isWaiting && this.data.claim());
  }

  private get isWaiting(): boolean {
    return this.data.state === RewardState.Waiting;
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { score, points, rewards, state } = this.data;
    const { isWaiting } = this;
    // The state is used directly as the name of the skin's state, so the values of `RewardState`
    // and the skin have to agree.
    this.currentState = state;
    this.bar.maximum = score;
    // Capped, because later rows and the last round let points grow past this row: 130 points show
    // as 100/100 in the row for 100.
    this.bar.value = Math.min(points, score);
    this.barLab.text = `${Math.min(points, score)}/${score}`;
    // `blockClick` is set exactly while a tap on the rewards means claiming.
    this.rewardList.updateData(rewards.map((reward) => ({ ...reward, state, blockClick: isWaiting })));
    UIUtils.ShowRedPoint(this.claimBtn, isWaiting);
  }
}

export interface KiteGiftTask extends KiteGiftTaskSkin {}
/** The progress bar for wind from tasks, which can be filled several times. */
export class KiteGiftTask extends eventPage<ActivityKiteGiftData>({ type: KITES }) {
  static override NAME = TAB;

  /**
   * `due` holds the reached but unclaimed rewards. Without a running event the result is false.
   */
  static checkShowRedPoint = (): boolean => !!ActivityKiteGiftData.getRunning()?.track.due.length;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.taskBtn.addClickEvent(() => openWindow('KiteGiftDailyTask'));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'KiteGiftDailyTask', this.taskBtn);
  }

  protected draw(data: ActivityKiteGiftData): void {
    const { steps, points, turn, turns } = data.track;
    const claim = (): void => void this.operate(Step.Claim);
    const rows = steps.map(({ score, rewards, isReceive }): Reach => {
      // The state comes from two facts: whether the points of this round reach the score, and
      // whether the reward was already taken in this round.
      const state = rewardState(points >= score, isReceive);
      return { score, points, rewards, state, claim };
    });
    this.list.updateData(rows);
    // Is -1 once all rewards are taken, in which case the list stays where it is.
    const next = rows.findIndex(({ state }) => state !== RewardState.Taken);
    const toNext = (): void => UIUtils.ScrollToIndex(this.list, next, this.scroller.height);
    // The key changes with the round or the first untaken row, for instance from `1 2` to `1 3`,
    // but not when points merely grow.
    if (next >= 0) this.scrollOnce(this.list, `${turn} ${next}`, toNext);
    this.turnLab.text = text(TURN, turn, turns);
    const today = data.getCurDailyScore();
    // As in the task window, the colour takes position 0 of the text. It changes as soon as the
    // amount equals the maximum.
    this.todayLab.textFlow = parseMarkup(text(TODAY, today < data.dailyMost ? OPEN : FULL, today, data.dailyMost));
  }
}
