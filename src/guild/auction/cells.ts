/*
 * Draws the goods and rows of the auction lists. A row paints itself from its data whenever this
 * is replaced: goods go through showGoods, amounts through showPrice, and the remaining time into
 * a countdown. Taps open details or the bid dialog, or send requests through the model. Buying at
 * the fixed price checks the funds, then asks, and checks the auction again before it sends. Small
 * targets inside a tappable cell stop their event, so that one tap has one effect.
 */
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, type Label, parseMarkup, TextEvent, type TouchEvent, Tween } from '../../engine';
import { forgerOf, isRobot } from '../../growth/artifacts/forgers';
import type { Artifact } from '../../growth/artifacts/rules';
import { GameServer } from '../../net/clock/GameServer';
import { type CostItem, CostType } from '../../ui/currency';
import { openItem } from '../../ui/items/openItem';
import { UserWarn } from '../../ui/popups';
import { CountDownLabel } from '../../ui/progress';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { openWindow } from '../../ui/windows';
import { AuctionMarkUpPanel } from './AuctionMarkUpPanel';
import { AuctionModel, type KnownAuction } from './AuctionModel';
import { canPay, isMine, NOTICE, takesBids } from './bidding';
import { ARTIFACT_LINK, artifactOf, coloured, currencyIdOf, currencyOf, namedOf } from './describe';
import { type Auction, type Goods, Status } from './rules';

const LEVEL = 30020021; // {0}级
const STARS = 30038131; // {0}星
/** Quality shown for quenched artifacts. */
const QUENCHED = 9;

/** Shows more of an artifact. */
export const openArtifact = ({ detail }: Goods): void => {
  // Goods without artifact details are ignored, so callers need not check first.
  if (detail?.artifact) openWindow('ArtifactDetailPanel', artifactOf(detail.artifact));
};

/** Goods of an auction. An artifact shows its stars, and a tap all of it. */
export class AuctionItemIcon extends GrowthTile<Goods> {
  static parseArtifactData = artifactOf;
  static parseArtifactDetail = ({
    uid,
    id,
    attr,
    extraAttrs,
    count,
    skillGroup,
    skillLv,
    forgeTime,
    forgeName,
  }: Artifact) => ({
    uid,
    id,
    attr,
    extraAttrs,
    count,
    skillGroup,
    skillLv,
    forgeTime,
    forgeName: forgerOf(forgeName),
  });
  static checkIsRobot = isRobot;
  static checkforgeName = forgerOf;
  static getLabelStyle = coloured;
  /**
   * The text is parsed as markup, so names from players have to be escaped before they get here.
   */
  static setLabelStyle(label: Label, goods: Parameters<typeof coloured>[0], withStars = false): void {
    label.textFlow = parseMarkup(coloured(goods, withStars));
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent((event: TouchEvent) => {
      // Keeps a tap on the icon from also counting as a tap on the row around it.
      event.stopPropagation();
      const { item, detail } = this.data;
      // Ordinary items open only if the table has a row for their id. Otherwise the tap does
      // nothing.
      const row = GameModules.Config.AssetsConfig?.[item.id];
      if (detail?.artifact) openArtifact(this.data);
      else if (row) openItem(item, row, this);
    });
  }

  protected override look({ item, detail }: Goods): TileLook {
    const artifact = detail?.artifact;
    // A single item shows no number: a count of 1 gives an empty text, a count of 5 gives 5.
    if (!artifact) return { id: item.id, count: item.count > 1 ? item.count : '' };
    const { id, attr, skillLv, quenchLv } = artifact;
    return {
      id,
      quality: quenchLv ? QUENCHED : undefined,
      level: text(LEVEL, attr.level),
      count: skillLv ? text(STARS, skillLv) : '',
      badge: GameModules.ArtifactModel.checkArtifactSkillIsFit(artifact) ? say('契合') : '',
    };
  }
}

interface GoodsCell {
  icon: AuctionItemIcon;
  nameLab: Label;
}

/** Tapping the name of an artifact opens its details, without counting as a tap on the cell. */
export function nameOpens(cell: GoodsCell & { data: Goods }): void {
  cell.nameLab.touchEnabled = true;
  cell.nameLab.addClickEvent((event: TouchEvent) => {
    // For other goods the event goes on, so a tap on the name works like one on the cell.
    if (!cell.data.detail?.artifact) return;
    event.stopPropagation();
    openArtifact(cell.data);
  });
}

/** The stars of an artifact are part of its icon. */
export function showGoods({ icon, nameLab }: GoodsCell, goods: Goods): void {
  icon.data = goods;
  AuctionItemIcon.setLabelStyle(nameLab, namedOf(goods));
}

/** Lets links in a label open the artifact's details. */
export function linkOpens(label: Label, goods: () => Goods): void {
  // The goods come as a function, so a link opens what the label shows at the time of the tap, not
  // what it showed when the listener was added.
  label.touchEnabled = true;
  label.addEventListener(TextEvent.LINK, ({ data }: TextEvent) => {
    if (data === ARTIFACT_LINK) openArtifact(goods());
  });
}

/** Shows an amount in the currency of an auction. */
const showPrice = (item: CostItem, auction: Pick<Auction, 'payId'>, count: number): void => {
  item.data = { costType: CostType.Prop, costId: currencyIdOf(auction), costCount: count, notChangeColor: true };
};
export const showStones = (item: CostItem, count: number): void => showPrice(item, { payId: Item.Jade }, count);

/** An auction of a list, with the hours of its market. */
export interface BidRow extends KnownAuction {
  closeTime: number;
  /** End of the preview period, before which no bids are possible. */
  publicityTime: number;
}

const TAKE = 30038138; // 确定以{0}{1}一口价拍下{2}吗？
const SOLD_TO_UNKNOWN = 30038162; // 匿名道友
const [LEADS, OUTBID] = ['jp_txt_wcjzg', 'jp_txt_cjbcy'];
const show = Util.setIncludeInLayoutVisible;
/** Entrance animation: distance in px and duration in ms. */
const [BESIDE, SLIDE] = [20, 230];

export interface AuctionBiddingItem extends AuctionBiddingItemSkin {}
/** Row of a current or just finished auction. */
export class AuctionBiddingItem extends ItemRenderer<BidRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    nameOpens(this);
    // The handler is added once and reads the data at the tap, so a reused row opens its current
    // auction.
    this.bidBtn.addClickEvent(() => openWindow(AuctionMarkUpPanel, this.data.id));
    this.fixedBtn.addClickEvent(this.takeAtOnce, this);
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { status, publicityTime, closeTime, time } = data;
    const isSold = status === Status.Sold;
    const isOwn = data.playerId === GameModules.ActorModel.actorID;
    // Marks the preview period, in which the row shows the goods and prices but no buttons.
    const isShownOnly = !isSold && publicityTime > GameServer.serverTimeMilli;
    showGoods(this, data);
    show(this.priceGroup, !isSold);
    show(this.soldGroup, isSold);
    this.soldImg.visible = isSold;
    this.ownImg.visible = isOwn && !isSold;
    this.timeGroup.visible = !isSold;
    // Players cannot bid on their own goods, so their rows have no buttons even while bids are
    // open.
    this.buttonGroup.visible = !isSold && !isOwn && !isShownOnly;
    this.publicityGroup.visible = isShownOnly;
    this.badgeImg.visible = !!data.hasOffer;
    // The picture matters only if the player has bid: it then tells whether he still leads or was
    // outbid.
    this.badgeImg.source = isMine(data) ? LEADS : OUTBID;
    // Has to come before the early return, or a row reused for a sold lot would keep the countdown
    // of the previous one.
    this.timeLab.Stop();
    if (isSold) {
      this.showBuyer();
      return;
    }
    showPrice(this.priceItem, data, data.price);
    showPrice(this.fixedItem, data, data.fixedValue);
    // Counts down to the end of the preview, then to the market's closing time, and for an
    // extended auction to its own end.
    const end = isShownOnly ? publicityTime : status === Status.Open ? closeTime : time;
    // When the preview ends, the row repaints itself and the buttons appear. Passing null removes
    // the callback of an earlier preview.
    this.timeLab.SetCallbackFunc(isShownOnly ? () => this.dataChanged() : null);
    this.timeLab.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
  }

  // ---- entrance animation

  initAni(): void {
    // Moves the content out to the right: a row 600 px wide starts at 620.
    this.body.x = this.width + BESIDE;
  }

  startAni(done?: () => void): void {
    Tween.get(this.body, { override: true })
      .to({ x: 0 }, SLIDE, Ease.sineOut)
      .call(() => done?.());
  }

  protected override detached(): void {
    super.detached();
    // A row can be removed in the middle of its slide. Without the stop and the reset it would be
    // shifted when it is used again.
    Tween.removeTweens(this.body);
    this.body.x = 0;
  }

  private showBuyer(): void {
    const { hideName, bidderName } = this.data;
    this.currentState = hideName ? 'hidden' : 'normal';
    this.buyerLab.text = hideName ? text(SOLD_TO_UNKNOWN) : bidderName;
    showPrice(this.soldItem, this.data, this.data.price);
  }

  private takeAtOnce(): void {
    const { data } = this;
    // Taken at the tap, so the confirmed purchase has the id and price from the question, even if
    // the row shows another auction by then.
    const { id, fixedValue, item } = data;
    if (!canPay(data, fixedValue)) return;
    const goods = `${coloured(namedOf(data), true)}*${item.count}`;
    // The auction can end or be sold while the question is open, so this is checked again just
    // before the offer is sent.
    const take = { func: () => void (takesBids(id) && GameModules.AuctionModel.sendAuctionOffer(id, fixedValue)) };
    const question = text(TAKE, fixedValue, currencyOf(data), goods);
    UserWarn.ins().showCheckBox('FixedValueBidding', question, take, null, 'checkBox', { title: text(NOTICE) });
  }
}

export interface AuctionListItem extends AuctionListItemSkin {}
/** Row of the player's own offer. */
export class AuctionListItem extends ItemRenderer<Auction> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    nameOpens(this);
    this.takeBtn.addClickEvent(() => GameModules.AuctionModel.sendOffShelf(this.data.id));
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { bidderId, status, time } = this.data;
    // An empty bidderId counts as no bid, just like a missing one. Only then can the offer be
    // taken back.
    const isFree = !bidderId;
    showGoods(this, this.data);
    showPrice(this.priceItem, this.data, this.data.price);
    show(this.takeBtn, isFree);
    show(this.tipLab, isFree);
    show(this.incomeGroup, !isFree);
    // The price is in tokens, but the seller is paid in stones, so the amount is converted first.
    showStones(this.incomeItem, AuctionModel.changeTokenToStone(this.data.price));
    // An extended auction ends at its own time, others at the end of the day.
    const end = status === Status.Extended ? time : AuctionModel.getDayCloseTime();
    this.timeLab.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
  }
}
