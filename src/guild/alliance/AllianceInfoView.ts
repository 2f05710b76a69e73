/*
 * Draws the player's guild and its members, and starts the actions of officers from there. The
 * data lives in AllianceModel: the window reads it, sends its requests through it and redraws when
 * a message arrives on the bus. Each reply with the member list redraws the summary too, because
 * the model corrects its member count and power from that list. Menus are built from entries
 * tagged with a permission, so they contain what the player's rank permits. While a menu is open,
 * replies leave the list alone.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { type Button, Component, escapeMarkup, system } from '../../engine';
import { Channel } from '../../social/chat/rules';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupScrollList2 } from '../../ui/popups/lists/PopupList';
import { askInTurn } from '../../ui/popups/warn/questions';
import { openWindow, showWayTo } from '../../ui/windows';
import { forMembers } from '../base/members';
import type { GuildInfo, Member } from './messages';
import { AbilityName, capacity, Identity, Right } from './rules';

const TITLE = 30030710; // 仙盟信息
const LEVEL = 30020022; // 等级 {0}
const DEMOTE = 30030752; // 卸任副盟主
const TRANSFER = 30030719; // 转让盟主
const ASK_LEAVE = 30030740; // 确定要退出仙盟吗？一小时内将不能申请别的仙盟。
const ASK_DISMISS = 30030741; // 确定要请这位道友离开仙盟吗？
const ASK_TRANSFER = 30030761; // 确定要把盟主之位转让给这位道友吗？
const NO_RIGHT = 30030744; // 你没有这项权限
const NO_POST = 30032733; // 副盟主之位已满
const RENAMING = 30801;
/** Time in ms between two looks at who is online. */
const CHECK = 30_000;

/** This host does not allow access to the clipboard. */
export const canCopy = (): boolean => system.runtime !== 'wechat';

export interface AllianceInfoCell extends AllianceInfoCellSkin {}
/** Summary of the guild: flag, name, level, power and notice. */
export class AllianceInfoCell extends Component {
  private id = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The id is read at the time of the click, so this one handler also fits a guild shown later.
    this.copyBtn.addClickEvent(() => void Util.copyToClipboard(String(this.id)));
    Util.setIncludeInLayoutVisible(this.copyBtn, canCopy());
  }

  updateInfo({ summary, notice, exp }: GuildInfo): void {
    const { Config, AllianceModel } = GameModules;
    const { id, name, icon, level, playercount, totalPower } = summary;
    this.id = id;
    this.nameLab.text = name;
    this.idLab.text = String(id);
    this.flagImg.source = AllianceModel.getGuildIconById(icon);
    this.membersLab.text = `${playercount}/${capacity(Config, level)}`;
    this.levelLab.text = text(LEVEL, level);
    this.powerCell.setValue(totalPower);
    this.noticeLab.text = notice || say('还没有公告');
    // A level without a row in the table, or with 0 in it, gives a full bar: 200 of 500 is drawn
    // as (200, 500), but a missing row as (1, 1). This also keeps 0 from being used as the
    // maximum.
    const needed = Config.GuildConfig?.[level]?.exp ?? 0;
    this.expBar.setProgress(needed ? exp : 1, needed || 1);
  }
}

interface Entry {
  /**
   * Decides whether the entry appears, and gives its text where `name` is missing.
   */
  right: Right;
  /** Text id, if it differs from the name of the permission. */
  name?: number;
  act: () => void;
}

export interface AllianceInfoView extends AllianceInfoViewSkin {}
/** The guild and its members, with the functions for officers. */
export class AllianceInfoView extends BaseEuiView {
  /**
   * AllianceModel.forget closes windows with this flag once the player has no guild.
   */
  static override NEEDS_GUILD = true;
  static override openCheck = forMembers;
  /**
   * Still set after the menu has closed, so test its `parent` to learn whether it is open, as
   * fetch does.
   */
  private menu: PopupScrollList2 | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.infoCell.flagBtn, this.changeFlag);
    this._AddClick(this.infoCell.renameBtn, this.rename);
    this._AddClick(this.infoCell.noticeGroup, this.changeNotice);
    this._AddClick(this.memberBtn, this.openMenu);
    this._AddClick(this.donateBtn, () => openWindow('AllianceDonateView'));
    this._AddClick(this.shareBtn, this.share);
    this.observe(MessageDef.GUILD_VIEW_UPDATE, this.drawAll);
    this.observe(MessageDef.GUILD_INFO_UPDATE, this.drawInfo);
    // The arrow function keeps arguments of the message from landing in `show`. The request behind
    // fetch does not send this message itself, so no loop starts.
    this.observe(MessageDef.GUILD_LIST_UPDATE, () => this.fetch());
    // This message carries the button and the member, which become the arguments of openMore.
    this.observe(MessageDef.GUILD_CHECK_MORE, this.openMore);
  }

  protected override OnOpen(): void {
    showWayTo(this.shareBtn, 'ShareSelectionView');
    // Summary and list first show what the model already has, so the window need not wait for the
    // reply to fetch.
    this.drawInfo();
    this.playerList.updateInfo(GameModules.AllianceModel.getMemberList());
    this.fetch();
    // The server does not tell who comes online or goes.
    this.AddTimer(CHECK, 0, () => this.refresh());
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.GuildTree, 'GuildApplyList', this.memberBtn);
    this.bindRedNode(RedTrees.GuildTree, 'GuildDonate', this.donateBtn);
  }

  private drawAll(): void {
    this.drawInfo();
    this.fetch();
  }

  private drawInfo(): void {
    const { allianceInfo } = GameModules.AllianceModel;
    if (allianceInfo) this.infoCell.updateInfo(allianceInfo);
  }

  /** Keeps the order that the player has chosen. */
  private refresh(): void {
    this.fetch((members) => this.playerList.refresh(members));
  }

  /**
   * `show` decides how the reply enters the list: by default it goes to updateInfo, while the
   * timer and a closed menu use the list's own refresh.
   */
  private fetch(show = (members: readonly Member[]): void => this.playerList.updateInfo(members)): void {
    GameModules.AllianceModel.sendGetPlayerList((members) => {
      // The reply can arrive after the window has closed.
      if (!this.isShow()) return;
      this.drawInfo();
      // The menu of a member stays beside him.
      if (!this.menu?.parent) show(members);
    });
  }

  private changeFlag(): void {
    if (GameModules.AllianceModel.isHaveAuthority(Right.Flag)) openWindow('AllianceChangeFlagView');
    else tip(NO_RIGHT);
  }

  private rename(): void {
    const { AllianceModel: model, UnlockSystem } = GameModules;
    if (!model.isHaveAuthority(Right.Rename)) tip(NO_RIGHT);
    else if (UnlockSystem.isSystemUnlockTip(RENAMING))
      openWindow('AllianceRenameView', (name, close) =>
        model.sendRename(name, () => {
          close();
          this.drawAll();
        }),
      );
  }

  private changeNotice(): void {
    const { AllianceModel: model, UnlockSystem } = GameModules;
    const notice = model.allianceInfo?.notice ?? '';
    // Without the permission, the player gets a window with the present notice instead of a tip.
    // For officers, the unlock condition of renaming also applies to the notice.
    if (!model.isHaveAuthority(Right.Notice)) openWindow('AllianceNoticeView', notice);
    else if (UnlockSystem.isSystemUnlockTip(RENAMING))
      openWindow('AllianceChangeNoticeView', notice, (words, close) =>
        model.sendChangeNotice(words, () => {
          close();
          this.drawAll();
        }),
      );
  }

  private share(): void {
    // Players of other worlds cannot join.
    GameModules.ShareModel?.sendShareData(Share.Guild, [], Channel.World);
  }

  /**
   * Puts the name, if there is one, on a line above the question. The caller must have escaped it,
   * as openMore does.
   */
  private ask(question: number, func: () => void, name?: string): void {
    askInTurn([{ text: name ? `${name}\n${text(question)}` : text(question) }], func);
  }

  private openMenu(): void {
    const { AllianceModel: model } = GameModules;
    this.choose(this.memberBtn, false, [
      { right: Right.Applications, act: () => openWindow('AllianceApplyForListView') },
      { right: Right.Leave, act: () => this.ask(ASK_LEAVE, () => model.sendQuitAlliance()) },
    ]);
  }

  private openMore(button: Button, { playerid, playername, identity }: Member): void {
    const { AllianceModel: model } = GameModules;
    const isMember = identity === Identity.Member;
    // Switches between two ranks: a normal member becomes a deputy, a deputy becomes a normal
    // member. Nothing is redrawn here; that follows from GUILD_VIEW_UPDATE, which the model sends
    // after a pushed change of rank.
    const appoint = (): void => {
      // Only an appointment needs a free post, so a demotion skips this test.
      if (isMember && model.isManagerPostEmpty()) tip(NO_POST);
      else model.sendSetIdentity(playerid, isMember ? Identity.Deputy : Identity.Member);
    };
    const dismiss = (): void => model.sendKickPlayer(playerid, () => this.isShow() && this.drawAll());
    const transfer = (): void => model.sendSetIdentity(playerid, Identity.Leader);
    const name = escapeMarkup(playername);
    this.choose(button, true, [
      { right: Right.Dismiss, act: () => this.ask(ASK_DISMISS, dismiss, name) },
      { right: Right.Deputies, name: isMember ? undefined : DEMOTE, act: appoint },
      { right: Right.Leadership, name: TRANSFER, act: () => this.ask(ASK_TRANSFER, transfer, name) },
    ]);
  }

  /** Opens a menu with the actions that the player may perform. */
  private choose(button: Button, up: boolean, all: Entry[]): void {
    const { AllianceModel: model } = GameModules;
    // The menu reports an index into this filtered array, not into `all`. If the first of three
    // entries is filtered out, index 0 runs the second one.
    const entries = all.filter(({ right }) => model.isHaveAuthority(right));
    // A player without any of these permissions gets no menu at all.
    if (!entries.length) return;
    const isRed = (right: Right) => right === Right.Applications && model.getMemberApplylist().length > 0;
    // Stored in the field so that fetch can see the open menu and hold back new rows.
    this.menu = new PopupScrollList2();
    openDropDown(button, {
      list: this.menu,
      host: this,
      entries: entries.map(({ right, name = AbilityName[right] ?? 0 }) => ({
        str: text(name),
        isRedPoint: isRed(right),
      })),
      selected: -1,
      choose: (index) => entries[index].act(),
      // While the menu was open, the list did not change.
      closed: () => this.refresh(),
      up,
    });
  }
}
WindowHelpId(32)(AllianceInfoView);
