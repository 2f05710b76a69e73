import { say } from '../../../core/text/say';
import { text, type Wording } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, Event, frame } from '../../../engine';
import { RewardState, rewardState } from '../../../ui/progress/MilestoneBar';
import { firstStepOf, type TrackSide, type TrackStep } from '../../../ui/progress/TrackRow';
import { glow } from '../../../ui/spine';
import type { ActivityPassData } from './ActivityPassData';
import { isTaken, type PassLevel, PassRewardType, rewardsOf, rowsOf } from './rules';

const CREDIT = 30033940; // 进度 {0}
const TAKEN = 30033955; // 已领取
/** Type of the levels that are always shown below the list. */
const KEY_LEVEL = 2;
/** Number of items shown for a group of collapsed levels. */
const SHOWN = 2;
const ROW_HEIGHT = 116;

export interface PassTrackLook {
  /** Names of the three sides. */
  names: readonly Wording[];
  /** Claims all available rewards. */
  claim(): void;
  /** Shows the rewards of the sides that the player has not bought. */
  offer(): void;
}

export interface PassHead extends PassHeadSkin {}
/** The name of a side, with a lock while it is not bought. */
export class PassHead extends ItemRenderer<{ name: string; isLocked: boolean }> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
    Util.setIncludeInLayoutVisible(this.lockImg, this.data.isLocked);
  }
}

/** Id of a pass → the level that the player saw last. A level gained meanwhile is celebrated when the window opens again. */
const seenLevels = new Map<number, number>();

export interface PassBar extends PassBarSkin {}
/** The level of a pass and the progress towards the next one. */
export class PassBar extends Component {
  /** The level that this bar shows. Several open windows can have a bar. */
  private level: number | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.bar.labelFunction = (value, maximum) => text(CREDIT, `${value}/${maximum}`);
  }

  show(data: ActivityPassData): void {
    const { lv, credit, maxCredit } = data.GetWarOrderLvInfo();
    if (lv > (this.level ?? seenLevels.get(data.id) ?? lv)) void glow(this.levelSp);
    this.bar.setProgress(credit, maxCredit || 1, lv === this.level);
    this.level = lv;
    seenLevels.set(data.id, lv);
    this.levelLab.text = String(lv);
    const isFull = lv >= data.GetWarOrderMaxLv();
    this.nextLab.text = isFull ? say('已满级') : say('再得{0}升级', maxCredit - credit);
  }
}

export interface PassTrack extends PassTrackSkin {}
/** The levels of a pass with the rewards of each side. The next important level is always shown below the others. */
export class PassTrack extends Component {
  private data: ActivityPassData | undefined;
  /** Which sides the player owned at the last update. */
  private sides = '';
  private look!: PassTrackLook;
  private keySteps: { index: number; step: TrackStep }[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.scroller.addEventListener(Event.CHANGE, this.showKeyLevel, this);
    for (const head of this.heads)
      head.addClickEvent(() => {
        if (head.data.isLocked) this.look.offer();
      });
  }

  private get heads(): PassHead[] {
    return [this.head1, this.head2, this.head3];
  }

  show(data: ActivityPassData, look: PassTrackLook): void {
    const sides = this.heads.map((_, side) => data.hasSide(side)).join();
    // A purchase unlocks rewards, so the list returns to the first of them.
    const isNew = this.data !== data || this.sides !== sides;
    this.sides = sides;
    this.data = data;
    this.look = look;
    for (const [side, head] of this.heads.entries())
      head.data = { name: BaseView.parseName(look.names[side]), isLocked: !data.hasSide(side) };
    const { own, gathered } = rowsOf(data.pass?.levels ?? {});
    const steps = own.map((row) => this.stepOf(row));
    const from = (own.at(-1)?.level ?? 0) + 1;
    this.keySteps = own.flatMap((row, i) => (row.showType === KEY_LEVEL ? [{ index: i, step: steps[i] }] : []));
    if (gathered.length) steps.push(this.gather(gathered, from));
    this.list.updateData(steps, isNew);
    if (isNew) this.list.moveToIndex(firstStepOf(steps));
    this.showKeyLevel();
  }

  /** The visible height is known only now. */
  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    frame.afterRender(this.showKeyLevel, this);
  }

  private sidesOf(row: PassLevel): TrackSide[] {
    const data = this.data!;
    return rewardsOf(row).map((rewards, side) => {
      const isLocked = !data.hasSide(side);
      const isReached = data.GetWarOrderLv() >= row.level;
      // There is nothing to claim on a side without rewards.
      const isDone = isTaken(data, row.level, side) || (isReached && !rewards.length);
      return { rewards, state: rewardState(isReached && !isLocked, isDone), isLocked };
    });
  }

  private stepOf(row: PassLevel): TrackStep {
    return {
      label: String(row.level),
      isReached: this.data!.GetWarOrderLv() >= row.level,
      sides: this.sidesOf(row),
      tap: ({ isLocked }) => (isLocked ? this.look.offer() : this.look.claim()),
    };
  }

  /** Combines levels without paid rewards into one row. */
  private gather(rows: readonly PassLevel[], from: number): TrackStep {
    const sides = rows.map((row) => this.sidesOf(row)[PassRewardType.Free]);
    const taken = sides.filter(({ state }) => state === RewardState.Taken).length;
    const waiting = sides.find(({ state }) => state === RewardState.Waiting);
    const next = waiting ?? sides.find(({ state }) => state !== RewardState.Taken) ?? sides[0];
    const rewards = next.rewards.slice(0, SHOWN);
    return {
      label: `${from}+`,
      isReached: !!waiting,
      sides: [{ rewards, state: next.state, note: `${text(TAKEN)}${taken}/${rows.length}` }],
      tap: () => this.look.claim(),
    };
  }

  /** Shows the next important level below the visible ones; at the end the last one. */
  private showKeyLevel(): void {
    const { keySteps, list, scroller, keyRow } = this;
    const seen = Math.ceil((list.scrollV + scroller.height) / ROW_HEIGHT);
    const key = keySteps.find(({ index }) => index >= seen) ?? keySteps.at(-1);
    Util.setIncludeInLayoutVisible(keyRow.parent!, !!key);
    if (key && keyRow.data !== key.step) keyRow.data = key.step;
  }
}
