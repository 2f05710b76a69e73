/*
 * Shows a tabbed window with two rankings of homes and a log of players who liked the player's
 * home, plus a small popup that confirms a like. The tabs share one cycle: on opening they
 * subscribe to an update message, then ask HomelandModel for the data, and the message handler
 * fills the tab. A visit started from a log row ends in a dispatched message, on which the tabbed
 * window closes itself.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { escapeMarkup, parseMarkup } from '../../../engine';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { HomelandMessageDef } from '../HomelandMessageDef';
import type { HomeRanking, LikeRecord } from '../messages';

const PROSPERITY = 30107045; // 繁荣榜
const LIKES = 30107046; // 点赞榜
const LOG = 30107047; // 点赞记录
const LIKED = 30107096; // 你为{0}的家园点了赞
const LIKED_BACK = 30107007; // 今天已经回赞过了
const LIKES_USED_UP = 30107108; // 今日点赞次数已用完

/** Adds the player's rank to a ranking of the server. */
function withPlace(ranking: HomeRanking): HomeRanking & { rank: number } {
  // The default replaces an undefined list, because findIndex below needs an array.
  const { ranklist = [] } = ranking;
  // findIndex gives -1 for a player who is not listed, so rank 0 means "not ranked", while a
  // player at index 4 gets rank 5.
  return { ...ranking, ranklist, rank: ranklist.findIndex(({ dbid }) => dbid === GameModules.ActorModel.actorID) + 1 };
}

/**
 * Merges with the class of the same name, which gives it the skin's parts as typed members. It
 * emits no code, so the parts must be set at runtime before they are used.
 */
export interface HomelandRankScoreRankPanel extends HomelandRankScoreRankPanelSkin {}
export class HomelandRankScoreRankPanel extends BaseView {
  protected override OnOpen(): void {
    this._AddClick(this.searchBtn, () => openWindow('HomelandSearchView'));
    // Subscribes before the request below, so that even an answer dispatched at once reaches the
    // board. The player's own prosperity is read when the message arrives, not when the tab opens.
    this.observe(MessageDef.HOMELAND_PROSPERITY_RANK_UPDATE, (ranking) =>
      this.board.show(withPlace(ranking) as never, {}, GameModules.HomelandModel.getProsperityNum()),
    );
    GameModules.HomelandModel.sendGetProsperityRankInfo();
  }
}

export interface HomelandRankLikeRankPanel extends HomelandRankLikeRankPanelSkin {}
export class HomelandRankLikeRankPanel extends BaseView {
  protected override OnOpen(): void {
    // The same order as in the prosperity tab: listen first, then request. The like count is read
    // anew at each update.
    this.observe(MessageDef.HOMELAND_LIKE_RANK_UPDATE, (ranking) =>
      this.board.show(withPlace(ranking) as never, {}, GameModules.HomelandModel.getHomelandLikeCount()),
    );
    GameModules.HomelandModel.sendGetLikeRankInfo();
  }
}

export interface HomelandRankLikeLogItem extends HomelandRankLikeLogItemSkin {}
/** A player who liked the home. */
export class HomelandRankLikeLogItem extends ItemRenderer<LikeRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const model = GameModules.HomelandModel;
    // Reads this.data at the tap, since a renderer can be given another record after its creation.
    // The close message is sent from the model's callback and not right after the request.
    this.visitBtn.addClickEvent(() =>
      model.sendPlayerHomelandLayout(this.data.summary.dbid, () =>
        dispatch(HomelandMessageDef.HOMELAND_CLOSE_RANK_LIKE_LOG_PANEL),
      ),
    );
    this.likeBtn.addClickEvent(() => {
      const { dbid } = this.data.summary;
      // The check for this player comes before the daily limit, so someone who has used up all
      // likes is still told that this one was already returned.
      if (model.getIsLike(dbid)) tip(LIKED_BACK);
      else if (model.getIsLikeLimit()) tip(LIKES_USED_UP);
      else model.sendHomelandLike(dbid, true);
    });
  }

  protected override dataChanged(): void {
    const { summary, time } = this.data;
    const { dbid, name, level, avatar, avatarUrl, avatarFrame } = summary;
    this.headItem.data = { playerId: dbid, lv: level, avatar, avatarurl: avatarUrl, frame: avatarFrame };
    this.nameLab.text = name;
    this.timeItem.data = { time } as never;
    const isReply = GameModules.HomelandModel.getIsLike(dbid);
    // A player who has been liked gets ui_ptlq_bm_dianzan02_2, another one ui_ptlq_bm_dianzan01_2.
    // Both states are set each time, because the row may have shown another player before.
    this.likeBtn.icon = `ui_ptlq_bm_dianzan0${isReply ? 2 : 1}_2`;
    this.replyLab.visible = isReply;
  }
}

export interface HomelandRankLikeLogPanel extends HomelandRankLikeLogPanelSkin {}
/** The latest likes of the player's home. */
export class HomelandRankLikeLogPanel extends BaseView {
  protected override OnOpen(): void {
    this.observe(MessageDef.HOMELAND_LIKE_RECORD_UPDATE, (records) => {
      // An update without records leaves the list as it is, while an empty array clears it and
      // shows emptyGr.
      if (!records) return;
      this.emptyGr.visible = !records.length;
      // Sorts a copy, because sort works in place and the array belongs to the sender. The newest
      // comes first: times 10, 30, 20 are listed as 30, 20, 10.
      this.list.updateData([...records].sort((a, b) => b.time - a.time));
    });
    GameModules.HomelandModel.requestLikeRecord();
  }
}

/** Rankings of homes by prosperity and likes, and the list of players who liked the player's home. */
export class HomelandRankMainView extends TabPopup {
  protected override pages(): SystemPage[] {
    return [
      { page: HomelandRankScoreRankPanel, name: text(PROSPERITY) },
      { page: HomelandRankLikeRankPanel, name: text(LIKES) },
      { page: HomelandRankLikeLogPanel, name: text(LOG) },
    ];
  }

  protected override initUI(): void {
    super.initUI();
    // Rows of the like log and of the home search both dispatch this message, so a visit from
    // either place closes this window too.
    this.observe(HomelandMessageDef.HOMELAND_CLOSE_RANK_LIKE_LOG_PANEL, this.CloseSelf);
  }
}

export interface HomelandClickLikePopPanel extends HomelandClickLikePopPanelSkin {}
/** Confirms that the player has liked a home. */
export class HomelandClickLikePopPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
  }

  protected override OnOpen(name = ''): void {
    // Escapes the name before it goes into the markup text. Otherwise characters in a player's
    // name could be parsed as markup.
    this.wordsLab.textFlow = parseMarkup(text(LIKED, escapeMarkup(name)));
  }
}
