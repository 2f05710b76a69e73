/*
 * Lists challenges in a menu placed at a button and gives each row its rule, red dot and attempt
 * counter. Opening and resuming both go through show, which clears the old bindings, fills the
 * list, binds the new cells and then places the menu. This order matters because cells are reached
 * through the list and exist only after it has been laid out. Rows update their own counter
 * through the message named in their data.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { withValues } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, Ease, TouchEvent, Tween } from '../../../engine';
import type { RaidMenuEntry } from '../../icons/raidMenu';

/** Minimum distance in px from the edge of the screen. */
const MARGIN = 20;
/**
 * Guide target → system number. The system finds the row, so a target does not depend on the row's
 * position.
 */
const SYSTEMS = { 401: 305, 402: 306, 403: 307, 404: 312, 405: 313, 407: 316, 408: 317, 410: 321 };

export interface MainPopupMenuItem extends MainPopupMenuItemSkin {}
/** A challenge with its picture and the remaining attempts of the day. */
export class MainPopupMenuItem extends ItemRenderer<RaidMenuEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.mainGroup);
    this.addEventListener(TouchEvent.BEGIN, () => GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3'));
  }

  protected override dataChanged(): void {
    const { icon, isCross, count } = this.data;
    this.iconDisplay.source = icon;
    this.imgCross.visible = !!isCross;
    // A renderer can receive new data, so the message of the former row is dropped first.
    // Otherwise it would still trigger describe, even for a row without a counter.
    MessageCenter.ins().removeAll(this);
    if (count) MessageCenter.ins().addListener(count.msg, this.describe, this);
    this.describe();
  }

  private describe(): void {
    const { desc = '', count } = this.data;
    // With 3 attempts left, 剩 {0} 次 becomes 剩 3 次. Without a counter the text is shown unchanged.
    this.descLabel.text = count ? withValues(desc, count.func()) : desc;
  }

  setUnlock(unlocked: boolean): void {
    Util.setGray(this.iconDisplay, !unlocked);
    this.descLabel.visible = unlocked;
    this.lock.visible = !unlocked;
  }
}

export interface MainPopupMenuView extends MainPopupMenuViewSkin {}
/** The menu of challenges, shown above its button. */
export class MainPopupMenuView extends BaseEuiView {
  static override IS_MENU = true;

  protected override initUI(): void {
    this.popAniTarget = this.menu;
    this._AddClick(this.bgGroup, () => this.CloseSelf());
  }

  protected override OnOpen(entries: RaidMenuEntry[], anchor?: DisplayObject): void {
    this.observe(MessageDef.MAIN_POPUP_MENU_CLOSE, () => this.CloseSelf());
    this.show(entries, anchor);
  }

  protected override OnResume(entries: RaidMenuEntry[], anchor?: DisplayObject): void {
    // The close message is not observed again here; OnOpen does that.
    this.show(entries, anchor);
  }

  private get cells(): MainPopupMenuItem[] {
    return Array.from({ length: this.list.numElements }, (_, i) => this.list.getElementAt(i) as MainPopupMenuItem);
  }

  private show(entries: RaidMenuEntry[], anchor?: DisplayObject): void {
    // Rules and red dots belong to the previous entries and must go before the cells are bound
    // again.
    this.removeRuleIcons();
    this.unbindRedNodes();
    this.list.updateData(entries);
    // Forces the layout now, so that cells finds the renderers of the new entries.
    this.validateNow();
    for (const cell of this.cells) {
      const { ruleIcon, tree, id } = cell.data;
      this.addIconRule(cell, ruleIcon);
      if (tree && id) this.bindRedNode(tree, id, cell);
    }
    this.atEachSize(() => this.placeAt(anchor));
  }

  /** Places the menu above its button, inside the screen; in the centre without a button. */
  private placeAt(anchor?: DisplayObject): void {
    const { menu } = this;
    const top = anchor?.localToGlobal(anchor.width / 2, 0);
    // y is where the lower edge goes. Without a button, a view 1000 high and a menu 400 high give
    // 700, so the menu spans 300 to 700.
    const { x, y } = top ? this.globalToLocal(top.x, top.y) : { x: this.width / 2, y: (this.height + menu.height) / 2 };
    // With the anchor at the lower edge, the opening tween unfolds the menu upwards from the
    // button.
    menu.anchorOffsetY = menu.height;
    menu.x = x - menu.width / 2;
    menu.y = y;
    const beyond = menu.x + menu.width - this.width;
    // In a view 720 wide, a menu 300 wide at x = 680 starts at 530 and ends at 830. It is 110 too
    // far, moves left by 130 and ends at 700, which leaves the margin of 20.
    if (beyond > 0) menu.x -= beyond + MARGIN;
  }

  override doShowTween(callback?: (this: unknown) => void): void {
    // override replaces a tween still running on the menu. The callback runs after the last step,
    // with the view as this.
    Tween.get(this.menu, { override: true })
      .set({ scaleY: 0.2, alpha: 0 })
      .to({ scaleY: 1, alpha: 1 }, 280, Ease.powOut(8))
      .call(() => callback?.call(this));
  }

  findIconItemBySystemId(system: number): MainPopupMenuItem | null {
    return this.cells.find(({ data }) => data.system === system) ?? null;
  }

  GetGuideTarget(): Record<number, DisplayObject | null> {
    // A target whose system is not among the current rows maps to null.
    return Object.fromEntries(
      Object.entries(SYSTEMS).map(([target, system]) => [target, this.findIconItemBySystemId(system)]),
    );
  }
}
