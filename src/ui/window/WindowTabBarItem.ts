import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer, type Label, type Stage } from '../../engine';
import { keepReadable } from '../readable';
import type { TabRecord } from './TabView';

const EDGE = 24;
const ICON = 36;
/** Narrower tabs have no icon and a thinner edge, so that their captions stay readable. */
const NARROW = 130;
const THIN_EDGE = 12;

export interface WindowTabBarItem extends WindowTabBarItemSkin {}
/** Tab of a window frame. Tabs share the width equally, and all captions use the same font size. */
export class WindowTabBarItem extends ItemRenderer<TabRecord> {
  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.labelDisplay as Label);
  }

  protected override dataChanged(): void {
    const { name, icon, notShow } = this.data;
    this.labelDisplay!.text = BaseView.parseName(name);
    this.iconImage.source = icon ?? null;
    Util.setIncludeInLayoutVisible(this.iconImage, !!icon);
    Util.setIncludeInLayoutVisible(this, !notShow);
  }

  /** Scale at which the caption fits into a tab of this width. */
  private shrink(width: number): number {
    const room = width < NARROW ? width - THIN_EDGE : width - EDGE - (this.data?.icon ? ICON : 0);
    return room / Math.max(room, this.labelDisplay!.measuredWidth);
  }

  override updateDisplayList(width: number, height: number): void {
    const tabs = (this.parent?.children ?? [this]).filter((tab) => tab instanceof WindowTabBarItem && tab.visible);
    const share = Math.min(1, ...tabs.map((tab) => (tab as WindowTabBarItem).shrink(width)));
    Util.setIncludeInLayoutVisible(this.iconImage, !!this.data?.icon && width >= NARROW);
    this.labelDisplay!.scaleMaxWidth = share * this.labelDisplay!.measuredWidth;
    super.updateDisplayList(width, height);
  }
}
