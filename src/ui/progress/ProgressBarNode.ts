import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component } from '../../engine';

/** A milestone: "done", "active" or "inactive". */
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
/** A bar with milestones at equal distances. */
export class ProgressBarNode extends ItemRenderer<ProgressBarNodeData> {
  private _nodeList: ProgressBarNodeItem[] = [];
  private _gap = 100;

  set value(value: number) {
    this.progressBar.value = value;
    this.updateNodeList(value);
  }

  set maximun(value: number) {
    this.progressBar.maximum = value;
  }

  protected override dataChanged(): void {
    const { nodeNum, progressBarSkin, maximun, initValue = 0, nodeSkin, isHideHead, isHideTail } = this.data;
    if (nodeNum < 2) return;
    this.progressBar.skinName = progressBarSkin;
    this.maximun = maximun || 100;
    this._gap = (maximun || 100) / (nodeNum - 1);
    this.clearNodeList();
    this._nodeList = Array.from({ length: nodeNum }, (_, i) => {
      const node = new ProgressBarNodeItem();
      node.skinName = nodeSkin;
      node.x = i * (this.width / (nodeNum - 1));
      node.y = this.height / 2;
      node.visible = !(isHideHead && i === 0) && !(isHideTail && i === nodeNum - 1);
      this.nodeGroup.addChild(node);
      return node;
    });
    this.value = initValue;
  }

  updateNodeList(value: number): void {
    for (const [i, node] of this._nodeList.entries()) {
      const at = i * this._gap;
      node.currentState = at < value ? 'done' : at === value ? 'active' : 'inactive';
    }
  }

  clearNodeList(): void {
    for (const node of this._nodeList) node.removeFromParent();
    this._nodeList = [];
  }
}
