/*
 * Shows a friends' room with its seats, spectators and mode, and sends what the player does there
 * to the race model. The model's `roomInfo` is the source of truth: room events and replies lead
 * to `draw`, which rebuilds the view from it instead of patching single parts. The view itself
 * keeps only passing state, such as the hidden room number, the button lock, the unfolded
 * spectator and a running share. What a player may do depends on being host, guest or spectator,
 * and the tap handlers check this again where the button stays visible.
 */
import { Share } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { text, tip } from '../../../core/text/words';
import { setGray } from '../../../core/ui/looks';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type Event, type ItemTapEvent, system, TouchEvent } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { platform } from '../../../launcher/host/platform';
import { UserWarn } from '../../../ui/popups';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { HorseRaceItemModePopupList } from '../../../ui/popups/lists/PopupList';
import { openWindow } from '../../../ui/windows';
import { HorseRaceRoomMode, MATCH_MUSIC, PlayerPreparedStatus, SEATS } from '../consts';
import { HorseRaceMessageDef } from '../events';
import type { RoomPlayer } from '../messages';
import { headOf, isMe, nameOf } from '../riders';

const START = 20075040; // 开始
const READY = 20075041; // 准备
const LEAVE = 20075075; // 确定要离开房间吗？
const KICK = 20075279; // 确定要请他离开吗？
const SPECTATORS = 20075296; // {0}/{1}
const HOST_STAYS = 20075301; // 房主不能观战
const IS_READY = 20075309; // 先取消准备，再去观战
const NO_BENCH = 20075310; // 观战席已满
const HOST_ONLY = 20075305; // 只有房主可以切换模式
/** Names of the modes, by `HorseRaceRoomMode`. */
const MODES = [20075303, 20075304]; // 普通模式 / 道具模式
const [SHOWN, HIDDEN, HIDDEN_NUMBER] = ['sm_pp_bm_kai_png', 'sm_pp_bm_guan_png', '******'];
/**
 * Number of spectator cells; places without a spectator are filled with null.
 */
const LISTED = 5;
const LOCK = 1000;
const INVITE = 'share/horserace_wx_im_card.png';
const CHANNEL = 16_000_030;

const race = () => GameModules.HorseRaceModel;

/** Asks for confirmation before removing a player or spectator, whose seat may change until the answer. */
function kick(id: string): void {
  const func = (): void => {
    // Looked up on confirmation, not when asking. A seated player is removed by seat; an id
    // without a seat gives a negative index, so the id itself is sent.
    const seat = race().findRoomIndexById(id);
    race().sendHorseRaceKick(seat < 0 ? id : seat);
  };
  UserWarn.ins().showCheckBox('HorseRaceKickPlayerTip', text(KICK), { func });
}

export interface HorseRaceSpectorHeadItem extends HorseRaceSpectorHeadItemSkin {}
/** A spectator, or a free spectator place without data. */
export class HorseRaceSpectorHeadItem extends ItemRenderer<RoomPlayer | null> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.kickBtn.addClickEvent(() => this.data && kick(this.data.dbid));
  }

  /**
   * Null data shows the free place. The remove button is hidden on each new assignment, since the
   * cell may now stand for someone else.
   */
  protected override dataChanged(): void {
    const { data } = this;
    this.noPlayerGp.visible = !data;
    this.hasPlayerGp.visible = !!data;
    this.kickBtn.visible = false;
    if (!data) return;
    this.headIcon.data = headOf(data);
    this.nameLab.text = nameOf(data);
    this.meTagImg.visible = isMe(data);
  }
}

export interface HorseRaceFriendMatchView extends HorseRaceFriendMatchViewSkin {}
/** The room in which friends wait for their race. */
export class HorseRaceFriendMatchView extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  private isNumberShown = true;
  /**
   * Blocks a second invitation until the running one has ended; the WeChat path does not use it.
   */
  private isSharing = false;
  /** True for a moment after a tap on one of the buttons for getting ready, which replace each other. */
  private isLocked = false;
  /** The spectator whose remove button is visible. */
  private unfolded: HorseRaceSpectorHeadItem | null = null;

  /**
   * The position in this array is the seat number used for room data, emojis and seat changes.
   */
  private get slots() {
    return [this.player1, this.player2, this.player3, this.player4];
  }

  protected override initUI(): void {
    this._AddClick(this.okBtn, () => this.prepare(PlayerPreparedStatus.PREPARED));
    this._AddClick(this.cancelBtn, () => this.prepare(PlayerPreparedStatus.NOT_PREPARED));
    this._AddClick(this.returnBtn, this.leave);
    this._AddClick(this.changeVisibleBtn, () => {
      this.isNumberShown = !this.isNumberShown;
      this.showNumber();
    });
    this._AddClick(this.copyBtn, () => void Util.copyToClipboard(`${race().roomInfo?.room ?? ''}`));
    this._AddClick(this.shardBtn, this.share);
    this._AddClick(this.imShareBtn, () => this.invite('invite'));
    this._AddClick(this.modeBtn, this.switchMode);
    this._AddClick(this.cardTypeBtn, () => void openWindow('HorseRaceCardShowMainView'));
    this._AddClick(this.emojiBtn, () => void openWindow('HorseRacePopupEmojiPanel', this.emojiBtn));
    this._AddClick(this.showSpectatorBtn, () => this.showBench(!this.spectorGp.visible));
    this._AddItemClick(this.spectorList, this.onSpectator);
    this._AddEvent(TouchEvent.TAP, this, ({ target }: TouchEvent) => {
      // A tap outside the unfolded cell folds it. Taps inside are left to the cell, so its remove
      // button can still be pressed.
      if (this.unfolded && !this.unfolded.contains(target as never)) this.fold();
    });
    for (const [seat, slot] of this.slots.entries()) {
      this._AddClick(slot.kickBtn, () => {
        // The player is read at the tap, because the seat may have changed hands since the handler
        // was added.
        const player = race().getPlayerInfoByIndex(seat);
        if (player) kick(player.dbid);
      });
      this._AddClick(slot.joinWatchBtn, this.watch);
      this._AddClick(slot.joinGameBtn, () => race().sendHorseRaceSwitchSeat(seat, () => this.draw()));
    }
  }

  protected override OnOpen(isInvitation = false): void {
    const on = HorseRaceMessageDef;
    for (const event of [
      on.HORSE_RACE_ON_ROOM_LEAVE,
      on.HORSE_RACE_ON_ROOM_OTHER_ENTER,
      on.HORSE_RACE_ON_PLAYER_STATUS_UPDATE,
      on.HORSE_RACE_ON_ROOM_SWITCH_SEAT,
      on.HORSE_RACE_ON_ROOM_SWITCH_MODE,
      on.HORSE_RACE_ON_SPECTATOR_ADD,
      on.HORSE_RACE_ON_SPECTATOR_LEAVE,
    ])
      this.observe(event, () => this.draw());
    // A seat number outside the four slots finds no slot and shows nothing.
    this.observe(on.HORSE_RACE_ON_ROOM_EMOJI, (seat, emoji) => this.slots[seat]?.playEmoji(emoji));
    this.showBench(false);
    this.showNumber();
    this.draw();
    GameModules.SoundManager?.playWindowBgm(this, MATCH_MUSIC);
    // On Douyin, opening through an invitation continues straight to the team invitation if the
    // launch parameters ask for creation.
    if (isInvitation && system.runtime === 'douyin' && GameModules.IMModel?.getIMParam().isIMCreate)
      this.invite('team_up');
  }

  /** Shows another room, after the player has followed an invitation in the chat. */
  protected override OnResume(): void {
    // The view may now stand for a different room, so the bench is closed and the number and seats
    // are read again.
    this.showBench(false);
    this.showNumber();
    this.draw();
  }

  // ---- what it shows

  private showNumber(): void {
    // Hiding replaces the number on screen; the copy button still copies the real one.
    this.roomIdLab.text = this.isNumberShown ? `${race().roomInfo?.room ?? ''}` : HIDDEN_NUMBER;
    this.changeVisibleBtn.source = this.isNumberShown ? SHOWN : HIDDEN;
  }

  private showBench(isShown: boolean): void {
    this.spectorGp.visible = isShown;
    this.benchArrow.scaleY = isShown ? -1 : 1;
  }

  private draw(): void {
    const room = race().roomInfo;
    // Replies and the unlock timer also call this, so it must tolerate a room that is gone or a
    // view that is not shown.
    if (!room || !this.isShow()) return;
    // Gives a list of fixed length in which null marks a free seat, so that an index stays equal
    // to its seat.
    const seats = Array.from({ length: SEATS }, (_, seat) => room.playerMap?.[seat] ?? null);
    // Null while the player has no seat, as for a spectator; the seat buttons below rely on that.
    const own = seats.find((player) => isMe(player)) ?? null;
    const { isSpector } = race();
    for (const [seat, slot] of this.slots.entries()) {
      const player = seats[seat];
      slot.updatePlayerInfo(player, seat);
      if (player) slot.setReady(player);
      slot.kickBtn.visible = !!own?.isHost && !!player && player !== own;
      slot.joinGameBtn.visible = isSpector && !player;
      // The first test matters: for a spectator both `player` and `own` are null on a free seat
      // and would compare as equal.
      slot.joinWatchBtn.visible = !!own && player === own;
      // Grey is just a look here. The tap still reaches `watch`, which explains that being ready
      // stands in the way.
      setGray(slot.joinWatchBtn, own?.status === PlayerPreparedStatus.PREPARED);
    }
    this.showButtons(own, seats);
    this.modeBtn.label = text(MODES[room.mode ?? HorseRaceRoomMode.NORMAL]);
    this.arrowImg.visible = !!own?.isHost;
    // Moves the label to the left to make room for the arrow that the host sees.
    this.modeBtn.labelDisplay.horizontalCenter = own?.isHost ? -22 : 0;
    this.emojiBtn.visible = !isSpector;
    this.showSpectators(room.spectators ?? []);
    const { runtime } = system;
    this.imShareBtn.source = `sm_js_icon_${runtime === 'wechat' ? 'weixin' : 'douyin'}fenxiang_png`;
    this.imShareBtn.visible =
      (runtime === 'wechat' || runtime === 'douyin') && !!GameModules.IMModel?.checkCanIMShare();
  }

  private showButtons(own: RoomPlayer | null, seats: readonly (RoomPlayer | null)[]): void {
    const isReady = own?.status === PlayerPreparedStatus.PREPARED;
    const others = seats.filter((player) => player && player !== own);
    // The host keeps this button as the start button, while a guest sees it until ready and then
    // gets the cancel button in its place.
    this.okBtn.visible = !!own && (!!own.isHost || !isReady);
    this.inviteLab.visible = !others.length;
    this.cancelBtn.visible = !!own && !own.isHost && isReady;
    this.okBtn.skinName = own?.isHost ? 'BtnYellow0Skin' : 'BtnNavyBlue0Skin';
    this.okBtn.label = text(own?.isHost ? START : READY);
    // The length test is needed because `every` is true for an empty list, which would let a host
    // start alone. With two guests of whom one is ready, starting stays disabled.
    const canStart = others.length > 0 && others.every((one) => one!.status === PlayerPreparedStatus.PREPARED);
    this.okBtn.enabled = !this.isLocked && (!own?.isHost || canStart);
    this.cancelBtn.enabled = !this.isLocked;
  }

  private showSpectators(spectators: readonly RoomPlayer[]): void {
    // The update below hands new data to the cells, which hides their remove buttons, so the
    // remembered cell must be dropped as well.
    this.unfolded = null;
    this.spectorList.updateData(Array.from({ length: LISTED }, (_, i) => spectators[i] ?? null));
    const most = GameModules.Config.HorseRaceBaseConfig?.spectatorLimitation ?? 0;
    this.spectorCntLab.text = text(SPECTATORS, spectators.length, most);
  }

  // ---- what the player does

  private prepare(status: PlayerPreparedStatus): void {
    // Locks before sending, so that a quick second tap does not hit the button that replaces the
    // first. The timer releases the lock whether or not a reply has come.
    this.lock(true);
    this.AddTimer(LOCK, 1, () => this.lock(false));
    race().sendHorseRacePrepare(status);
  }

  private lock(isLocked: boolean): void {
    this.isLocked = isLocked;
    // The lock takes effect through the enabled state that a redraw sets.
    this.draw();
  }

  private leave(): void {
    // The race may have started since the question.
    const func = (): void => race().leaveMatch();
    UserWarn.ins().showCheckBox('HorseRaceFriendMatchLeaveTip', text(LEAVE), { func });
  }

  private fold(): void {
    if (this.unfolded) this.unfolded.kickBtn.visible = false;
    this.unfolded = null;
  }

  /** The host's first tap shows the button that removes the spectator, and the next one hides it. */
  private onSpectator({ item, itemRenderer }: ItemTapEvent): void {
    const seat = race().findRoomIndexById(GameModules.ActorModel.actorID);
    const cell = itemRenderer as HorseRaceSpectorHeadItem;
    // Free places and taps by anyone but a seated host are ignored; without a seat the lookup
    // finds no player.
    if (!item || !race().getPlayerInfoByIndex(seat)?.isHost) return;
    // Must be read before `fold`, which clears the remembered cell; otherwise a second tap would
    // unfold it again.
    const wasUnfolded = this.unfolded === cell;
    this.fold();
    if (wasUnfolded) return;
    cell.kickBtn.visible = true;
    this.unfolded = cell;
  }

  private watch(_event?: Event): void {
    const { roomInfo: room } = race();
    const own = race().getPlayerInfoByIndex(race().findRoomIndexById(GameModules.ActorModel.actorID));
    const most = GameModules.Config.HorseRaceBaseConfig?.spectatorLimitation ?? 0;
    // The order decides which reason is shown: a host is told about being host even if the bench
    // is full too.
    if (own?.isHost) tip(HOST_STAYS);
    else if (own?.status === PlayerPreparedStatus.PREPARED) tip(IS_READY);
    else if ((room?.spectators?.length ?? 0) >= most) tip(NO_BENCH);
    else race().sendHorseRaceSwitchSeat(-1, () => this.draw());
  }

  private switchMode(): void {
    const { roomInfo: room } = race();
    const own = race().getPlayerInfoByIndex(race().findRoomIndexById(GameModules.ActorModel.actorID));
    // The button stays visible for guests and spectators, so they get an explanation here instead
    // of the list.
    if (!own?.isHost || !room) {
      tip(HOST_ONLY);
      return;
    }
    openDropDown(this.modeBtn, {
      list: new HorseRaceItemModePopupList(),
      host: this,
      entries: MODES.map((mode) => ({ str: text(mode) })),
      selected: room.mode ?? HorseRaceRoomMode.NORMAL,
      up: true,
      // Choosing the mode that is already set sends nothing. The index in `MODES` serves as the
      // mode value, so the order of that array matters.
      choose: (mode) => mode !== room.mode && race().sendHorseRaceSwitchMode(mode),
    });
  }

  // ---- invitations

  private share(): void {
    openWindow('ShareSelectionView', (channel) => GameModules.ShareModel.sendShareHorseRace(Share.HorseRace, channel));
  }

  private invite(channel: 'invite' | 'team_up'): void {
    const { roomInfo: room } = race();
    if (!room || this.isSharing) return;
    if (system.runtime === 'wechat') {
      // The query carries room and server, so that whoever opens the card can be led to this room.
      const query = `IMRoomId=${room.room}&IMServerId=${UserInfo.ServerID}&channel=${CHANNEL}`;
      void platform.share?.({ title: '', imageUrl: AppInfo.RES_URL_PREFIX + INVITE, query });
      return;
    }
    this.isSharing = true;
    const release = (): void => {
      this.isSharing = false;
    };
    const send = (activityID: string): void => {
      // Stored on the room so that the next invitation reuses the id and skips the request.
      room.imid = activityID;
      // Players without a token drop out, because `flatMap` flattens the empty array to nothing.
      const users = Object.values(room.playerMap ?? {}).flatMap(({ token }) => token || []);
      const facts = { roomId: room.room, serverId: UserInfo.ServerID, memberCount: 1, roomLimit: SEATS };
      // The failure is swallowed before `release` is chained, so the flag is cleared after success
      // and failure alike.
      platform
        .shareIM({ channel, ...facts, users: JSON.stringify(users), activityID })
        .catch(() => {})
        .then(release);
    };
    // A known id is used at once. Otherwise the model asks for one and gets both callbacks: `send`
    // to continue with the id, `release` to lift the block without sharing.
    if (room.imid) send(room.imid);
    else race().sendHorseRaceGetIMID(send, release);
  }
}
