import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component } from '../../engine';
import { CommonRewardPreviewPop } from '../popups/bubbles/CommonRewardPreviewPop';
import type { Stack } from '../rows';

/** States of the item icon. */
export enum RewardState {
  Locked = 'normal',
  Waiting = 'receive',
  Taken = 'get',
}

export const rewardState = (reached: boolean, taken: boolean): RewardState => {
  if (taken) return RewardState.Taken;
  return reached ? RewardState.Waiting : RewardState.Locked;
};

export interface Milestone {
  score: number;
  /** Score of the milestone before it, which may be on the previous page. */
  before?: number;
  rewards: readonly Stack[];
  state: RewardState;
  /** Caption. Default: the score. */
  label?: string;
  /** Especially valuable: has a glow. */
  isGreat?: boolean;
}

export interface MilestoneBox extends MilestoneBoxSkin {}
/** Reward for a number of points. Shows the first item of several; a tap lists all. */
export class MilestoneBox extends ItemRenderer<Milestone> {
  protected override dataChanged(): void {
    const { score, rewards, state, label = String(score), isGreat } = this.data;
    const opens = state === RewardState.Waiting || rewards.length > 1;
    this.itemIcon.data = { ...rewards[0], state, isShake: true, blockClick: opens };
    this.dotImg.source = state === RewardState.Locked ? 'ui_mrrw_bm_dian_off' : 'ui_mrrw_bm_dian_on';
    this.pointLab.text = label;
    this.glowImg.source = isGreat ? 'light_round_png' : '';
  }
}

export interface MilestoneLook {
  /** Score at the start of the bar. Default: that before the first milestone. */
  from?: number;
  /** Spaces the boxes evenly, regardless of the differences between their scores. */
  isEven?: boolean;
  claim(milestone: Milestone): void;
}

/** Fill level of the bar for a score, from 0 to 1. Interpolates linearly between the boxes. */
export function shareAt(score: number, scores: readonly number[], places: readonly number[], from = 0): number {
  let [before, place] = [from, 0];
  for (const [i, next] of scores.entries()) {
    if (score < next) return place + (places[i] - place) * Math.max(0, (score - before) / (next - before));
    [before, place] = [next, places[i]];
  }
  return place;
}

export interface MilestoneBar extends MilestoneBarSkin {}
/** Progress bar with reward boxes. */
export class MilestoneBar extends Component {
  private look: MilestoneLook = { claim() {} };
  /** Positions of the boxes on the bar, from 0 to 1. */
  private places: number[] = [];
  /** Scores at the start of the bar and of the boxes. */
  private scale = '';

  show(points: number, milestones: readonly Milestone[], look: MilestoneLook): void {
    this.look = look;
    const { from = milestones[0]?.before ?? 0, isEven = false } = look;
    const { boxes, bar } = this;
    const scores = milestones.map(({ score }) => score);
    const length = Math.max(...scores) - from || 1;
    this.places = scores.map((score, i) => (isEven ? (i + 1) / scores.length : (score - from) / length));
    while (boxes.numChildren > milestones.length) boxes.removeChildAt(boxes.numChildren - 1);
    while (boxes.numChildren < milestones.length) this.addBox();
    for (const [i, milestone] of milestones.entries()) (boxes.getChildAt(i) as MilestoneBox).data = milestone;
    // Another page or pool has its own scale, so the bar does not slide there.
    const scale = `${[from, ...scores]}`;
    bar.setProgress(shareAt(points, scores, this.places, from), 1, scale === this.scale);
    this.scale = scale;
    this.invalidateDisplayList();
  }

  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    for (const [i, box] of this.boxes.children.entries()) box.x = this.places[i] * this.bar.width - box.width / 2;
  }

  private addBox(): void {
    const box = this.boxes.addChild(new MilestoneBox());
    box.addClickEvent(() => {
      const { state, rewards } = box.data;
      if (state === RewardState.Waiting) this.look.claim(box.data);
      else if (rewards.length > 1) CommonRewardPreviewPop.show([...rewards], box);
    });
  }
}
