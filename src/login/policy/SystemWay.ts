/*
 * Renders one settings entry as an icon with a label and an optional red dot.
 */
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';

/** An entry in the list of settings. */
export interface SystemWayData {
  type: number;
  source: string;
  name?: string;
  redPoint?: boolean;
}

export interface SystemWay extends SystemWaySkin {}
export class SystemWay extends ItemRenderer {
  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.baseGroup, 0.9);
  }

  protected override dataChanged(): void {
    // Missing values get a default and every part is assigned, so nothing of the previous entry
    // remains visible.
    const { source, name = '', redPoint } = this.data as SystemWayData;
    this.icon.source = source;
    this.nameLabel.text = name;
    this.redPoint.visible = !!redPoint;
  }
}
