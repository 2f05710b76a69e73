/*
 * Sets up a page of input widgets with fixed sample values: tabs, number pickers, drop-downs,
 * gauges, price buttons and quality icons. Everything happens in OnOpen, where a local helper
 * wires each drop-down button to its list class and its entries.
 */
import { BaseView } from '../../core/view/BaseView';
import type { Button } from '../../engine';
import { QualityIcon } from '../popups';
import { openDropDown } from '../popups/lists/dropDown';
import { PopupList, PopupScrollList, PopupScrollList2, PopupUnlockList } from '../popups/lists/PopupList';
import type { PopupEntry } from '../popups/lists/PopupListItem';

/**
 * The result of more is spread last, so it can add flags or replace str. The index starts at 0
 * while the label counts from 1.
 */
const choices = (count: number, more: (i: number) => PopupEntry = () => ({})): PopupEntry[] =>
  Array.from({ length: count }, (_, i) => ({ str: `第${i + 1}套方案`, ...more(i) }));

export interface GalleryControls extends GalleryControlsSkin {}
export class GalleryControls extends BaseView {
  static override NAME = '控件';

  protected override OnOpen(): void {
    this.pageTabs.updateData(['全部', '装备', '材料'], true);
    this.pageTabs.selectedIndex = 0;
    this.limited.data = { initNum: 1, minNum: 1, maxNum: 10, isDark: true };
    this.unlimited.data = { initNum: 50, minNum: 1, maxNum: 999, isHideMaxMinBtn: true, isHideTenBtn: false };
    this.stick.stickGr.visible = true;
    // A new list is built on each click, so no list instance is reused between openings.
    const open = (button: Button, List: new () => PopupList, entries: PopupEntry[], up = false): void =>
      this.AddClick(button, () =>
        openDropDown(button, { list: new List(), host: this, entries, selected: 1, choose: () => {}, up }),
      );
    open(this.downBtn, PopupList, choices(4));
    open(this.upBtn, PopupScrollList, choices(12), true);
    // Of the five entries, only those at index 3 and 4 are unlocked.
    open(
      this.lockedBtn,
      PopupUnlockList,
      choices(5, (i) => ({ isUnlock: i > 2 })),
    );
    open(
      this.markedBtn,
      PopupScrollList2,
      choices(5, (i) => ({ isRedPoint: i === 1, isActivity: i === 2 })),
    );
    this.disc.Init(-90, 270);
    this.disc.value = 0.7;
    this.ring.value = 0.5;
    this.power.setValue(1_234_567);
    this.payBtn.setPrice(68);
    this.freeBtn.setFree();
    this.adBtn.setAd();
    // Without this, each further opening would append another ten icons.
    this.gems.removeChildren();
    // addChild returns the icon it added, so quality is set on the new icon.
    for (let quality = 1; quality <= 10; quality++) this.gems.addChild(new QualityIcon()).quality = quality;
  }
}
