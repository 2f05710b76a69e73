/*
 * Draws the player's own guild as a sortable list of members. The panel keeps the members and the
 * chosen order, and each change of either ends in `draw`, which sorts and passes the rows to the
 * list. `updateInfo` resets the order, while `refresh` keeps it. A row builds its portrait data
 * with `faceOf`, follows donation updates by itself while it is on the stage, and reports a tap on
 * its menu button through the message bus.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type Image } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import type { PlayerDetailData } from '../../ui/people/PlayerIcon';
import type { Member } from './messages';
import { SortBy, sorted } from './order';
import { Identity } from './rules';

const BADGES: Partial<Record<Identity, string>> = {
  [Identity.Leader]: 'xmxx_bm_mengzhu',
  [Identity.Deputy]: 'xmxx_bm_fumengzhu',
};

interface Face extends PlayerDetailData {
  identity?: Identity;
}

/**
 * Renames the fields of a member to those that the portrait expects, and adds the identity for the
 * badge.
 */
export const faceOf = (member: Member): Face => {
  const { playerid: playerId, level: lv, avatar, avatarurl, avatarFrame: frame, identity } = member;
  return { playerId, lv, avatar, avatarurl, frame, identity };
};

export interface AllianceSportsHead extends AllianceSportsHeadSkin {}
/** A member's portrait with his rank in the guild. */
export class AllianceSportsHead extends ItemRenderer<Face> {
  protected override dataChanged(): void {
    this.headItem.data = this.data;
    // Without data or identity the lookup uses None, which has no badge, so a reused portrait
    // hides the badge of its previous member.
    const badge = BADGES[this.data?.identity ?? Identity.None];
    this.badgeImg.visible = !!badge;
    if (badge) this.badgeImg.source = badge;
  }
}

export interface AlliancePlayerCell extends AlliancePlayerCellSkin {}
/** Row of a member. Higher ranks see more actions. */
export class AlliancePlayerCell extends ItemRenderer<Member> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // `this.data` is read at the tap, so a reused row reports the member it shows now.
    this.moreBtn.addClickEvent(() =>
      MessageCenter.ins().dispatchImmediate(MessageDef.GUILD_CHECK_MORE, this.moreBtn, this.data),
    );
  }

  override onEnter(): void {
    super.onEnter();
    MessageCenter.ins().addListener(MessageDef.GUILD_DONATE_UPDATE, this.showDonation, this);
  }

  override onExit(): void {
    super.onExit();
    // Matches the listener added in onEnter with `this` as its owner; without this call, a removed
    // row would still react to donations.
    MessageCenter.ins().removeAll(this);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { playerid, playername, kungfuId, identity, power, logouttime } = this.data;
    this.playerName.data = { nameStr: playername, job: kungfuId };
    this.headItem.data = faceOf(this.data);
    this.timeItem.data = { time: logouttime };
    this.powerCell.setValue(power);
    const isMe = playerid === GameModules.ActorModel?.actorID;
    // A smaller number is a higher rank. With identity 1, the player sees the button for 2, but
    // not for 1 or 0.
    this.moreBtn.visible = !isMe && GameModules.AllianceModel.getIdentity() < identity;
    this.showDonation();
  }

  private showDonation(): void {
    if (!this.data) return;
    // The model comes first because a donation can change it after the row got its data. The row's
    // own data is the fallback, and a missing amount counts as 0.
    const { weekdonate = 0 } = GameModules.AllianceModel.getMemberInfoByID(this.data.playerid) ?? this.data;
    this.donateLab.text = String(weekdonate);
  }
}

export interface AlliancePlayerListPanel extends AlliancePlayerListPanelSkin {}
/** All members, sortable by the player. */
export class AlliancePlayerListPanel extends Component {
  private members: readonly Member[] = [];
  private sortType = SortBy.Rank;
  private isFlipped = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The tab's position plus 1 is its SortBy value: name 1, time 2, contribution 3. `draw` counts
    // the arrows in the same way, so tabs, arrows and enum must keep matching.
    for (const [i, tab] of [this.nameTab, this.timeTab, this.contributeTab].entries())
      tab.addClickEvent(() => this.sortBy(i + 1));
  }

  /** Resets the sort order for a new list. */
  updateInfo(members: readonly Member[]): void {
    this.sortType = SortBy.Rank;
    this.isFlipped = false;
    this.refresh(members);
  }

  /** Shows the same members with new data. */
  refresh(members: readonly Member[]): void {
    this.members = members;
    this.draw();
  }

  private sortBy(type: SortBy): void {
    // The first tap on another tab gives true, a second tap on the same tab false, a third true
    // again.
    this.isFlipped = type === this.sortType ? !this.isFlipped : true;
    this.sortType = type;
    this.draw();
  }

  private draw(): void {
    for (const [i, arrow] of ([this.nameArrow, this.timeArrow, this.contributeArrow] as Image[]).entries())
      arrow.rotation = this.isFlipped && this.sortType === i + 1 ? 180 : 0;
    const members = sorted(this.members, this.sortType, this.isFlipped, GameServer.serverTimeMilli);
    // The playerid identifies a row independently of its position, which changes with the order.
    this.list.replaceRows(members, ({ playerid }) => playerid);
  }
}
