/*
 * Shows the great prizes of the drum: as a list, as an animation after a win, and with their
 * probabilities. `prizesOf` joins the configured prizes with the number of limited wins, and one
 * cell class draws them in both the list and the animation. The animation runs on timers, one
 * round per reward, with `throwUp` calling itself for the next index until the rewards run out.
 * Each round starts by putting the cells back, and closing the window calls the callback given to
 * `OnOpen`.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Tween } from '../../engine';
import type { Stack } from '../../ui/rows';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { classOf } from '../../ui/windows';
import { type PoolRow, PoolsView } from '../base/PoolsView';
import { ranksOf } from '../suitDraw/rules';
import { ActivityNewYearData } from './ActivityNewYearData';
import type { Prize } from './rows';

const LEFT = 30034060; // 还有{0}/{1}
const SURE = 30034052; // 最多{0}次必得
const [NONE_LEFT, SOME_LEFT, DARK, LIT] = [0xffa08f, 0xffffff, 0x888888, 0xffffff];
/** Background and picture size of normal and of limited prizes. */
const [PLAIN, RARE] = [
  { side: 132, size: 1 },
  { side: 158, size: 1.3 },
];
const COLUMNS = 3;
/** Layout of the prizes in the drum window, and position of the drum. */
const [X, Y, STEP_X, STEP_Y] = [194, 304, 166, 176];
const DRUM = { x: 360, y: 920 };
/** The middle of a prize. */
const MIDDLE = { anchorOffsetX: 84, anchorOffsetY: 68 };
/** Durations in ms. */
const [ENTRANCE, BEFORE_BEAT, BEFORE_THROW, SHOWN, LEAVES] = [1500, 600, 1500, 1100, 400];

interface GreatPrize extends Prize {
  /** Number of times the player has won the limited prize. */
  won: number;
}

/**
 * Copies each prize, so the configuration stays unchanged. All get the same count, but it matters
 * only for those with a limit. Without data the list is empty.
 */
const prizesOf = (data: ActivityNewYearData | null, won: number): GreatPrize[] =>
  (data?.getConfig()?.rewardPoolShow1 ?? []).map((prize) => ({ ...prize, won }));

export interface NewYearSpDrawRewardItem extends NewYearSpDrawRewardItemSkin {}
/** A great prize, and how often it is still there. */
export class NewYearSpDrawRewardItem extends ItemRenderer<GreatPrize> {
  protected override dataChanged(): void {
    const { id, count, limit = 0, won } = this.data;
    // A limit of 0 or none means unlimited, so such a prize never counts as gone.
    const isGone = limit > 0 && won >= limit;
    const { side, size } = limit > 0 ? RARE : PLAIN;
    this.itemIcon.data = { id, count };
    this.itemIcon.frame.visible = false;
    this.itemIcon.scaleX = this.itemIcon.scaleY = size;
    this.groundImg.source = `xccj_frame_${QualityUtil.getItemQualityById(id)}`;
    this.groundImg.width = this.groundImg.height = side;
    this.limitImg.visible = this.leftGr.visible = limit > 0;
    // With a limit of 1 and 1 win this reads 0 of 1. The lower bound keeps a count above the limit
    // from giving a negative number.
    this.leftLab.text = text(LEFT, Math.max(0, limit - won), limit);
    this.leftLab.textColor = isGone ? NONE_LEFT : SOME_LEFT;
    this.itemIcon.tint = isGone ? DARK : LIT;
  }

  /** Floating animation. */
  playIdleAni(): void {
    // Starts where the loop ends, at 4, so that it repeats without a jump.
    this.faceGr.y = 4;
    chain(
      this.faceGr,
      [
        [25, { y: -4 }, Ease.sineInOut],
        [25, { y: 4 }, Ease.sineInOut],
      ],
      true,
    );
  }
}

export interface NewYearSpDrawPreviewPanel extends NewYearSpDrawPreviewPanelSkin {}
/** Overview of the grand prizes. */
export class NewYearSpDrawPreviewPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    const data: ActivityNewYearData | null = ActivityNewYearData.getActivityData();
    this.sureLab.text = say('最多擂{0}次，必得其中一份', data?.getConfig()?.triggerTimes ?? 0);
    this.list.updateData(prizesOf(data, data?.getSpRewardCount() ?? 0));
    // Builds the cells right away. Without it the loop below could find no children yet.
    this.list.validateNow();
    // The cells start 100 ms apart, the first after 100 ms, so they float as a wave and not in
    // step.
    for (const [i, cell] of (this.list.children as NewYearSpDrawRewardItem[]).entries())
      this.AddTimer(100 * (i + 1), 1, () => cell.playIdleAni());
  }
}

export interface NewYearSpDrawPanel extends NewYearSpDrawPanelSkin {}
/** Animation: all grand prizes fly into the drum and the won ones come out. A tap skips it. */
export class NewYearSpDrawPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /**
   * Called once when the window closes, whether the animation has ended or was skipped.
   */
  private done: (() => void) | undefined;
  private rewards: readonly Stack[] = [];
  private won = 0;

  /**
   * The cast holds because `OnOpen` empties the group and adds only these cells.
   */
  private get cells(): NewYearSpDrawRewardItem[] {
    return this.cellGr.children as NewYearSpDrawRewardItem[];
  }

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(rewards: readonly Stack[] = [], done?: () => void): void {
    this.rewards = rewards;
    this.done = done;
    const data: ActivityNewYearData | null = ActivityNewYearData.getActivityData();
    // The total including this draw. The cells are filled with the count before it: with a total
    // of 1 and the limited prize just won, they still show 1 of 1 left.
    this.won = data?.getSpRewardCount() ?? 0;
    // Number before this draw.
    const won = this.won - Number(!!data?.isSpReward);
    Object.assign(this.wonItem, MIDDLE).visible = false;
    this.cellGr.removeChildren();
    for (const [i, prize] of prizesOf(data, won).entries()) {
      const cell = this.cellGr.addChild(Object.assign(new NewYearSpDrawRewardItem(), MIDDLE));
      cell.data = prize;
      // Must come before the chain, since it removes tweens and sets the scale to 1.
      this.putBack(cell, i);
      // The cells pop up in pairs after the first: cell 0 at once, 1 and 2 after 3 frames, 3 and 4
      // after 6. The step of length 0 hides a cell while it waits.
      chain(cell, [
        [0, scale(0)],
        [3 * Math.ceil(i / 2)],
        [3, scale(1)],
        [2, scale(1.15)],
        [2, scale(0.9)],
        [3, scale(1)],
      ]);
    }
    this.drumSp.play('a_1', 1).add('a_2', 0);
    // The first round waits for the entrance. With no rewards `throwUp(0)` goes straight to the
    // ending.
    this.AddTimer(ENTRANCE, 1, () => this.throwUp(0));
  }

  protected override OnClose(): void {
    // Cleared before the call, so that a second close, even from inside the callback, does not run
    // it again.
    const { done } = this;
    this.done = undefined;
    done?.();
  }

  private putBack(cell: NewYearSpDrawRewardItem, i: number): void {
    // A flight still running would go on pulling the cell towards the drum.
    Tween.removeTweens(cell);
    cell.visible = true;
    // Cell 4 is in column 1 of row 1: x = 194 + 166 = 360 and y = 304 + 176 = 480.
    cell.x = X + STEP_X * (i % COLUMNS);
    cell.y = Y + STEP_Y * Math.floor(i / COLUMNS);
    cell.scaleX = cell.scaleY = 1;
  }

  /** The rewards fly into the drum, it is beaten, and the won one comes out. */
  private throwUp(index: number): void {
    // Past the last reward this is undefined, which ends the series. A round takes 600 + 1500 +
    // 1100 = 3200 ms, so one reward with entrance and ending takes 5100 ms.
    const reward = this.rewards[index];
    if (!reward) {
      this.drumSp.play('a_4', 1);
      this.AddTimer(LEAVES, 1, this.CloseSelf);
      return;
    }
    const { wonItem } = this;
    wonItem.visible = false;
    // Limit 0 keeps the won item bright and without a counter, even if it was the last one.
    wonItem.data = { ...reward, limit: 0, won: 0 };
    this.AddTimer(BEFORE_BEAT, 1, () => {
      GameModules.SoundManager?.PlayEffect('activity43_shake_mp3');
      this.drumSp.play('a_3', 1).add('a_2', 0);
      for (const [i, cell] of this.cells.entries()) {
        // The round before left the cells small, hidden and at the drum.
        this.putBack(cell, i);
        // Sold-out prizes are not shown.
        const { limit = 0 } = cell.data;
        cell.visible = !(limit > 0 && this.won >= limit);
        // Later cells leave first: cells 7 and 8 at once, 5 and 6 after 1 frame, cell 0 after 4.
        // The bound keeps the wait at 0 from cell 9 on. The slowest cell arrives after 4 + 8 = 12
        // frames, well before the prize comes out.
        const wait = Math.max(0, 4 - Math.ceil(i / 2));
        chain(cell, [[wait], [8, { ...DRUM, ...scale(0.1) }, Ease.cubicIn]]).call(() => {
          cell.visible = false;
        });
      }
      this.AddTimer(BEFORE_THROW, 1, () => {
        GameModules.SoundManager?.PlayEffect('activity43_shakeOpen_mp3');
        wonItem.visible = true;
        // The first step has no duration and places the item small at the height of the drum. The
        // rest takes 18 frames, or 600 ms, which fits into the 1100 ms before the next round hides
        // it.
        chain(wonItem, [
          [0, { y: DRUM.y, ...scale(0.2) }],
          [5, { y: DRUM.y - 330, ...scale(1.1) }, Ease.cubicOut],
          [5, scale(1.7), Ease.sineOut],
          [3, scale(1.3), Ease.sineIn],
          [5, scale(1.45)],
        ]);
        this.AddTimer(SHOWN, 1, () => this.throwUp(index + 1));
      });
    });
  }
}

/** Possible prizes of the drum with the probabilities. */
export class NewYearDrawRewardShowPanel extends PoolsView {
  protected override OnOpen(): void {
    // Use this cell, since it marks owned prizes.
    const cell = classOf<PoolRow>('FashionDrawRewardShowItem');
    // Set before the base class opens the window, so that the list is filled with this cell. If
    // the class is not found, the list keeps its own renderer.
    if (cell) this.list.itemRenderer = cell as never;
    super.OnOpen();
  }

  protected override pools() {
    const row = (ActivityNewYearData.getActivityData() as ActivityNewYearData | null)?.getConfig();
    if (!row) return [];
    // The note with the guaranteed number of draws belongs to rank 1, the grand prizes. Other
    // ranks have none.
    return ranksOf(row).map(({ rank, weight, rewards }) => ({
      name: row.name[rank],
      weight,
      rewards,
      note: rank === 1 ? text(SURE, row.triggerTimes) : undefined,
    }));
  }
}
