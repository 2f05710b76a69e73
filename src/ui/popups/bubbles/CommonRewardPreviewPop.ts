/*
 * Shows rewards in a bubble next to a control, or in the centre if none is given.
 */
import type { DisplayObject } from '../../../engine';
import { showInColumns } from '../../columns';
import { openWindow } from '../../windows';
import { BubbleView } from './BubbleView';

type Rewards = readonly { id: number; count: number }[];

export interface CommonRewardPreviewPop extends CommonRewardPreviewPopSkin {}

/** Bubble with a preview of rewards. */
export class CommonRewardPreviewPop extends BubbleView {
  static show(rewards: Rewards, node?: DisplayObject | null): void {
    openWindow(CommonRewardPreviewPop, rewards, node);
  }

  protected override OnOpen(rewards: Rewards, node?: DisplayObject | null): void {
    // The list is filled before `placeAt`, which measures the panel and would otherwise work with
    // its size before the rewards.
    showInColumns(this.rewardList, rewards, 4);
    this.placeAt(node);
  }
}
