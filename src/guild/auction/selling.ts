/*
 * Covers the two ways to part with an artifact: offering it to other players at a chosen price, or
 * selling it to the auction house for stones. AuctionListPanel is the starting point and opens a
 * window for each. An offer passes from a list cell to the price dialog and then to sendOnShelf; a
 * sale to the house stays within AuctionRecoveryPanel and ends in sendRecycleItem. Artifacts are
 * wrapped as Goods for the cells, and values are worked out in stones but offers are priced in
 * tokens.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Artifact } from '../../growth/artifacts/rules';
import { listWindow } from '../../ui/lists/listWindow';
import { askInTurn } from '../../ui/popups';
import { CountDownLabel } from '../../ui/progress';
import { openWindow } from '../../ui/windows';
import { AuctionModel } from './AuctionModel';
import { nameOpens, showGoods, showStones } from './cells';
import { tokenId } from './describe';
import { type Goods, incomeOf, listingPrices, TICKET } from './rules';

const OWN = 30038101; // 我的寄拍
const PRICE_TITLE = 30038124; // 定价寄拍
const WORTH = 30038109; // 行中估价 {0}
const STILL_FORGED = 30038147; // 这件法宝还可以锻造，确定现在寄拍吗？
const WARNING = 30030086; // 提示
const TICKETS = 30038128; // 回收券 {0}
const TICKET_EACH = 30038129; // 每回收一件，用去一张
const RECOVERY_HELP = 60;

/**
 * Keeps the whole artifact in detail, since the price code and the requests need its uid and
 * attributes as well as the item id.
 */
const goodsOf = (artifact: Artifact): Goods => ({ item: { id: artifact.id, count: 1 }, detail: { artifact } });

export interface AuctionListPanel extends AuctionListPanelSkin {}
/** The player's own offers. */
export class AuctionListPanel extends BaseView {
  static override NAME = OWN;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.sellBtn, () => openWindow(AuctionListReadyPanel));
    this._AddClick(this.recoverBtn, () => openWindow(AuctionRecoveryPanel));
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.AUCTION_SHELF_UPDATE, this.refresh);
    this.observe(MessageDef.AUCTION_SELF_INFO_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const own = GameModules.AuctionModel.getSelfAuctionList();
    // Rows are matched by auction id, which stays the same when the price or the bidder changes.
    this.list.replaceRows(own, ({ id }) => id);
    this.emptyGroup.visible = !own.length;
    this.countLab.text = `${own.length}/${GameModules.Config.AuctionBaseConfig?.onShelfLimit ?? 0}`;
  }
}

export interface AuctionListReadyItem extends AuctionListReadyItemSkin {}
/** Cell of an artifact that can be sold. A tap opens the price dialog. */
export class AuctionListReadyItem extends ItemRenderer<Goods> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    nameOpens(this);
    // Reads this.data at the time of the tap, so a cell that has been given other goods opens the
    // dialog for those.
    this.addClickEvent(() => openWindow(AuctionListReadyPricePanel, this.data));
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    showGoods(this, this.data);
    const artifact = this.data.detail?.artifact;
    // The value is in stones and is converted to tokens for the label, to match the currency icon
    // beside it.
    const worth = artifact ? AuctionModel.getArtifactSysPrice(artifact) : 0;
    this.worthLab.text = text(WORTH, AuctionModel.changeStoneToToken(worth));
    this.tokenImg.itemId = tokenId();
  }
}

/** The player's artifacts that can be sold. */
export const AuctionListReadyPanel = listWindow({
  title: OWN,
  cell: 'AuctionListReadyItem',
  rows: () => GameModules.ArtifactModel.getAllCanAuctionArtifact().map(goodsOf),
  events: [MessageDef.AUCTION_SHELF_UPDATE],
  empty: () => say('没有佩戴、没有锁定、已过交易倒计时的法宝，才可以寄拍'),
});

export interface AuctionListReadyPricePanel extends AuctionListReadyPricePanelSkin {}
/** Dialog for the price of an artifact. */
export class AuctionListReadyPricePanel extends BaseEuiView {
  private goods!: Goods;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(PRICE_TITLE);
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.confirm);
  }

  /**
   * Keeps the goods for confirm, then derives the price limits from the artifact's value. Goods
   * without an artifact count as worth 0, for which listingPrices still gives a least, most and
   * advised price of 1.
   */
  protected override OnOpen(goods: Goods): void {
    this.goods = goods;
    const artifact = goods.detail?.artifact;
    showGoods(this, goods);
    const worth = artifact ? AuctionModel.getArtifactSysPrice(artifact) : 0;
    // For a worth of 12345 stones the base is 1234 tokens. A range of 5000 to 20000 then allows
    // 617 to 2468, as the lower limit is rounded up and the upper one down; a bidAdjustValue of
    // 500 gives a step of 61.
    const { least, most, advised, step } = listingPrices(GameModules.Config, worth);
    this.worthLab.text = text(WORTH, advised);
    this.tokenImg.itemId = tokenId();
    // Set before the input gets its data, so that a change raised by that assignment also reaches
    // the income display.
    this.numInput.setNumChangeEvent(() =>
      showStones(this.incomeItem, incomeOf(GameModules.Config, this.numInput.nowNum)),
    );
    this.numInput.data = { initNum: advised, minNum: least, maxNum: most, step };
  }

  private confirm(): void {
    const artifact = this.goods.detail?.artifact;
    if (!artifact) return;
    // Becomes a question only if checkForgeState gives a truthy result; otherwise it is a falsy
    // value in the list for askInTurn.
    const question = registry.get('ArtifactModel')?.checkForgeState(artifact) && {
      text: text(STILL_FORGED),
      options: { title: text(WARNING) },
    };
    askInTurn([question], () => {
      const { AuctionModel: model } = GameModules;
      // The price is read here, after the question, and not when the button was tapped. The sound
      // depends on the result of sendOnShelf, but the dialog closes either way.
      if (model.sendOnShelf(artifact.id, artifact.uid, this.numInput.nowNum)) model.playRandomSound();
      this.CloseSelf();
    });
  }
}

export interface AuctionRecoveryItem extends AuctionRecoveryItemSkin {}
/** Cell of an artifact that can be sold to the auction house. */
export class AuctionRecoveryItem extends ItemRenderer<Goods> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    nameOpens(this);
  }

  protected override dataChanged(): void {
    const artifact = this.data?.detail?.artifact;
    // Covers an empty cell too: with no data the optional chain yields undefined.
    if (!artifact) return;
    showGoods(this, this.data);
    showStones(this.priceItem, AuctionModel.getArtifactRecoveryPrice(artifact));
  }
}

export interface AuctionRecoveryPanel extends AuctionRecoveryPanelSkin {}
/** Sells artifacts to the auction house for stones. Each sale needs a ticket. */
export class AuctionRecoveryPanel extends BaseEuiView {
  /**
   * The artifact itself is kept, not its row number, because refresh finds it again by uid after
   * the list has changed.
   */
  private chosen: Artifact | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    // With no row selected the chain gives undefined, which choose treats as clearing the choice.
    this._AddItemClick(this.list, () => this.choose((this.list.selectedItem as Goods)?.detail?.artifact));
    this._AddClick(this.sellBtn, this.sell);
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(RECOVERY_HELP));
    this._AddClick(this.cardBtn, () => openWindow('SuperGiftMainView', registry.get('MineCard')));
  }

  protected override OnOpen(): void {
    // The event name ends in the item id, so this observer is tied to the tickets and leaves the
    // list of artifacts alone.
    this.observe(`${MessageDef.ITEM_UPDATE}${TICKET}`, this.showTickets);
    this.observe(MessageDef.AUCTION_RECYCLE_ITEM_UPDATE, this.refresh);
    this.showTickets();
    this.refresh();
  }

  private showTickets(): void {
    const { ItemModel: items } = GameModules;
    const next = items.getTimeItemNextRestoreTime(TICKET);
    this.countLab.text = text(TICKETS, items.GetItemCount(TICKET));
    this.tipLab.text = text(TICKET_EACH);
    // The countdown is shown while a restore time lies ahead of 0; otherwise it is hidden and
    // stopped, so an earlier countdown does not run on.
    Util.setIncludeInLayoutVisible(this.restoreGroup, next > 0);
    if (next > 0) this.restoreLab.SetEndMilliTime(next, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
    else this.restoreLab.Stop();
  }

  private refresh(): void {
    const artifacts = GameModules.ArtifactModel.getAllCanRecoveryArtifact();
    this.list.updateData(artifacts.map(goodsOf));
    const level = GameModules.Config.AuctionBaseConfig?.artifactReclaimLevel ?? 0;
    this.emptyGroup.text = say('升至{0}级、没有佩戴也没有锁定的法宝，才可以回收', level);
    this.emptyGroup.visible = !artifacts.length;
    // The chosen artifact may have moved, because the one before it was sold.
    const at = artifacts.findIndex(({ uid }) => uid === this.chosen?.uid);
    // If the artifact at index 0 is sold while the one at index 2 is chosen, the latter is found
    // at index 1. If the chosen uid is gone, or nothing was chosen, the index is -1 and
    // artifacts[-1] is undefined, which clears the choice.
    this.choose(artifacts[at]);
    this.list.selectedIndex = at;
  }

  /**
   * Keeps the choice, the price, the button and the list in step. Clearing also deselects the row;
   * when an artifact is given, the caller sees to the selected row, as refresh does.
   */
  private choose(artifact: Artifact | undefined): void {
    this.chosen = artifact;
    this.priceGroup.visible = !!artifact;
    this.sellBtn.enabled = !!artifact;
    if (artifact) showStones(this.priceItem, AuctionModel.getArtifactRecoveryPrice(artifact));
    else this.list.selectedIndex = -1;
  }

  /**
   * Clears the choice before sending, so a second tap on the button returns early. The artifact
   * lives on in the local constant for the request and for the failure callback.
   */
  private sell(): void {
    const { chosen } = this;
    if (!chosen) return;
    const price = AuctionModel.changeStoneToToken(AuctionModel.getArtifactRecoveryPrice(chosen));
    // An artifact that was not sold is selected again, unless the player has chosen another one.
    const failed = (): void => {
      // A choice made in the meantime wins, and a window that is no longer shown is left alone.
      if (!this.isShow() || this.chosen) return;
      // Must precede refresh, which looks this uid up in the new list and clears the choice again
      // if the artifact is no longer there.
      this.chosen = chosen;
      this.refresh();
    };
    this.choose(undefined);
    GameModules.AuctionModel.sendRecycleItem(chosen.id, chosen.uid, price, failed);
  }
}
