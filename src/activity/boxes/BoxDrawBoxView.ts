/*
 * Shows the box, its slots and the milestones, and animates the way from one state to the next.
 * The first draw after opening builds everything at once and stores a snapshot. Later draws and
 * reward pushes compare the data with that snapshot and queue an animation for each kind of
 * difference. The snapshot moves on immediately, while the picture catches up step by step. Player
 * actions only send requests; the board changes when new data arrives. Closing stops all
 * animations and presents rewards that are still outstanding.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { AsyncQueue } from '../../core/util/AsyncQueue';
import { Util } from '../../core/util/Util';
import type { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Group, Image, type ItemTapEvent, Tween } from '../../engine';
import { CostType } from '../../ui/currency';
import type { ItemIconData } from '../../ui/items/ItemIcon';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardEntry } from '../../ui/popups/rewards/rewardList';
import { playOnce, SpineHelper } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { eventPage, Guard } from '../base/eventWindow';
import { middleOf } from '../base/FlyOutView';
import { onBar } from '../base/milestones';
import type { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { BoxDrawRewardView } from './BoxDrawRewardView';
import { pictureOf, type Slot } from './cells';
import { SEEN } from './dots';
import { BOXES, DRAWS, Found, KEYS, MARKS_A_LEVEL, SLOTS, Step, TOP_LEVEL } from './rules';
import { BoxDrawPackage, BoxDrawRewardShow, BoxDrawStageRewardsView, BoxDrawTaskView } from './windows';

/** Flags by box level. */
const flags = ['', 'zh', 'purple', 'orange', 'red'].map((color) => color && `qybx_cj_icon_pzts${color}`);
const bars = ['p', 'o', 'r'].map((color) => `qybx_cj_bm_progressBar_${color}`);
/**
 * Level 0, when no box is on the board, uses the figure of level 1.
 */
export const figureOf = (level: number): string => `sp_ui_qiyunbaoxia_bx${Math.max(1, level)}`;

/** Animations by number of keys found. */
const IDLE = ['a_1', 'a_2', 'a_3'];
/**
 * Growing and appearing look the same with one key and with two, hence the repeated last entries.
 */
const GROWS = ['a_4', 'a_5', 'a_5'];
const APPEARS = ['a_6', 'a_7', 'a_7'];

/** Offset and scale of the box before a draw. */
const [BELOW, LARGE] = [380, 1.2];
/** The locks of the box, from its foot. */
const LOCKS = { first: { x: -88, y: -137 }, second: { x: 88, y: -137 } };
/** Number of best rewards displayed next to the box. */
const BEST = 5;
/** Durations in ms. */
const [RISES, GROWN, PAUSE] = [500, 667, 334];
/** Flight durations in frames. */
const [KEY_FLIES, MARK_FLIES] = [15, 10];

/** Displayed state of the board. */
interface Board {
  isOpen: boolean;
  level: number;
  keys: number;
  marks: number;
  records: Readonly<Record<number, number>>;
}

/**
 * `records` is kept by reference. The comparison in `foundIn` therefore needs each update to bring
 * a new object; a change in place would alter the snapshot too, and no find would be noticed.
 */
const boardOf = (data: ActivityBoxDrawData): Board => ({
  isOpen: data.isInOpenBoxStatus(),
  level: data.getBoxLevel(),
  keys: data.getKeyCount(),
  marks: data.getUpCount(),
  records: data.records,
});

/** The first slot that newly contains this object; −1 if there is none. */
const foundIn = ({ records }: Board, before: Board, what: Found): number =>
  Number(Object.keys(records).find((slot) => records[+slot] === what && !(slot in before.records)) ?? -1);

export interface BoxDrawBoxView extends BoxDrawBoxViewSkin {}
/** A box and the board with its keys. Animations start with the state that the player has seen last. */
export class BoxDrawBoxView extends eventPage<ActivityBoxDrawData>({ type: BOXES, guard: Guard.Known }) {
  /**
   * Undefined until the first draw after opening, which makes `draw` build the display without
   * animation.
   */
  board: Board | undefined;
  /**
   * Slot of the last pick that was sent, −1 for none. When rewards arrive, it tells where the last
   * key starts its flight.
   */
  private picked = -1;
  /** The last draw skips the animation. */
  private skips = false;
  /**
   * Kept so that closing can clear them. A new queue starts at once and does not wait for earlier
   * ones.
   */
  private queues: AsyncQueue[] = [];
  /** Incremented at each animation, so that callbacks of the previous one are ignored. */
  private act = 0;
  /** Level of the displayed box. While it grows, the level that it reaches. */
  private level = 0;
  /** Rewards whose animation is not finished. */
  private onItsWay: readonly RewardEntry[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.giftBtn, () => openWindow(BoxDrawPackage));
    this._AddClick(this.taskBtn, () => openWindow(BoxDrawTaskView));
    this._AddClick(this.showBtn, () => {
      const row = this.activity?.getConfig();
      if (row) openWindow(BoxDrawRewardShow, row);
    });
    this._AddClick(this.scoreGr, () => openWindow(BoxDrawStageRewardsView));
    this._AddClick(this.oneBtn, () => this.pay(DRAWS[0]));
    this._AddClick(this.manyBtn, () => this.pay(DRAWS[1]));
    this._AddItemClick(this.slotList, ({ itemIndex }: ItemTapEvent) =>
      // The second key closes the board, so a further slot waits for the reply.
      this.afterReply(() => this.pick(itemIndex)),
    );
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'BoxDrawTask', this.taskBtn);
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'BoxDrawPackage', this.giftBtn);
  }

  protected override OnOpen(): void {
    // Reset before the inherited opening, so that a draw it triggers builds the page afresh
    // instead of animating from the state before closing.
    this.board = undefined;
    this.picked = -1;
    super.OnOpen();
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN.box, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  /** Show rewards whose animation was interrupted. */
  protected override OnClose(): void {
    // The queues go first, so that no further step starts. The new `act` silences a growth that is
    // still waiting for its end, and the tweens must be removed while the flying objects are still
    // children of the layer.
    for (const queue of this.queues) queue.clear();
    this.queues = [];
    this.act++;
    for (const part of [this.boxGr, this.flagGr, ...this.flyLayer.children]) Tween.removeTweens(part);
    this.flyLayer.removeChildren();
    // The list is filled when rewards arrive and emptied when their window opens, so here it holds
    // those the player has not been shown.
    GetRewardView.OpenWithItemIconDatas(this.onItsWay);
    this.onItsWay = [];
  }

  // ---- player actions

  private pay(draws: number): void {
    const cost = this.activity?.getConfig()?.cost;
    // A draw costs one item, so the number of draws is also the amount to check.
    if (!cost || !GameModules.ItemModel.checkItemEnough(cost, draws)) return;
    const skips = this.skipBox.selected;
    // The choice is kept only if the request went out. It later decides whether the key still
    // flies, and is passed on to the reward window.
    if (this.operate(Step.Draw, draws, Number(skips))) this.skips = skips;
  }

  private pick(slot: number): void {
    const { activity } = this;
    // An untouched slot has no record, and undefined > 0 is false, so it passes. The request
    // stands last in the condition, so it is sent only when all other checks have passed.
    if (!activity || activity.records[slot] > 0 || activity.record <= 0 || !this.operate(Step.Pick, slot)) return;
    this.picked = slot;
    GameModules.SoundManager?.PlayEffect('effect_curios_drawGet_mp3');
  }

  // ---- immediate display

  protected draw(data: ActivityBoxDrawData): void {
    const isOver = data.hasEnded();
    this.timeGr.visible = data.getActivityTimeRemaining() > 0;
    this.endLab.visible = isOver;
    for (const button of [this.oneBtn, this.manyBtn]) Util.setGaryEnabled(button, isOver);
    // Changes drawn here come without rewards; those arrive when the activity data calls
    // `updateActAnim` directly.
    if (this.board) this.updateActAnim();
    else this.updateContent(data);
  }

  private updateContent(data: ActivityBoxDrawData): void {
    const costId = data.getConfig()?.cost;
    for (const [i, item] of [this.oneCost, this.manyCost].entries())
      item.data = { costType: CostType.Prop, costId, costCount: DRAWS[i] };
    const board = boardOf(data);
    // An open box stands in the centre at normal size. Otherwise it waits 380 lower and 1.2 times
    // as large, which is also where `sink` leaves it.
    this.boxGr.verticalCenter = board.isOpen ? 0 : BELOW;
    this.boxGr.setScale(board.isOpen ? 1 : LARGE);
    this.showStatus(board);
    this.showSlots(board);
    this.showSkip(data);
    this.updateBoxSpine(board);
    this.updateRewardList(data);
    this.updateBoxLevel(board);
    this.bestList.updateData([...(data.getConfig()?.rewardShow[TOP_LEVEL] ?? [])].slice(0, BEST));
    // From now on `draw` animates differences from this state.
    this.board = board;
  }

  private showStatus({ isOpen }: Board): void {
    this.maskImg.visible = this.topGr.visible = !isOpen;
    this.flagGr.visible = this.countGr.visible = isOpen;
  }

  /**
   * The keys of `records` match the list positions, starting at 0. A slot without a record is
   * shown closed.
   */
  private showSlots({ records }: Board): void {
    this.slotList.updateData(
      Array.from({ length: SLOTS }, (_, i): Slot => ({ status: records[i], isOpen: !!records[i] })),
    );
  }

  /**
   * Hidden while the score is 0, so the animation cannot be skipped before the first draw.
   */
  private showSkip({ score }: ActivityBoxDrawData): void {
    this.skipBox.visible = score > 0;
  }

  /** The milestones of the draws. */
  private updateRewardList(data: ActivityBoxDrawData): void {
    this.scoreLab.text = String(data.score);
    this.boxes.show(data.score, onBar(data.getBoxReward()), {
      isEven: true,
      claim: ({ score }) => void this.claimOne(Step.Score, score),
    });
  }

  private updateBoxLevel({ level, marks }: Board): void {
    this.flagImg.source = flags[level];
    this.qualityList.updateData(
      bars.map((barImg, i) => {
        // Each bar stands for one level's worth of marks and is limited to 0–100. If a level took
        // 4 marks, 6 marks would fill the bars to 100, 50 and 0.
        const over = marks - i * MARKS_A_LEVEL;
        return { barImg, max: 100, cur: Math.max(0, Math.min(100, (100 * over) / MARKS_A_LEVEL)) };
      }),
    );
    // Level and marks come from the given board, but this counter comes from the current data and
    // may be ahead of a running animation.
    const { record = 0, extra } = this.activity ?? {};
    this.countLab.text = `x${record}`;
    const isMany = (extra?.draws ?? 0) > 1;
    Util.setIncludeInLayoutVisible(this.manyGr, isMany);
    if (isMany) this.manyLab.text = say('五匣同启');
  }

  /** A new or better box appears first. */
  private updateBoxSpine({ level, keys }: Pick<Board, 'level' | 'keys'>, isNew = false): void {
    // Also cancels the follow-up of a growth that is still playing, which would otherwise replace
    // this figure later.
    this.act++;
    this.level = level;
    const figure = figureOf(level);
    // Must be read before the new figure is assigned. An unchanged figure goes straight to its
    // idle loop, unless `isNew` asks for the appearance.
    const isSame = this.boxSp.res === figure;
    this.boxSp.res = figure;
    if (isSame && !isNew) this.boxSp.setAnimation(0, IDLE[keys], true);
    else this.boxSp.play(APPEARS[keys], 1).add(IDLE[keys], 0);
  }

  // ---- animations

  /** Animates all changes. `opened` is the level of a box that was opened with these rewards. */
  updateActAnim(opened = 0, rewards: readonly RewardEntry[] = []): void {
    const { activity: data, board: before } = this;
    if (!data || !before) return;
    const now = boardOf(data);
    const hasWon = rewards.length > 0;
    // Rewards mean that the box was opened. The new data may no longer contain its keys, so the
    // box is drawn with the full number.
    const keys = hasWon ? KEYS : now.keys;
    const queue = new AsyncQueue();
    const { skips, picked } = this;
    // The steps play in the order in which they are pushed: the box rises, the key flies, the mark
    // flies, the box grows, and finally it sinks and the rewards open.
    if (now.isOpen && !before.isOpen) queue.push((done) => this.rise(now, done));
    // After a win the key starts from the picked slot, or not at all when skipping. Otherwise the
    // records are compared: if slot 4 newly holds a key, the result is 4.
    const key = hasWon ? (skips ? -1 : picked) : foundIn(now, before, Found.Key);
    if (key >= 0) {
      // Exactly one key in the new data means that this is the first. Any other count, such as
      // none after the box was opened, sends it to the second lock.
      queue.push((done) => this.flyKey(key, now.keys === 1, keys, done));
      queue.push((done) => this.AddTimer(PAUSE, 1, () => done()));
    }
    const mark = foundIn(now, before, Found.Mark);
    if (mark >= 0) queue.push((done) => this.flyMark(mark, now, keys, done));
    if (now.level > before.level)
      queue.push((done) => {
        // The queue moves on without waiting for the growth to end. A following step that changes
        // the figure drops the growth's follow-up through `act`.
        this.grow(now);
        done();
      });
    if (hasWon) {
      // Stored before the queue starts, so that closing the page in the middle of the animation
      // still presents the rewards.
      this.onItsWay = rewards;
      queue.push((done) => {
        this.sink(data, now);
        this.getRewardUpdate(opened, rewards, skips);
        done();
      });
    } else if (before.isOpen && !now.isOpen)
      // The event has ended; the content of the box was sent by mail.
      queue.push((done) => {
        this.sink(data, now);
        done();
      });
    this.updateRewardList(data);
    // Replaced before the queue has finished, so that the next update compares with this state and
    // does not animate the same find twice.
    this.board = now;
    // An update without rewards keeps the slot, because the rewards for that pick may still
    // follow.
    this.picked = hasWon ? -1 : picked;
    this.queues.push(queue);
    queue.play();
  }

  private rise(board: Board, done: () => void): void {
    this.showStatus(board);
    this.showSlots(board);
    this.updateBoxLevel(board);
    // Stops a `sink` that is still running and would pull the box the other way.
    Tween.removeTweens(this.boxGr);
    Tween.get(this.boxGr)
      .to(scale(1), GROWN)
      .call(() => done());
    // Runs alongside the scaling. The move takes 500 ms and the scaling 667, so the step is
    // reported as done by the longer one.
    Tween.get(this.boxGr).to({ verticalCenter: 0 }, RISES, Ease.quadOut);
  }

  /** Animates a found object from its slot to its target. */
  private fly(slot: number, what: Found, to: { x: number; y: number }, frames: number, landed: () => void): void {
    const cell = this.slotList.getElementAt(slot) as ItemRenderer<Slot>;
    const picture = new Image(pictureOf[what]);
    picture.horizontalCenter = picture.verticalCenter = 0;
    // A group without size serves as the anchor. The picture is centred on it, so the group's
    // position is the middle of the picture.
    const flying = this.flyLayer.addChild(new Group());
    flying.width = flying.height = 0;
    flying.addChild(picture);
    Object.assign(flying, middleOf(cell, this));
    // The slot is shown open with its content as soon as the copy starts to fly.
    cell.data = { status: what, isOpen: true };
    chain(flying, [[frames, to]]).call(() => {
      flying.removeFromParent();
      landed();
    });
  }

  private flyKey(slot: number, isFirst: boolean, keys: number, done: () => void): void {
    const lock = isFirst ? LOCKS.first : LOCKS.second;
    // The lock offsets belong to the box figure. Going through global coordinates takes the
    // current position and scale of the box into account.
    const { x, y } = this.boxSp.localToGlobal(lock.x, lock.y);
    this.fly(slot, Found.Key, this.globalToLocal(x, y), KEY_FLIES, () => {
      void playOnce(isFirst ? this.firstSp : this.secondSp);
      // Uses the displayed level, not that of the new data, so the box keeps its figure until
      // `grow` runs.
      this.updateBoxSpine({ level: this.level, keys });
      GameModules.SoundManager?.PlayEffect('activity49_boxKey_mp3');
      this.countLab.text = `x${this.activity?.record ?? 0}`;
      done();
    });
  }

  private flyMark(slot: number, board: Board, keys: number, done: () => void): void {
    this.fly(slot, Found.Mark, middleOf(this.flagImg, this), MARK_FLIES, () => {
      this.updateBoxSpine({ level: this.level, keys });
      // The bars fill only now, when the mark has reached the flag.
      this.updateBoxLevel(board);
      chain(this.flagGr, [
        [2, scale(0.9), Ease.sineInOut],
        [3, scale(1.1), Ease.sineInOut],
        [4, scale(1)],
      ]);
      done();
    });
  }

  private grow(board: Board): void {
    // Remembers this growth. If another figure, another growth or the closing of the page has
    // raised `act` by the time the animation ends, the follow-up does nothing.
    const act = ++this.act;
    // Set at the start, so that a key or mark landing during the growth already draws the box at
    // its new level.
    this.level = board.level;
    // Load the next figure meanwhile, so that the box does not vanish for a moment.
    void SpineHelper.dataOf(figureOf(board.level));
    void playOnce(this.upSp);
    GameModules.SoundManager?.PlayEffect('activity49_boxUp_mp3');
    void this.boxSp
      .setAnimation(0, GROWS[board.keys])
      .waitPlayEnd()
      .then(() => act === this.act && this.updateBoxSpine(board, true));
  }

  /** Back to where it waits for the next draw. */
  private sink(data: ActivityBoxDrawData, board: Board): void {
    this.showStatus(board);
    this.showSlots(board);
    this.updateRewardList(data);
    this.updateBoxLevel(board);
    // On a closed board the level is 0, so the box returns to the figure of level 1.
    this.updateBoxSpine(board);
    this.showSkip(data);
    // Ends a rise in progress before the opposite movement starts; the two tweens below then run
    // side by side.
    Tween.removeTweens(this.boxGr);
    Tween.get(this.boxGr).to(scale(LARGE), RISES);
    Tween.get(this.boxGr).to({ verticalCenter: BELOW }, RISES, Ease.quadIn);
  }

  private getRewardUpdate(level: number, rewards: readonly RewardEntry[], skips: boolean): void {
    // Emptied before the window opens, since from here on the window presents the rewards and
    // `OnClose` must not show them again.
    this.onItsWay = [];
    const items = rewards.map((one): ItemIconData => ({ ...one, notShowGetWat: true }));
    // One callback per draw size, so that the reward window can start the next draw with the same
    // checks as the buttons on the page.
    const again = DRAWS.map((draws) => () => this.pay(draws));
    openWindow(BoxDrawRewardView, Math.max(1, level), items, again[0], again[1], skips);
  }
}
