/*
 * Lists blocked players page by page and lets the owner unblock them. The ids come from ChatModel,
 * while names and avatars may have to be requested separately. Opening and scrolling raise the
 * number of shown rows, and update messages rebuild the list with that number unchanged.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Event } from '../../../engine';

const TITLE = 30107160; // 屏蔽名单
const GET_BLOCK_PLAYER_LIST_LIMIT = 20;
/** Scroll position from which the next page is loaded, as a share of the height. */
const NEAR_END = 0.7;

export interface HomelandMessageBoardBlockItem extends HomelandMessageBoardBlockItemSkin {}
/** A player whose messages are blocked. */
export class HomelandMessageBoardBlockItem extends ItemRenderer<{ dbId: string; idx: number }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads the data at the time of the click, because the row may have been given another player
    // since the handler was added.
    this.cancelBtn.addClickEvent(() => GameModules.ChatModel.sendBlockPlayer(this.data.dbId, false));
  }

  protected override dataChanged(): void {
    const { dbId } = this.data;
    const info = GameModules.ChatModel.getPlayerBaseInfo(dbId);
    // Details may not be known yet; hiding the group avoids showing those of a previous player.
    this.infoGr.visible = !!info;
    if (!info) return;
    const { name, power, level, avatar, avatarFrame } = info;
    this.nameLab.text = name;
    this.powerLab.text = CommonUtils.overLengthPower(power);
    this.headItem.data = { playerId: dbId, lv: level, avatar, frame: avatarFrame };
  }
}

export interface HomelandMessageBoardBlockView extends HomelandMessageBoardBlockViewSkin {}
/** The players blocked by the owner of the message board. More are loaded while scrolling. */
export class HomelandMessageBoardBlockView extends BaseEuiView {
  /** Number of displayed rows. */
  private showCount = 0;
  /** Players whose data was requested. */
  private readonly asked = new Set<string>();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.scroller.addEventListener(Event.CHANGE, this.loadMore, this);
    this.observe(MessageDef.HOMELAND_BLOCK_LIST_UPDATE, this.refresh);
    this.observe(MessageDef.CHAT_BLOCK_PLAYER_UPDATE, this.refresh);
    this.observe(MessageDef.HOMELAND_VISIT_OTHER_PLAYER, this.CloseSelf);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    // Zero makes loadMore skip its scroll test, so the first page is loaded at once.
    this.showCount = 0;
    this.loadMore();
  }

  /**
   * Requests missing details at most once per player for this view. Ids are marked before sending,
   * so a refresh in the meantime does not ask again.
   */
  private refresh(): void {
    const chat = GameModules.ChatModel;
    const all = chat.getBlockList();
    const shown = all.slice(0, this.showCount);
    const unknown = shown.filter((id) => !this.asked.has(id) && !chat.getPlayerBaseInfo(id));
    for (const id of unknown) this.asked.add(id);
    if (unknown.length) chat.sendGetBlockPlayerList(unknown);
    this.emptyGr.visible = !all.length;
    this.list.replaceRows(
      shown.map((dbId, idx) => ({ dbId, idx })),
      ({ dbId }) => dbId,
    );
  }

  /**
   * With a content height of 1000 and a visible height of 400, the way is 600 and the next page
   * comes from position 420. For 45 players the count goes 20, 40, 60 and then stops; slicing
   * copes with the excess.
   */
  private loadMore(): void {
    const { length } = GameModules.ChatModel.getBlockList();
    const way = this.list.contentHeight - this.scroller.height;
    if (this.showCount && (this.showCount >= length || this.list.scrollV < NEAR_END * way)) return;
    this.showCount += GET_BLOCK_PLAYER_LIST_LIMIT;
    this.refresh();
  }
}
