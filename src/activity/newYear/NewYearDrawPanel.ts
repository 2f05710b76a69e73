/*
 * Sends draws at the drum, animates the result on a ring of cells, and releases the rewards once
 * the light has stopped. `beat` makes the request, and the draw event brings the reply to `show`,
 * which finds the target cells and runs the light. `land` then flashes them, and `tell` has the
 * activity data show the rewards it kept back. `drumming` is set from `show` to `tell`: it blocks
 * further draws and remembers whose rewards are due if the window closes early. With the skip
 * option, `show` goes straight to `land`.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Tween } from '../../engine';
import { CostType } from '../../ui/currency';
import type { Stack } from '../../ui/rows';
import { playIn, playOnce, playOver } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { onBar } from '../base/milestones';
import { runLight } from '../base/runLight';
import type { ActivityNewYearData } from './ActivityNewYearData';
import type { Drawn } from './messages';
import { DRUMSTICK, FESTIVAL, HELP, NOT_RUNNING, Step, Times } from './rows';
import { CELLS, GREAT_CELLS, type Landing, landingOf } from './rules';

/** Key of the option to skip the animation until the next login. */
const SKIP = 'NewYearDrawSkip';
/**
 * The ring is the border of this grid. 5 by 4 gives 14 border cells, which `CELLS` must match for
 * `placeOf` to work.
 */
const [COLUMNS, ROWS, STEP_X, STEP_Y] = [5, 4, 135, 145];
/** Opacity of cells without light. */
const DIM = 0.4;
/** Time of the light per cell, and for the last cells, in ms. */
const [PAUSE, SLOWER] = [32, [60, 90, 140, 220]];
/** Duration of the flashing, and pause before the rewards are shown, in ms. */
const [SHINE, THEN] = [1000, 500];

export interface NewYearDrawRewardItem extends NewYearDrawRewardItemSkin {}
/** A cell around the drum. Without an item it represents the grand prizes. */
export class NewYearDrawRewardItem extends ItemRenderer<Stack | null> {
  protected override dataChanged(): void {
    this.groundImg.source = this.data ? 'new_year_cell' : 'new_year_great';
    this.itemIcon.visible = !!this.data;
    if (this.data) this.itemIcon.data = this.data;
    this.rest();
  }

  /** Resets the cell. */
  rest(): void {
    // A fade still running would lower the opacity again after the reset.
    Tween.removeTweens(this);
    this.alpha = 1;
    this.selectImg.visible = false;
  }

  /** Turns the light on, or fades it out. */
  setFocusState(isLit: boolean): void {
    // Stops an earlier fade, so that a cell lit again stays bright. Light comes on at once but
    // fades gradually, which leaves a trail behind the moving light.
    Tween.removeTweens(this);
    this.selectImg.visible = isLit;
    if (isLit) this.alpha = 1;
    else chain(this, [[8, { alpha: DIM }]]);
  }

  /**
   * The bounce runs on `faceGr`, not on the cell, so the tweens removed by `setFocusState` and
   * `rest` don't include it. It returns to full size by itself.
   */
  playGetAni(): void {
    this.setFocusState(true);
    chain(this.faceGr, [
      [2, scale(0.8)],
      [3, scale(1.1), Ease.sineInOut],
      [3, scale(1), Ease.sineInOut],
    ]);
    void playOver(this, 'sp_ui_anniu_flash');
  }
}

export interface NewYearDrawPanel extends NewYearDrawPanelSkin {}
/** Drum window. A light runs around the drum and stops at the prize. */
export class NewYearDrawPanel extends eventWindow<ActivityNewYearData>({
  type: FESTIVAL,
  tip: NOT_RUNNING,
  events: [`${MessageDef.ITEM_UPDATE}${DRUMSTICK}`],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  /** The event whose draw is being animated. */
  private drumming: ActivityNewYearData | null = null;

  /**
   * The index of a child is its position around the drum, so the ring may contain nothing but the
   * cells, in the order `initUI` adds them.
   */
  private get cells(): NewYearDrawRewardItem[] {
    return this.ring.children as NewYearDrawRewardItem[];
  }

  protected override initUI(): void {
    for (let i = 0; i < CELLS; i++) {
      const cell = this.ring.addChild(new NewYearDrawRewardItem());
      const [column, row] = placeOf(i);
      cell.x = column * STEP_X;
      cell.y = row * STEP_Y;
      if (GREAT_CELLS.includes(i)) this._AddClick(cell, this.showGreat);
    }
    // The index of the button is passed on as `times`, so the order here must match `Times`.
    for (const [times, button] of [this.drawBtn0, this.drawBtn1].entries())
      this._AddClick(button, () => this.beat(times));
    this._AddClick(this.greatBtn, this.showGreat);
    this._AddClick(this.poolBtn, () => openWindow('NewYearDrawRewardShowPanel'));
    this._AddClick(this.packBtn, () => openWindow('NewYearPackagePanel'));
    this._AddClick(this.skipGr, () => {
      this.skipBox.selected = !this.skipBox.selected;
      GameModules.TemporaryRecordsModel.setLoginRecord(SKIP, this.skipBox.selected);
    });
  }

  protected override OnOpen(): void {
    // A value left over would make `beat` ignore every click.
    this.drumming = null;
    this.skipBox.selected = !!GameModules.TemporaryRecordsModel.checkLoginRecord(SKIP);
    this.currencyList.updateData([{ itemId: DRUMSTICK, callBack: () => openWindow('NewYearPackagePanel') }]);
    this.observe(MessageDef.NEWYEAR_DRAW_UPDATE, (drawn: Drawn) => this.show(drawn));
    super.OnOpen();
    const { rewardPoolShow = [] } = this.activity?.getConfig() ?? {};
    const slots = [...rewardPoolShow];
    // Prizes fill the ordinary cells in table order, skipping the grand ones. If the table is too
    // short, the remaining cells get null and look like grand prizes.
    for (const [i, cell] of this.cells.entries()) cell.data = GREAT_CELLS.includes(i) ? null : (slots.shift() ?? null);
    playIn(this.drumSp);
  }

  /** Show the rewards if the player leaves during the animation. */
  protected override OnClose(): void {
    // `showDrawn` empties its store, so this does nothing if the rewards were already shown.
    (this.drumming ?? this.activity)?.showDrawn();
    this.drumming = null;
  }

  private showGreat(): void {
    openWindow('NewYearSpDrawPreviewPanel');
  }

  protected draw(data: ActivityNewYearData): void {
    const { cost = [], rewardPoolCount = 0 } = data.getConfig() ?? {};
    for (const times of [Times.Once, Times.Many]) {
      const { id, count } = cost[times] ?? { id: DRUMSTICK, count: 0 };
      [this.costItem0, this.costItem1][times].data = {
        costType: CostType.Prop,
        costId: id,
        costCount: count,
        isShowBg: true,
      };
      const isEnough = GameModules.ItemModel.checkItemEnough(id, count, false);
      UIUtils.ShowRedPoint([this.drawBtn0, this.drawBtn1][times], isEnough);
    }
    // `getDrawCount` is the number of the coming draw, so 1 is added to include that draw. With a
    // pool count of 50 and draw 8 coming up, 50 - 8 + 1 = 43 remain. The text doesn't go below 1.
    this.sureLab.text = say('再擂{0}次，必得鸿运当头', Math.max(1, rewardPoolCount - data.getDrawCount() + 1));
    this.scoreLab.text = String(data.score);
    this.boxes.show(data.score, onBar(data.getBoxReward()), {
      isEven: true,
      claim: ({ score }) => this.claimOne(Step.Box, score),
    });
  }

  private beat(times: Times): void {
    const cost = this.activity?.getConfig()?.cost[times];
    if (this.drumming || !cost) return;
    if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count, true, 1, 0, 0, false))
      this.operate(Step.Draw, times);
    else openWindow('NewYearPackagePanel');
  }

  // ---- animation of a draw

  private show({ rewards }: Drawn): void {
    const { activity } = this;
    if (!activity) return;
    // A reply that was considered lost can arrive during the next animation.
    if (this.drumming || !rewards.length) {
      // The running animation goes on. Its own rewards were shown when the activity data stored
      // the newer draw, so its `tell` will find nothing left.
      activity.showDrawn();
      return;
    }
    this.drumming = activity;
    // The pool is cut to the number of ordinary cells, the same prizes that `OnOpen` placed on the
    // ring.
    const landing = landingOf(
      rewards,
      (activity.getConfig()?.rewardPoolShow ?? []).slice(0, CELLS - GREAT_CELLS.length),
    );
    const { cells } = this;
    // The player may draw again before the last draw has stopped flashing.
    this.RemoveTimer(this.restCells);
    for (const cell of cells) cell.setFocusState(false);
    this.drumSp.play('a_3', 1).add('a_2', 0);
    if (this.skipBox.selected) {
      this.land(landing);
      return;
    }
    GameModules.SoundManager?.PlayEffect('activity43_roll_mp3');
    // Two full rounds, or three for several rewards, then on to the stop. The 1 is for the
    // starting cell. With 14 cells, one reward and stop 5 this makes 34 steps, and the last index,
    // 33, is cell 33 % 14 = 5.
    const steps = CELLS * (rewards.length > 1 ? 3 : 2) + landing.stop + 1;
    // The last four steps take their times from `SLOWER`. Of 34 steps, index 30 gets 60 ms and
    // index 33 gets 220. Earlier ones give a negative index, thus undefined, and fall back to
    // `PAUSE`.
    const pauseAt = (i: number): number => SLOWER[i - steps + SLOWER.length] ?? PAUSE;
    runLight(
      {
        lights: Array.from({ length: steps }, (_, i) => [cells[i % CELLS], pauseAt(i)] as const),
        light: (cell, isLit) => cell.setFocusState(isLit),
        done: () => this.land(landing),
      },
      this,
    );
  }

  private land({ cells, great }: Landing): void {
    // Several rewards can share a cell, which should flash only once.
    for (const cell of new Set(cells)) this.cells[cell].playGetAni();
    // Passed as the method itself, because `show` removes the timer by the same reference.
    this.AddTimer(SHINE, 1, this.restCells);
    if (great.length) void playOnce(this.luckSp, 'a_2');
    const tell = (): void => {
      // The grand prize window can call this after the drum window has closed. `OnClose` has then
      // released the rewards already.
      if (this.m_IsOpen) this.AddTimer(THEN, 1, () => this.tell());
    };
    if (!great.length) tell();
    else this.AddTimer(THEN, 1, () => openWindow('NewYearSpDrawPanel', great, tell) || tell());
  }

  private restCells(): void {
    for (const cell of this.cells) cell.rest();
  }

  private tell(): void {
    this.drumming?.showDrawn();
    this.drumming = null;
  }
}

/** Column and row of a cell. The cells surround the drum clockwise from the upper left corner. */
function placeOf(cell: number): [column: number, row: number] {
  // Here `right` is 4 and `bottom` 3. Cell 6 is on the right side at [4, 2], cell 9 on the lower
  // side at [11 - 9, 3] = [2, 3], and cell 12 of 14 on the left at [0, 2]. Each corner belongs to
  // the side that reaches it first.
  const [right, bottom] = [COLUMNS - 1, ROWS - 1];
  if (cell <= right) return [cell, 0];
  if (cell <= right + bottom) return [right, cell - right];
  if (cell <= 2 * right + bottom) return [2 * right + bottom - cell, bottom];
  return [0, CELLS - cell];
}
