import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Stack } from '../rows';
import { RewardState } from './MilestoneBar';

/** Rewards of a step on one side of a reward track: the free side or that of a purchased pass. */
export interface TrackSide {
  rewards: readonly Stack[];
  state: RewardState;
  /** The player has not purchased this side. */
  isLocked?: boolean;
  /** Text below the rewards. */
  note?: string;
}

/** Fill level of the lines before and after a step, from 0 to 1. Undefined hides the line. */
type Way = readonly [before: number | undefined, after: number | undefined];

export interface TrackStep {
  label: string;
  isReached: boolean;
  /** Default: both lines are full if the step is reached, otherwise empty. */
  way?: Way;
  /** Up to three sides. */
  sides: readonly TrackSide[];
  /** Called for a tap on a side that is claimable or not purchased. Other taps show the item details. */
  tap(side: TrackSide): void;
}

export interface TrackSideItem extends TrackSideItemSkin {}
export class TrackSideItem extends ItemRenderer<TrackSide> {
  protected override dataChanged(): void {
    const { rewards, state, isLocked = false, note = '' } = this.data;
    const blockClick = isLocked || state === RewardState.Waiting;
    this.list.updateData(rewards.map((one) => ({ ...one, state, blockClick })));
    this.lockImg.visible = isLocked;
    this.noteLab.text = note;
    this.currentState = note ? 'noted' : 'plain';
  }
}

export interface TrackRow extends TrackRowSkin {}
/** A step of a reward track, for passes, funds and daily sign-ins. */
export class TrackRow extends ItemRenderer<TrackStep> {
  private get sides(): TrackSideItem[] {
    return [this.side1, this.side2, this.side3];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const side of this.sides)
      side.addClickEvent(() => {
        const { state, isLocked } = side.data;
        if (isLocked || state === RewardState.Waiting) this.data.tap(side.data);
      });
  }

  protected override dataChanged(): void {
    const { label, isReached, sides, way = [Number(isReached), Number(isReached)] } = this.data;
    const lines = [
      [this.lineBefore, this.fillBefore],
      [this.lineAfter, this.fillAfter],
    ];
    for (const [i, [line, fill]] of lines.entries()) {
      line.visible = way[i] !== undefined;
      fill.height = line.height * (way[i] ?? 0);
    }
    this.stepLab.text = label;
    this.currentState = isReached ? 'reached' : 'ahead';
    for (const [i, cell] of this.sides.entries()) {
      Util.setIncludeInLayoutVisible(cell, i < sides.length);
      if (sides[i]) cell.data = sides[i];
    }
  }
}

/** Fill levels of the lines for steps that require these points. Each line ends halfway to the next step. */
export const waysOf = (points: number, needs: readonly number[]): Way[] =>
  needs.map((need, i) => {
    const share = (from: number, to: number): number => Math.min(1, Math.max(0, (points - from) / (to - from)));
    const [before, after] = [needs[i - 1], needs[i + 1]].map((other) => (need + other) / 2);
    return [i ? share(before, need) : undefined, i < needs.length - 1 ? share(need, after) : undefined];
  });

/** Initial scroll position: the first claimable step, or else the last reached one. */
export function firstStepOf(steps: readonly TrackStep[]): number {
  const waits = steps.findIndex(({ sides }) =>
    sides.some(({ state, isLocked }) => state === RewardState.Waiting && !isLocked),
  );
  return waits >= 0
    ? waits
    : Math.max(
        0,
        steps.findLastIndex(({ isReached }) => isReached),
      );
}
