/*
 * Two wardrobe pages on top of WearPanel, one for titles and one for footprints. Both keep the
 * choice in selectId, and a tap on a list item changes it and calls refresh, which rebuilds the
 * entries, the owned count and the buttons. On opening, the choice is made first, then the list is
 * filled and laid out, and only then scrolled to the choice. The footprint page also owns a
 * running figure and the prints behind it, which it closes together with the page.
 */
import { GameModules } from '../../core/modules/GameModules';
import { UIUtils } from '../../core/ui/UIUtils';
import type { ItemTapEvent } from '../../engine';
import { openWindow } from '../../ui/windows';
import { AvatarStage } from './AvatarStage';
import { ownedCount, wearEntry } from './entries';
import { FootPrints } from './FootPrints';
import { WearPanel } from './WearPanel';

const [TITLE, FOOTPRINT] = [101, 105];

export interface DisguiseTitlePanel extends DisguiseTitlePanelSkin {}
/** Titles above the player's name. */
export class DisguiseTitlePanel extends WearPanel {
  protected override readonly type = TITLE;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.list, (event) => {
      this.selectId = (event as ItemTapEvent).item.id;
      this.refresh();
    });
    this._AddClick(this.tipsBtn, () =>
      openWindow('ShowTotalAttrView', GameModules.FashionModel.GetFashionAttrMap(TITLE)),
    );
  }

  protected override OnOpen(): void {
    super.OnOpen();
    const { FashionModel: looks } = GameModules;
    const worn = looks.GetCurFashionSkin(TITLE);
    // Starts with the worn title, or else the first in the list; 0 remains if the list is empty.
    this.selectId = worn > 0 ? worn : (looks.GetFashionList(TITLE)[0] ?? 0);
    this.refresh();
    // refresh has just replaced the rows, so the layout is brought up to date before the scroll
    // position is worked out from them.
    this.validateNow();
    UIUtils.ScrollToIndex(this.list, looks.GetFashionList(TITLE).indexOf(this.selectId), this.scroller.height);
  }

  protected override refresh(): void {
    const ids = GameModules.FashionModel.GetFashionList(TITLE);
    const entries = ids.map((id) => wearEntry(id, TITLE, this.selectId));
    this.list.updateData(entries);
    this.showCount(ownedCount(entries), entries.length);
    this.titleItem.data = this.selectId;
    this.showChoice();
  }
}

export interface DisguiseFootPrintPanel extends DisguiseFootPrintPanelSkin {}
/** Footprints of a running player. */
export class DisguiseFootPrintPanel extends WearPanel {
  protected override readonly type = FOOTPRINT;
  private figure: AvatarStage | undefined;
  private prints: FootPrints | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.list, (event) => {
      this.selectId = (event as ItemTapEvent).item.id;
      this.refresh();
    });
  }

  private get ids(): number[] {
    const { FashionModel: looks } = GameModules;
    const rank = (id: number) => (looks.IsFashionActive(id) ? 0 : 1);
    // Active footprints come first, then lower ids. With ids 3, 5 and 8 of which only 8 is active,
    // the order is 8, 3, 5.
    return looks.GetFashionList(FOOTPRINT).sort((a, b) => rank(a) - rank(b) || a - b);
  }

  protected override OnOpen(id = 0): void {
    super.OnOpen();
    const { FashionModel: looks } = GameModules;
    // A non-zero id from the caller takes precedence over the worn footprint.
    const wanted = id || looks.GetCurFashionSkin(FOOTPRINT);
    this.selectId = wanted > 0 ? wanted : (this.ids[0] ?? 0);
    this.figure = new AvatarStage(this.roleGroup);
    // The figure must be shown before the prints are created, because they follow this runner.
    const runner = this.figure.show(looks.GetShowServerData(), 'm_move_1');
    this.refresh();
    this.validateNow();
    UIUtils.ScrollToIndex(this.list, this.ids.indexOf(this.selectId), this.scroller.height);
    // The function is called anew for every print, so a new choice changes the footprints without
    // restarting them.
    this.prints = new FootPrints(this.printGroup, runner, () => this.selectId, this.dustSp);
  }

  protected override OnClose(): void {
    this.figure?.close();
    // The prints run on a repeating timer, which would go on after the page is closed if it were
    // not removed here.
    this.prints?.close();
  }

  protected override refresh(): void {
    const entries = this.ids.map((id) => wearEntry(id, FOOTPRINT, this.selectId));
    this.list.updateData(entries);
    this.showCount(ownedCount(entries), entries.length);
    this.showChoice();
  }
}
