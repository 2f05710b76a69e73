import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../engine';
import type { TabRecord } from './TabView';

export interface WindowTabBarItem extends WindowTabBarItemSkin {}
/** A tab of a window's frame. */
export class WindowTabBarItem extends ItemRenderer<TabRecord> {
  protected override dataChanged(): void {
    const { name, icon, notShow } = this.data;
    this.labelDisplay!.text = BaseView.parseName(name);
    this.iconImage.source = icon ?? null;
    this.iconImage.visible = !!icon;
    this.visible = this.includeInLayout = !notShow;
  }
}
