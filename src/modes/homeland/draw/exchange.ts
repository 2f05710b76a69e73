/*
 * Lets members of a guild swap pieces of buildings, in a window with a page of offers and a page
 * for the log. To publish an offer, the apply view collects one wanted piece and several given
 * ones through the choose view, which answers by callback, and the tips view asks before it is
 * sent. To accept one, the confirm view picks one of the offered pieces. Server results arrive as
 * guild messages that refresh the pages or close the views. The daily limit is checked before
 * either path, and the log keeps its read time in storage.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { getUserSerialInfo } from '../../../core/util/userSettings';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup, storage } from '../../../engine';
import type { Exchange } from '../../../guild/support/messages';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { GameServer } from '../../../net/clock/GameServer';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupList } from '../../../ui/popups/lists/PopupList';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { HomelandConst } from '../HomelandConst';
import type { ExchangeRecord } from '../messages';
import type { HomeBuildingRow } from '../tables';

const OFFERS = 30107195; // 交换
const LOG = 30107196; // 记录
const OWN_COUNT = 30107170; // 我有：
const APPLY = 30107173; // 选择碎片
const ONE = 30107174; // 选择一种想要的碎片
const SEVERAL = 30107198; // 可多选，对方会任选其一
const NO_GUILD = 30032782; // 先加入一个仙盟吧
const USED_UP = 30107171; // 今日交换次数已用完
const HAS_OFFER = 30107191; // 你已有一份交换在等回音
const NOTHING_WANTED = 30107192; // 请先选择想要的碎片
const NOTHING_GIVEN = 30107193; // 请选择愿意拿出的碎片
const TOO_MANY = 30107194; // 最多选择八种
const NOTHING_CHOSEN = 30107197; // 请选择要换得的碎片
const SURE = 30107217; // 确定交换吗？
const CONFIRM = 30107187; // 发布交换
const TAKE = 30107212; // 交换碎片
const LEFT = 30107185; // 今日还可交换：{0}
const FROM_LEVEL = 30107182; // 家园{0}级
const HAVE = 30107220; // 拥有：
const ALL = 30036036; // 全部
/** Qualities of buildings. */
const QUALITIES = [2, 3, 4, 6, 7];
const PIECE = 36;
const HELP = 141;
const [GREEN, RED, DARK] = [0x2ca04e, 0xd64e4e, 0x4d5152];
/**
 * Quality 0 stands for no restriction and gives the word for all. Other names carry markup, so the
 * result has to go through parseMarkup.
 */
const nameOf = (quality: number): string =>
  quality ? QualityUtil.getQualityFlowStr(QualityUtil.getQualityName(quality), quality) : text(ALL);
const model = () => GameModules.HomelandModel;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Without a configuration the limit is 0, and isUsedUp is then true even before the first
 * exchange.
 */
const most = (): number => GameModules.Config.HomelandBaseConfig?.exchangeCount ?? 0;
const isUsedUp = (): boolean => model().getTodayExchangeCount() >= most();
/**
 * Goes from the piece to its asset row, whose param is the id of the building. Items of another
 * type give undefined, so they cannot be mistaken for pieces.
 */
const buildingOf = (piece: number): HomeBuildingRow | undefined => {
  const row = GameModules.Config.AssetsConfig?.[piece];
  return row?.type === PIECE ? GameModules.Config.HomelandBuildingConfig?.[row.param ?? 0] : undefined;
};
/** Home level required for the building of a piece; 0 if it is already reached. */
const lockOf = (piece: number): number => {
  const needed = buildingOf(piece)?.homelandLevel ?? 0;
  // A building for level 5 gives 5 at home level 3, and 0 at home level 5. The result thus serves
  // both as a flag and as the level to display.
  return needed > model().getHomelandLv() ? needed : 0;
};
/**
 * Takes nothing but the id, so it can be handed to map directly.
 */
const one = (id: number) => ({ id, count: 1 });

// ---- the guild's offers

const isOwn = ({ summary }: Exchange): boolean => summary.dbid === GameModules.ActorModel.actorID;

export interface HomelandExchangeReleaseItem extends HomelandExchangeReleaseItemSkin {}
/**
 * One offer in the guild's list. It shows a cancel button on the player's own offer, a trade
 * button if he has the wanted piece, and otherwise a note.
 */
export class HomelandExchangeReleaseItem extends ItemRenderer<Exchange> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handlers are attached once and read this.data when pressed, so they act on the offer
    // displayed at that moment even if the renderer has received other data.
    this.cancelBtn.addClickEvent(() => GameModules.AllianceModel.sendCancelExchange());
    this.tradeBtn.addClickEvent(() => {
      if (isUsedUp()) tip(USED_UP);
      else openWindow('HomelandExchangeConfirmView', this.data);
    });
  }

  protected override dataChanged(): void {
    const { itemId, exchanges, summary } = this.data;
    const isMine = isOwn(this.data);
    const own = count(itemId);
    this.nameLab.text = summary.name;
    this.headItem.data = {
      playerId: summary.dbid,
      lv: summary.level,
      avatar: summary.avatar,
      frame: summary.avatarFrame,
    };
    this.wantedIcon.data = one(itemId);
    this.list.updateData(exchanges.map(one));
    this.countLab.text = isMine ? '' : `${text(OWN_COUNT)}${own}`;
    this.countLab.textColor = own ? GREEN : RED;
    this.cancelBtn.visible = isMine;
    // The three visibilities exclude one another. For another player's offer and own at 0, the
    // count is red, the trade button is hidden and the note appears.
    this.tradeBtn.visible = !isMine && own > 0;
    this.noteLab.visible = !isMine && !own;
  }
}

export interface HomelandExchangeReleasePanel extends HomelandExchangeReleasePanelSkin {}
/**
 * Page with the offers of the guild and the button to publish one.
 */
export class HomelandExchangeReleasePanel extends BaseView {
  protected override OnOpen(): void {
    this._AddClick(this.publishBtn, this.publish);
    this.observe(MessageDef.GUILD_EXCHANGE_UPDATE, this.refresh);
    // Whether an offer can be accepted depends on the pieces the player has, so a change of any
    // item of this type redraws the list.
    this.observe(`${MessageDef.ITEM_UPDATE_TYPE}${PIECE}`, this.refresh);
    this.refresh();
  }

  /** The player's own offer comes first. */
  private offers(): Exchange[] {
    const offers: Exchange[] = GameModules.AllianceModel?.getExchangeData()?.exchanges ?? [];
    // Sorts a copy, since sort works in place and would reorder the model's own array. The
    // comparison gives 0 for two offers of others, so they keep their order.
    return [...offers].sort((a, b) => Number(isOwn(b)) - Number(isOwn(a)));
  }

  private refresh(): void {
    const offers = this.offers();
    this.emptyGr.visible = !offers.length;
    // An empty list has two reasons, and the text tells them apart: no offers yet, or no guild to
    // have them in.
    this.emptyLab.text = GameModules.AllianceModel?.isHaveAlliance() ? say('还没有人发布交换') : text(NO_GUILD);
    this.list.updateData(offers);
  }

  private publish(): void {
    // The checks run from the most basic obstacle to the most specific, and just the first one
    // that applies is reported. A player without a guild is told so even if his exchanges are used
    // up as well.
    const hasOffer = this.offers().some(isOwn);
    if (!GameModules.AllianceModel?.isHaveAlliance()) tip(NO_GUILD);
    else if (isUsedUp()) tip(USED_UP);
    else if (hasOffer) tip(HAS_OFFER);
    else openWindow('HomelandExchangeApplyView');
  }
}

// ---- the log

export interface HomelandExchangeLogItem extends HomelandExchangeLogItemSkin {}
/**
 * One finished exchange: the partner, the time and the two pieces. The red mark compares its time
 * with the read time of the whole log.
 */
export class HomelandExchangeLogItem extends ItemRenderer<ExchangeRecord> {
  protected override dataChanged(): void {
    const { time, itemId, exchangeId, summary } = this.data;
    this.nameLab.text = summary.name;
    this.timeLab.text = DateUtils.format_2(time);
    this.headItem.data = {
      playerId: summary.dbid,
      lv: summary.level,
      avatar: summary.avatar,
      frame: summary.avatarFrame,
    };
    this.givenIcon.data = one(itemId);
    this.gotIcon.data = one(exchangeId);
    this.redImg.visible = time > HomelandExchangeLogPanel.readUntil();
  }
}

export interface HomelandExchangeLogPanel extends HomelandExchangeLogPanelSkin {}
/**
 * Page with past exchanges. A single stored time separates read from unread entries, so entries
 * cannot be marked one by one.
 */
export class HomelandExchangeLogPanel extends BaseView {
  static localExchangeLogRedKey = (): string => `${getUserSerialInfo()}HomelandExchangeLogRed`;
  /**
   * A missing or unreadable value becomes 0, which makes records with a positive time count as
   * unread.
   */
  static readUntil = (): number => Number(storage.getItem(HomelandExchangeLogPanel.localExchangeLogRedKey())) || 0;

  static checkShowRedPoint(): boolean {
    // With the exchange switched off in the parameters, there is no red point whatever the records
    // say.
    if (!AppInfo.params.pieceExchange) return false;
    return model()
      .getExchangeRecords()
      .some(({ time }) => time > HomelandExchangeLogPanel.readUntil());
  }

  protected override OnOpen(): void {
    this._AddItemClick(this.list, ({ item }: { item: ExchangeRecord }) => {
      // Tapping one unread entry marks the whole log, because the current server time is stored
      // and not the time of that entry.
      if (item.time > HomelandExchangeLogPanel.readUntil()) this.markAsRead();
    });
    this.observe(MessageDef.GUILD_EXCHANGE_UPDATE, this.refresh);
    this.refresh();
  }

  private markAsRead(): void {
    void storage.setItem(HomelandExchangeLogPanel.localExchangeLogRedKey(), String(GameServer.serverTimeMilli));
    // The rows read the stored time only when their data is set, so the message is needed to
    // rebuild them and remove the red marks.
    dispatch(MessageDef.GUILD_EXCHANGE_UPDATE);
  }

  private refresh(): void {
    // Newest first, on a copy, so that the model's records keep their order.
    const log = [...model().getExchangeRecords()].sort((a, b) => b.time - a.time);
    this.emptyGr.visible = !log.length;
    this.list.updateData(log);
  }

  protected override OnClose(): void {
    // Leaving the page counts as reading it. Without unread entries nothing is stored and no
    // needless message goes out.
    if (HomelandExchangeLogPanel.checkShowRedPoint()) this.markAsRead();
  }
}

/** Window in which members of a guild exchange pieces of buildings. */
export class HomelandExchangeMainView extends TabPopup {
  protected override pages(): SystemPage[] {
    return [
      { page: HomelandExchangeReleasePanel, name: text(OFFERS), help: HELP },
      { page: HomelandExchangeLogPanel, name: text(LOG), help: HELP, red: 'homelandExchangeLog' },
    ];
  }
}

// ---- the player's own offer

export interface HomelandExchangeApplyView extends HomelandExchangeApplyViewSkin {}
/**
 * Puts the player's offer together. The wanted piece has to be chosen first, because the choice of
 * given pieces depends on it.
 */
export class HomelandExchangeApplyView extends BaseEuiView {
  /**
   * -1 as long as no piece is chosen.
   */
  private wanted = -1;
  private given: number[] = [];

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.wantedGr, this.chooseWanted);
    this._AddClick(this.givenGr, this.chooseGiven);
    this._AddClick(this.confirmBtn, this.confirm);
    // The view stays open after the offer is sent and closes on this message, so the selection
    // survives until then.
    this.observe(MessageDef.GUILD_EXCHANGE_APPLY, this.CloseSelf);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(APPLY);
    this.refresh();
  }

  private refresh(): void {
    this.wantedIcon.visible = this.wanted > 0;
    if (this.wanted > 0) this.wantedIcon.data = one(this.wanted);
    // Fills the row up to its full number of places. With 3 given pieces, the fourth and later
    // places get id 0, which the renderer shows as an empty slot.
    const places = Array.from({ length: HomelandConst.EXCHANGE_CHOOSE_COUNT }, (_, i) => ({ id: this.given[i] ?? 0 }));
    this.list.updateData(places);
  }

  private chooseWanted(): void {
    const done = ([id = -1]: number[]): void => {
      // Given pieces must match the quality of the wanted one and differ from it, so another
      // wanted piece makes the old selection invalid. Choosing the same piece again keeps it.
      if (id !== this.wanted) this.given = [];
      this.wanted = id;
      this.refresh();
    };
    openWindow('HomelandExchangeChooseView', this.wanted > 0 ? [this.wanted] : [], true, done);
  }

  private chooseGiven(): void {
    if (this.wanted < 0) {
      tip(NOTHING_WANTED);
      return;
    }
    const done = (ids: number[]): void => {
      this.given = ids;
      this.refresh();
    };
    const quality = QualityUtil.getItemQualityById(this.wanted);
    // Passes a copy of the selection, the quality as a fixed filter, and the wanted piece as the
    // one to leave out, so that nobody offers a piece for itself.
    openWindow('HomelandExchangeChooseView', [...this.given], false, done, quality, this.wanted);
  }

  private confirm(): void {
    if (this.wanted < 0) tip(NOTHING_WANTED);
    else if (!this.given.length) tip(NOTHING_GIVEN);
    else openWindow('HomelandExchangeTipsView', this.given, () => model().sendStartExchange(this.wanted, this.given));
  }
}

/**
 * Data of one cell, used for choosing pieces and for the places of an offer, where just the id is
 * set. Missing fields mean not selected, not locked and no count of owned pieces.
 */
interface Candidate {
  /** 0: an empty slot. */
  id: number;
  count?: number;
  /**
   * How this is displayed depends on isSingle: as a selection frame for one piece, or as a state
   * of the icon for several.
   */
  isSelect?: boolean;
  /** Only one piece can be selected. */
  isSingle?: boolean;
  /**
   * Home level that is still needed; above 0 the piece is locked and cannot be selected.
   */
  lockLv?: number;
  /** The player asked for this piece last time. */
  isAlways?: boolean;
  /** Number of pieces that the player has; shown below the icon. */
  haveCount?: number;
}

export interface HomelandExchangeChooseItem extends HomelandExchangeChooseItemSkin {}
/** A piece to select, or an empty slot. */
export class HomelandExchangeChooseItem extends ItemRenderer<Candidate> {
  protected override dataChanged(): void {
    // The count is renamed, because count is already a function of this module.
    const { id, count: number = 1, isSelect, isSingle, lockLv = 0, isAlways, haveCount } = this.data;
    this.emptyImg.visible = !id;
    this.itemIcon.visible = !!id;
    if (id)
      this.itemIcon.data = { id, count: number, state: isSelect && !isSingle ? 'get' : 'normal', blockClick: true };
    this.selectImg.visible = !!isSelect && !!isSingle;
    this.alwaysGr.visible = !!isAlways;
    this.lockGr.visible = lockLv > 0;
    this.lockLab.text = text(FROM_LEVEL, lockLv);
    // Undefined and 0 differ here: without a value the label is hidden, while 0 is displayed in
    // red.
    this.haveLab.visible = haveCount !== undefined;
    this.haveLab.text = `${text(HAVE)}${haveCount ?? 0}`;
    this.haveLab.textColor = haveCount ? GREEN : RED;
  }
}

export interface HomelandExchangeChooseView extends HomelandExchangeChooseViewSkin {}
/** The player selects one piece that he wants, or up to eight that he offers. */
export class HomelandExchangeChooseView extends BaseEuiView {
  private chosen: number[] = [];
  private isSingle = true;
  /**
   * Receives the ids when the player has decided; closing the view in another way does not call
   * it.
   */
  private done: ((ids: number[]) => void) | null = null;
  /**
   * Quality to which the list is restricted; 0 shows every permitted quality.
   */
  private quality = 0;
  private excluded = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.list, ({ item }: { item: Candidate }) => this.tap(item));
    this._AddClick(this.confirmBtn, () => this.answer(this.chosen));
    this._AddClick(this.sortBtn, this.chooseQuality);
    this._AddClick(this.drawBtn, () => openWindow('HomelandRaffleView'));
  }

  protected override OnOpen(
    chosen: number[],
    isSingle: boolean,
    done: (ids: number[]) => void,
    quality = 0,
    excluded = 0,
  ): void {
    // Sets the five fields anew at each opening, with 0 for an omitted quality or excluded piece,
    // so no filter of an earlier opening remains.
    Object.assign(this, { chosen, isSingle, done, quality, excluded });
    this.commonWin.Title = text(APPLY);
    this.noteLab.text = text(isSingle ? ONE : SEVERAL);
    // A single piece is answered by the tap itself, so it needs no confirm button or counter. The
    // quality menu is offered in that mode alone, since for several pieces the caller fixes the
    // quality.
    this.confirmBtn.visible = this.countLab.visible = !isSingle;
    this.sortBtn.visible = isSingle;
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private chooseQuality(): void {
    const best = GameModules.Config.HomelandBaseConfig?.exchangeQuality ?? 0;
    // The menu answers with an index into this very array, so its order must match the entries. If
    // best is 4, it holds 0, 2, 3 and 4, and index 2 means quality 3.
    const qualities = [0, ...QUALITIES.filter((quality) => quality <= best)];
    openDropDown(this.sortBtn, {
      list: new PopupList(),
      host: this,
      entries: qualities.map((quality) => ({ textFlow: parseMarkup(nameOf(quality)) })),
      selected: Math.max(0, qualities.indexOf(this.quality)),
      choose: (index) => {
        this.quality = qualities[index];
        // The new list may be much shorter, so it starts at the top again.
        this.list.scrollV = 0;
        this.refresh();
      },
    });
  }

  private answer(ids: number[]): void {
    this.done?.(ids);
    this.CloseSelf();
  }

  /**
   * Rebuilds the rows from the current filter. For the wanted piece the list includes pieces the
   * player lacks, with their locks; for given pieces it holds those he has. In both cases the
   * building must be marked for display and the quality must not exceed exchangeQuality.
   */
  private refresh(): void {
    const best = GameModules.Config.HomelandBaseConfig?.exchangeQuality ?? 0;
    // Storage holds text, so the id is converted to a string for the comparison below.
    const last = storage.getItem(`${getUserSerialInfo()}HomelandAlwaysExchange`);
    const rows = GameModules.FashionModel.GetSortItemList(PIECE)
      .filter((id) => id !== this.excluded && (this.isSingle || count(id) > 0) && !!buildingOf(id)?.isShow)
      .map((id) => ({ id, quality: QualityUtil.getItemQualityById(id) }))
      .filter(({ quality }) => quality <= best && (!this.quality || quality === this.quality))
      .map(({ id, quality }) => ({
        ...{ id, quality, count: count(id), isSingle: this.isSingle },
        ...{ isSelect: this.chosen.includes(id), isAlways: String(id) === last },
        lockLv: this.isSingle ? lockOf(id) : 0,
      }))
      .sort(
        (a, b) =>
          Number(b.isAlways) - Number(a.isAlways) ||
          Number(a.lockLv > 0) - Number(b.lockLv > 0) ||
          a.quality - b.quality ||
          a.id - b.id,
      );
    this.emptyGr.visible = !rows.length;
    this.sortBtn.label = this.quality ? QualityUtil.getQualityName(this.quality) : text(ALL);
    this.countLab.text = `(${this.chosen.length}/${HomelandConst.EXCHANGE_CHOOSE_COUNT})`;
    this.countLab.textColor = this.chosen.length ? DARK : RED;
    this.list.updateData(rows);
  }

  private tap({ id, lockLv }: Candidate): void {
    if (lockLv) return;
    if (this.isSingle) {
      this.answer([id]);
      return;
    }
    // Removal is checked before the limit, so a full selection can still be reduced. The array is
    // replaced rather than changed, which leaves the one passed in by the caller untouched.
    if (this.chosen.includes(id)) this.chosen = this.chosen.filter((other) => other !== id);
    else if (this.chosen.length >= HomelandConst.EXCHANGE_CHOOSE_COUNT) tip(TOO_MANY);
    else this.chosen = [...this.chosen, id];
    this.refresh();
  }
}

export interface HomelandExchangeTipsView extends HomelandExchangeTipsViewSkin {}
/** Confirmation of an offer before it is published in the guild. */
export class HomelandExchangeTipsView extends BaseEuiView {
  /**
   * Action that follows consent; the cancel button closes the view without calling it.
   */
  private done: (() => void) | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.confirmBtn, () => {
      this.done?.();
      this.CloseSelf();
    });
  }

  protected override OnOpen(pieces: readonly number[], done: () => void): void {
    this.done = done;
    this.commonWin.Title = text(CONFIRM);
    this.list.updateData(pieces.map(one));
  }
}

// ---- an offer of another player

export interface HomelandExchangeConfirmView extends HomelandExchangeConfirmViewSkin {}
/**
 * Shows another player's offer, in which the player picks the one piece he gets in return for the
 * wanted one.
 */
export class HomelandExchangeConfirmView extends BaseEuiView {
  private offer: Exchange | null = null;
  /**
   * -1 as long as nothing is selected; confirm then asks for a choice instead of sending.
   */
  private choice = -1;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.confirmBtn, this.confirm);
    this._AddItemClick(this.list, ({ item }: { item: Candidate }) => {
      // A tap on a locked piece leaves the earlier choice in place.
      if (!item.lockLv) this.choice = item.id;
      this.refresh();
    });
    // Sending does not close the view; this message does.
    this.observe(MessageDef.GUILD_EXCHANGE_SECESS, this.CloseSelf);
  }

  protected override OnOpen(offer: Exchange): void {
    this.offer = offer;
    this.commonWin.Title = text(TAKE);
    // Locked pieces cannot be selected.
    const free = offer.exchanges.filter((id) => !lockOf(id));
    // If the offer has just one piece and it is not locked, there is nothing to choose and it is
    // selected in advance. With several pieces, or a locked one, the choice stays open.
    if (offer.exchanges.length === 1 && free.length) this.choice = free[0];
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private refresh(): void {
    const { offer } = this;
    if (!offer) return;
    this.wantedIcon.data = one(offer.itemId);
    const { dbid, name, level, avatar, avatarFrame } = offer.summary;
    this.nameLab.text = name;
    this.headItem.data = { playerId: dbid, lv: level, avatar, frame: avatarFrame };
    // Remaining exchanges and the limit: with a limit of 3 and 1 used, this shows 2/3. If the
    // limit is below the number already used, the lower bound of 0 avoids a negative value.
    this.leftLab.textFlow = parseMarkup(
      text(LEFT, `${Math.max(0, most() - model().getTodayExchangeCount())}/${most()}`),
    );
    // Unlike the choose view, this sets haveCount, so the cells also tell how many of the piece
    // the player already has, including 0.
    const cells = offer.exchanges.map(
      (id): Candidate => ({
        ...{ id, isSelect: id === this.choice, isSingle: true },
        ...{ lockLv: lockOf(id), haveCount: count(id) },
      }),
    );
    this.list.updateData(cells);
  }

  private confirm(): void {
    const { offer, choice } = this;
    if (!offer) return;
    // The limit is checked again, because it may have been reached since the view was opened.
    // After that come the choice and the possession of the wanted piece, and the request is sent
    // once the last question is answered.
    if (isUsedUp()) tip(USED_UP);
    else if (choice < 0) tip(NOTHING_CHOSEN);
    else if (GameModules.ItemModel.checkItemEnough(offer.itemId, 1))
      askInTurn([{ text: text(SURE) }], () => GameModules.AllianceModel.sendExchange(offer.uid, offer.itemId, choice));
  }
}
