/*
 * Spreads milestones evenly along a progress bar and gives each a state by comparing its position
 * with the value. New data rebuilds the milestones and then applies the initial value. Their
 * coordinates are set later, in the layout pass, so they also follow a change of size.
 */
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component } from '../../engine';

/** A milestone with the states "done", "active" and "inactive". */
export class ProgressBarNodeItem extends Component {}

export interface ProgressBarNodeData {
  nodeNum: number;
  progressBarSkin: string;
  maximun?: number;
  initValue?: number;
  nodeSkin: string;
  isHideHead?: boolean;
  isHideTail?: boolean;
}

export interface ProgressBarNode extends ProgressBarNodeSkin {}
/** Progress bar with evenly spaced milestones. */
export class ProgressBarNode extends ItemRenderer<ProgressBarNodeData> {
  private _nodeList: ProgressBarNodeItem[] = [];

  set value(value: number) {
    this.progressBar.value = value;
    this.updateNodeList(value);
  }

  set maximun(value: number) {
    this.progressBar.maximum = value;
  }

  protected override dataChanged(): void {
    const { nodeNum, progressBarSkin, maximun, initValue = 0, nodeSkin, isHideHead, isHideTail } = this.data;
    // A single milestone would make `shareAt` divide by zero. Such data leaves the existing bar
    // and milestones as they are.
    if (nodeNum < 2) return;
    this.progressBar.skinName = progressBarSkin;
    // Must come before the value, since the milestone states are computed from the maximum.
    // Missing or 0 becomes 100.
    this.maximun = maximun || 100;
    this.clearNodeList();
    this._nodeList = Array.from({ length: nodeNum }, (_, i) => {
      const node = new ProgressBarNodeItem();
      node.skinName = nodeSkin;
      node.visible = !(isHideHead && i === 0) && !(isHideTail && i === nodeNum - 1);
      return this.nodeGroup.addChild(node);
    });
    this.value = initValue;
    this.invalidateDisplayList();
  }

  /** Fill level of the bar at a milestone, from 0 to 1. */
  private shareAt(index: number): number {
    return index / (this._nodeList.length - 1);
  }

  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    for (const [i, node] of this._nodeList.entries()) {
      node.x = width * this.shareAt(i);
      node.y = height / 2;
    }
  }

  updateNodeList(value: number): void {
    const { maximum } = this.progressBar;
    for (const [i, node] of this._nodeList.entries()) {
      const at = maximum * this.shareAt(i);
      // With five milestones, a maximum of 100 and the value 60, those at 0, 25 and 50 are done
      // and the others inactive. A milestone is active just when the value equals its position.
      node.currentState = at < value ? 'done' : at === value ? 'active' : 'inactive';
    }
  }

  clearNodeList(): void {
    for (const node of this._nodeList) node.removeFromParent();
    this._nodeList = [];
  }
}
