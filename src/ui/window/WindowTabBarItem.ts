import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../engine';
import type { TabRecord } from './TabView';

const EDGE = 24;
const ICON = 36;

export interface WindowTabBarItem extends WindowTabBarItemSkin {}
/** A tab of a window's frame. Tabs share the room of the bar, and a long caption fits into its share. */
export class WindowTabBarItem extends ItemRenderer<TabRecord> {
  protected override dataChanged(): void {
    const { name, icon, notShow } = this.data;
    this.labelDisplay!.text = BaseView.parseName(name);
    this.iconImage.source = icon ?? null;
    Util.setIncludeInLayoutVisible(this.iconImage, !!icon);
    Util.setIncludeInLayoutVisible(this, !notShow);
  }

  override updateDisplayList(width: number, height: number): void {
    this.labelDisplay!.scaleMaxWidth = width - EDGE - (this.data?.icon ? ICON : 0);
    super.updateDisplayList(width, height);
  }
}
