/*
 * Draws the guild's ground: its buildings, some online or offline members as figures, the chat and
 * a card with the guild's data. PLACES describes the buildings by number, and the position of an
 * item in the panel's list gives that number, which leads to its picture, window, red dot and
 * countdown. The panel sets up the items once, then redraws from AllianceModel on opening and on
 * guild messages. Messages about hunting and battle refresh just the countdown of the building
 * concerned.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import type { RedNode } from '../../core/red/treeTexts';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameServer } from '../../net/clock/GameServer';
import { unlocked } from '../../ui/entries';
import { showPlayer } from '../../ui/people/PlayerIcon';
import { openWindow, showWayTo } from '../../ui/windows';
import type { Member } from './messages';
import { capacity } from './rules';

const TITLE = 30030700; // 仙盟
const LEVEL = 30020022; // 等级 {0}
const [WORLD, ALL_WORLDS] = [0, 3];
const LINES = 3;

interface Place {
  /** Picture with its name. */
  plate: string;
  window?: ClassName;
  dot?: RedNode;
  /** End of the current event there, in ms. */
  end?(): number;
  /** Whether the operator offers it. */
  isOffered?(): boolean;
}

/** Buildings of the guild. Those without a window are hidden. */
const PLACES: Readonly<Record<number, Place>> = {
  1: { plate: 'xmrk_bm_xmdt', window: 'AllianceInfoView', dot: 'GuildInfo' },
  2: { plate: 'xmrk_bm_xmkj' },
  3: { plate: 'xmrk_bm_xmz' },
  4: { plate: 'xmrk_bm_xmxz', window: 'AllianceAssistPanel', dot: 'GuildAssistIcon' },
  5: {
    plate: 'xmrk_bm_xmsl',
    window: 'AllianceHuntingMainWin',
    dot: 'GuildHuntingIcon',
    // A function rather than a value, so that each call of showEnd gets the model's current time
    // and not the one at loading.
    end: () => GameModules.AllianceModel.getAllianHuntingEndTime(),
  },
  6: { plate: 'xmrk_bm_xmrw', window: 'AllianceTaskPanel', dot: 'GuildTaskIcon' },
  7: { plate: 'xmrk_bm_xmlc', window: 'AllianceBlessPanel', dot: 'GuildBlessIcon' },
  8: { plate: 'xmrk_bm_xmsd', window: 'AllianceShopPanel', dot: 'GuildShopIcon' },
  9: {
    plate: 'xmrk_bm_xmz',
    window: 'AllianceGuildBattlePanel',
    dot: 'GuildBattle',
    end: () => GameModules.AllianceModel.getGuildBattleEndTime(),
    // Just the number 0 switches the battle off; a missing parameter leaves it on.
    isOffered: () => AppInfo.params.guildBattle !== 0,
  },
};

export interface AllianceEntranceItem extends AllianceEntranceItemSkin {}
/** A building of the guild. */
export class AllianceEntranceItem extends Component {
  /**
   * Begins as the first building, so that the other methods find a place even before init.
   */
  private place: Place = PLACES[1];

  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.baseGroup);
    this.addClickEvent(() => {
      GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3');
      if (this.place.window) openWindow(this.place.window);
    });
  }

  init(type: number): void {
    // An unknown number gives an empty place: it gets the plate of the first building and, having
    // no window, is hidden.
    this.place = PLACES[type] ?? {};
    const { plate = PLACES[1].plate, window, isOffered } = this.place;
    this.plateImg.source = plate;
    this.houseImg.source = `guild_house_${type}`;
    // A place without isOffered yields undefined here and counts as offered; an explicit false
    // hides it.
    if (window && isOffered?.() !== false) showWayTo(this, window);
    else Util.setIncludeInLayoutVisible(this, false);
    this.showEnd();
  }

  showEnd(): void {
    // Places without an event count as ended at 0, which hides the time. The label gets a new end
    // only when it is shown.
    const end = this.place.end?.() ?? 0;
    this.timeGroup.visible = end > GameServer.serverTimeMilli;
    if (this.timeGroup.visible) this.timeLab.SetEndMilliTime(end);
  }

  get dot(): RedNode | undefined {
    return this.place.dot;
  }
}

export interface AllianceGuest extends AllianceGuestSkin {}
/** An online member in front of the hall. A tap shows his details. */
export class AllianceGuest extends ItemRenderer<Member> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => showPlayer(this.data?.playerid));
  }

  protected override dataChanged(): void {
    const { look, playername = '' } = this.data ?? {};
    // The panel gives surplus figures no data, and members may lack a look; both leave the figure
    // invisible.
    this.visible = !!look;
    if (!look) return;
    this.nameLab.text = playername;
    const { avatar } = this;
    // Set before the data, so that the callback is in place even if the figure loads at once. It
    // starts the standing animation in a loop.
    avatar.setLoadCallBack(() => avatar.setEntityAnimtion(0, 'm_stand_1', true));
    avatar.setData(GameModules.FashionModel.CreteShowDataByInfo(look));
  }

  protected override detached(): void {
    super.detached();
    // The figure is released together with its row and does not outlive it on the stage.
    this.avatar.Dispose();
  }
}

export interface AllianceEntrancePanel extends AllianceEntrancePanelSkin {}
/** The guild's ground, from where its members reach everything. */
export class AllianceEntrancePanel extends BaseEuiView {
  static override NEEDS_GUILD = true;
  static override IS_FULL = true;

  static override openCheck(isTold = true): boolean {
    // The unlock check comes first and may tell the player why he can't enter. The check for a
    // guild merely returns its result.
    if (!GameModules.UnlockSystem.isSystemUnlockTip(System.Guild, isTold)) return false;
    return GameModules.AllianceModel.isHaveAlliance();
  }

  private get items(): AllianceEntranceItem[] {
    const { hallItem, scienceItem, battleItem, assistItem, huntingItem } = this;
    // The order is part of the data: initUI turns the position plus 1 into the key of PLACES. The
    // hall, first, becomes 1, and guileBattleItem, ninth, becomes 9. Moving an item here would
    // give it another building's picture and window.
    return [hallItem, scienceItem, battleItem, assistItem, huntingItem, this.taskItem, this.blessItem].concat(
      this.shopItem,
      this.guileBattleItem,
    );
  }

  protected override initUI(): void {
    this.commonWin.Title = text(TITLE);
    for (const [i, item] of this.items.entries()) item.init(i + 1);
    this._AddClick(this.rankBtn, () => openWindow('AllianceRankView'));
    this._AddClick(this.chatItem, () => this.chatItem.openChat());
    this._AddClick(this.cardGroup, () => openWindow('AllianceInfoView'));
    this._AddClick(this.buffGroup, () => GameModules.AllianceModel.showTempleBuff());
    this.observe(MessageDef.Guild_Temple_Buff_Update, this.showBuff);
    this.observe(MessageDef.Guild_Boss_Info_Update, () => this.huntingItem.showEnd());
    for (const event of [MessageDef.GUILD_INFO_UPDATE, MessageDef.GUILD_VIEW_UPDATE]) this.observe(event, this.draw);
    this.observe(MessageDef.GUILD_Battle_UPDATE, () => this.guileBattleItem.showEnd());
  }

  protected override OnOpen(): void {
    this.chatItem.setData(unlocked(System.CrossServerChat) ? ALL_WORLDS : WORLD, LINES);
    this.draw();
    this.showBuff();
  }

  /** Shows the temporary blessing of the temple. */
  private showBuff(): void {
    const { AllianceModel: model } = GameModules;
    const end = model.getTempleBuffTime();
    // Both are needed: a blessing that is set, and an end still ahead. An expired one is hidden
    // even if its id remains.
    this.buffGroup.visible = model.getTempleBuffId() > 0 && end > GameServer.serverTimeMilli;
    if (this.buffGroup.visible) this.buffLab.SetEndMilliTime(end);
  }

  protected override initRedTarget(): void {
    // The dot comes from the place assigned by init, so the items must be set up first; before
    // that each would report the dot of building 1. Buildings 2 and 3 have none and are skipped.
    for (const item of this.items) if (item.dot) this.bindRedNode(RedTrees.GuildTree, item.dot, item.plateGroup);
  }

  protected override OnClose(): void {
    this.chatItem.clearData();
  }

  private draw(): void {
    const { AllianceModel: model, Config } = GameModules;
    const { allianceInfo: info } = model;
    // Without guild data the card stays as it is; the update messages observed above call this
    // method again.
    if (!info) return;
    const { name, icon, level, playercount } = info.summary;
    this.flagImg.source = model.getGuildIconById(icon);
    this.nameLab.text = name;
    this.levelLab.text = text(LEVEL, level);
    const members = model.getMemberList();
    // A member without a logout time, or with 0, counts as online.
    const there = members.filter(({ logouttime }) => !logouttime).length;
    const guests = members.filter(({ look }) => look);
    // The yard has a given number of figures: further guests are not shown, and figures left over
    // get undefined and hide. The comparison spares a figure whose member object is unchanged from
    // being loaded again.
    for (const [i, guest] of (this.yard.children as AllianceGuest[]).entries())
      if (guest.data !== guests[i]) guest.data = guests[i];
    this.membersLab.text = say('成员 {0}/{1}', playercount, capacity(Config, level));
    // At least 1 is shown, even while the member list is empty, since the player looking at it is
    // online himself.
    this.thereLab.text = say('{0}人在线', Math.max(1, there));
  }
}
