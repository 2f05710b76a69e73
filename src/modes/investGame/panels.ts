/*
 * Shows the available hub games as a small menu beside the icon that opened it. The panel takes
 * the list from `InvestGameModel`, hands each entry to an item as its `data`, and fills the list
 * again after every update of the game info or the red dots. A tap passes the game's type on to
 * the entrance window. Closing the panel lowers the shared flag `IsShowRed` and announces it.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { getLocalToGlobal } from '../../core/util/objects';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { DisplayObject, ItemTapEvent, TileLayout } from '../../engine';
import { openWindow } from '../../ui/windows';
import { InvestGameIconRule } from './feature';
import { type HubGame, hubGames } from './games';

const BELOW = 100;

export interface InvestGameIconItem extends InvestGameIconItemSkin {}
/** A game of the hub, with a red dot until the player has started it. */
export class InvestGameIconItem extends ItemRenderer<{ type: HubGame; isRed: boolean }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.iconImg);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { icon, name } = hubGames[this.data.type];
    this.iconImg.source = icon;
    this.nameLab.text = text(name);
    this.redImg.visible = this.data.isRed;
  }
}

export interface MainInvestGamePanel extends MainInvestGamePanelSkin {}
/** List of the available hub games, beside their icon. */
export class MainInvestGamePanel extends BaseEuiView {
  static override IS_MENU = true;
  private anchor: DisplayObject | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.btnGr;
    this._AddClick(this.bgImage, this.CloseSelf);
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3');
      // The menu closes only if the entrance really opened; otherwise the player keeps the list
      // and can pick another game.
      if (openWindow('InvestGameEntranceView', item.type)) this.CloseSelf();
    });
  }

  protected override OnOpen(anchor?: DisplayObject): void {
    this.anchor = anchor;
    this.observe(MessageDef.INVEST_GAME_INFO_UPDATE, this.refresh);
    this.observe(MessageDef.INVEST_GAME_RED_UPDATE, this.refresh);
    this.refresh();
  }

  protected override OnClose(): void {
    // The flag changes before the event goes out, so that listeners that redraw at once read the
    // new value.
    InvestGameIconRule.IsShowRed = false;
    dispatch(MessageDef.INVEST_GAME_RED_UPDATE);
  }

  private refresh(): void {
    const games = GameModules.InvestGameModel.getGameList();
    // An empty list still asks for one column, because a layout cannot have zero.
    (this.list.layout as TileLayout).requestedColumnCount = Math.max(1, games.length);
    this.list.updateData(games);
    // Forces the layout now, since `placeAt` reads the size of `btnGr`, which depends on the games
    // just set.
    this.validateNow();
    const { anchor, btnGr } = this;
    if (anchor) this.atEachSize(() => this.placeAt(anchor), anchor);
    else Object.assign(btnGr, { horizontalCenter: 0, verticalCenter: 0 });
  }

  /** Places the panel at the left edge of the icon, slightly below it. */
  private placeAt(icon: DisplayObject): void {
    const corner = getLocalToGlobal(icon);
    const { x, y } = this.globalToLocal(corner.x, corner.y);
    // The right edge meets the icon's left edge, and the bottom lies `BELOW` px under the icon's
    // top. With the icon at (600, 300) and a panel of 400 × 250, the panel goes to (200, 150).
    this.btnGr.setPosition({ x: x - this.btnGr.width, y: y + BELOW - this.btnGr.height });
  }
}
