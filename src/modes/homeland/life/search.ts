/*
 * Shows a window that finds homes in the prosperity ranking by owner name and server. The ranking
 * is requested once and kept, and the filtering is done here: the search button and the server
 * list only run the filter again over the kept entries. The ranking arrives through a message, so
 * the window subscribes before its first search. Visiting a result dispatches a close message that
 * this window listens for as well.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../../ui/popups/lists/PopupList';
import { HomelandMessageDef } from '../HomelandMessageDef';
import type { HomeRankEntry } from '../messages';

const TITLE = 30107035; // 寻访家园
const LEVEL = 30107036; // 家园等级
const PROSPERITY = 30107037; // 繁荣度

/**
 * A function, so that the text is looked up at each use and not once when the module loads.
 */
const allServers = (): string => say('全部区服');

export interface HomelandSearchItem extends HomelandSearchItemSkin {}
/** A home in the search results. */
export class HomelandSearchItem extends ItemRenderer<HomeRankEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.visitBtn.addClickEvent(() =>
      GameModules.HomelandModel.sendPlayerHomelandLayout(this.data.dbid, () =>
        dispatch(HomelandMessageDef.HOMELAND_CLOSE_RANK_LIKE_LOG_PANEL),
      ),
    );
  }

  protected override dataChanged(): void {
    // A home without a level is shown with level 0.
    const { dbid, name, level, avatar, avatarUrl, avatarFrame, homeLv = 0, score } = this.data;
    this.headItem.data = { playerId: dbid, lv: level, avatar, avatarurl: avatarUrl, frame: avatarFrame };
    this.nameLab.text = name;
    this.levelLab.text = `${text(LEVEL)} ${homeLv}`;
    this.scoreLab.text = `${text(PROSPERITY)} ${score}`;
  }
}

export interface HomelandSearchView extends HomelandSearchViewSkin {}
/** Searches the ranking of homes by the owner's name. */
export class HomelandSearchView extends BaseEuiView {
  /**
   * Undefined until a ranking has arrived, whereas an empty array means that one arrived without
   * entries. The search method relies on this difference to decide whether to send a request.
   */
  private homes: readonly HomeRankEntry[] | undefined;
  /** An empty text includes all servers. */
  private server = '';

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.serverBtn.labelDisplay!.scaleMaxWidth = 180;
    this._AddClick(this.searchBtn, this.search);
    this._AddClick(this.serverBtn, this.chooseServer);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.observe(HomelandMessageDef.HOMELAND_CLOSE_RANK_LIKE_LOG_PANEL, this.CloseSelf);
    this.observe(MessageDef.HOMELAND_PROSPERITY_RANK_UPDATE, (ranking) => {
      // An update without a ranking leaves homes untouched. If it is still undefined, the next
      // press of the search button sends a new request.
      if (!ranking) return;
      this.homes = ranking.ranklist ?? [];
      this.show();
    });
    this.search();
  }

  /** If the ranking is missing, requests it again. */
  private search(): void {
    if (this.homes) this.show();
    else GameModules.HomelandModel.sendGetProsperityRankInfo();
  }

  private chooseServer(): void {
    // The Set removes duplicates, and flatMap drops homes without a server name because they yield
    // an empty array. Homes on A, A and no server give two entries: the empty text and A.
    const servers = ['', ...new Set((this.homes ?? []).flatMap(({ serverName }) => serverName || []))];
    const list = new PopupScrollList();
    list.scroll.minWidth = 264;
    // The chosen server may be absent from a newer ranking. indexOf then gives -1, which Math.max
    // turns into 0, the entry for all servers.
    openDropDown(this.serverBtn, {
      list,
      host: this,
      entries: servers.map((name) => ({ textFlow: [{ text: name || allServers() }] })),
      selected: Math.max(0, servers.indexOf(this.server)),
      // The index points into the servers array built above, so the entries must keep its order.
      choose: (index) => {
        this.server = servers[index];
        // Goes back to the top, since the new result may be shorter than the current scroll
        // offset.
        this.list.scrollV = 0;
        this.show();
      },
    });
  }

  private show(): void {
    // Case and outer spaces are ignored, and a part of the name is enough: " Ann " finds "Joanna".
    // An empty input matches each name, because every string includes the empty one.
    const wanted = this.nameInput.text.trim().toLowerCase();
    this.serverBtn.label = this.server || allServers();
    const found = (this.homes ?? []).filter(
      ({ name, serverName }) => name.toLowerCase().includes(wanted) && (!this.server || serverName === this.server),
    );
    this.list.updateData(found);
    this.emptyGr.visible = !found.length;
  }
}
