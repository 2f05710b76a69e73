/*
 * Shows one room of a tournament round as a bracket, with its countdown, the user's bets and the
 * controls for locking attributes. OnOpen registers the observers before it asks the model for
 * data; the replies then arrive as messages that run showRoom, showSupport or showLock. The room
 * is shared through the model, so each reply is checked against the round of this view. The
 * subclasses differ only in their static size and background.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { UserInfo } from '../../../core/session/UserInfo';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseView } from '../../../core/view/BaseView';
import type { DisplayObject } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../../ui/popups/lists/PopupList';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { openWindow } from '../../../ui/windows';
import { HeadStatus, pairKey } from '../bracket';
import { CHIP } from '../guess/stakes';
import { Stage } from '../messages';
import type { GuessState } from '../odds';
import { LARGEST, Room_Config } from '../rounds';
import type { TopArenaHeadCell } from './TopArenaHeadCell';
import type { TopArenaPreBtn } from './TopArenaPreBtn';

const NOT_YET = 30098025; // 本轮尚未开始
const ROOM = 30098003; // 第{0}组
const LOCKS = 30098045; // {0}后锁定属性
const UNLOCKED = 30098065; // 尚未锁定，以届时的实力出战
const LOCKED = 30098066; // 已锁定{0}时的属性
const [GREEN, GREY] = [0x286257, 0x6e6252];
const IN_DAYS = CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS;
const arena = () => GameModules.TopArenaModel;
const now = (): number => GameModules.GameServer.serverTimeMilli;

export interface TopArenaRaceMain extends TopArenaRaceMainSkin {}
/** A round of the tournament: bracket of a room with eight participants. */
export class TopArenaRaceMain extends BaseView {
  /** Number of participants in the round, and background picture. */
  static SIZE = LARGEST;
  static GROUND = 'txdy_bg_1';
  /**
   * The value -1 stands until OnOpen derives the round from the size.
   */
  private roomRound = -1;
  /** Player id → the user's bets on him. */
  private bets: Readonly<Record<string, number>> = {};

  /**
   * Static, so SIZE is that of the class on which it is called. Any argument except false lets the
   * tip appear, including none.
   */
  static openCheck(showTip: unknown = true): boolean {
    const isOpen = arena().checkRoundOpenByRound(arena().getRoundByMatchType(this.SIZE));
    if (!isOpen && showTip !== false) tip(NOT_YET);
    return isOpen;
  }

  /**
   * Reads the statics through the constructor, so a subclass gets its own SIZE and GROUND; naming
   * the base class here would give each round the largest size.
   */
  private get look(): typeof TopArenaRaceMain {
    return this.constructor as typeof TopArenaRaceMain;
  }

  private get size(): number {
    return this.look.SIZE;
  }

  protected override OnOpen(): void {
    this.roomRound = arena().getRoundByMatchType(this.size);
    const { title0, title1 } = Room_Config[this.size];
    this.imgBg.source = this.look.GROUND;
    this.imgTurnTitle0.source = title0;
    this.imgTurnTitle1.source = title1;
    for (const part of [this.checkBoxGroupList, this.tipGroup0, this.tip1]) part.visible = false;
    this.btnPreset.setSystem(System.TopArena);
    // Empties the bracket first, so that a reopened view does not show old participants while the
    // request is under way.
    this.clear();
    this.AddClick(this.checkBoxGroupList, this.chooseRoom);
    this.AddClick(this.btnGuess, () => openWindow('TopArenaGuessMainWin'));
    this.AddClick(this.btnLockAttr, () => arena().sendLockStatus());
    this.AddClick(this.btnShowLockAttr, this.showLocked);
    this.observe(MessageDef.TOP_ARENA_ROOM_DATA_UPDATE, this.showRoom);
    this.observe(MessageDef.TOP_ARENA_LOCK_STATUS_UPDATE, this.showLock);
    this.observe(MessageDef.TOP_ARENA_STAGE_UPDATE, this.showLock);
    this.observe(MessageDef.TOP_ARENA_ROOM_GUESS_DATA_UPDATE, this.showSupport);
    this.observe(MessageDef.RED_POINT_UPDATE, this.showGuessDot);
    this.observe(`${MessageDef.ITEM_CHANGE}${CHIP}`, this.showGuessDot);
    this.observe(MessageDef.PLAYER_DAY_UPDATE, this.showRoom);
    // The lock controls depend on the match and the player's own state, not on the room, so they
    // need not wait for the reply.
    this.showLock();
    // With a room already in the model, or for a round other than the current one, the room of
    // this view's round is requested, and -1 leaves the choice to the server. Otherwise the match
    // info is requested.
    if (arena().getRoomInfo() || this.roomRound !== arena().getCurRound()) arena().sendRoomData(this.roomRound, -1);
    else arena().sendMatchInfo();
  }

  private get match() {
    return GameModules.Config.TopArenaOpenConfig?.[arena().getCurMatchId()];
  }

  /** The model stores a single room for all windows. It may belong to another round. */
  private get room() {
    // Yields null while the model holds a room of another round, which stops showRoom, showBracket
    // and chooseRoom from using it.
    return arena().getRoomRound() === this.roomRound ? arena().getRoomInfo() : null;
  }

  private get isCurrent(): boolean {
    return this.roomRound === arena().getCurRound();
  }

  // ---- room

  private showRoom(): void {
    const { room } = this;
    if (!room) return;
    const isBattle = arena().checkIsBattle();
    // A time in milliseconds; 0 stands for no further fight and makes isAhead false.
    const next = arena().getNextBattleTime(room.step) ?? 0;
    const isAhead = next > 0 && next >= now();
    const isRacing = this.isCurrent && arena().checkRoundOpen();
    this.tipGroup0.visible = isRacing && isAhead && !isBattle;
    this.tip1.visible = isRacing && isBattle;
    // Stops the previous countdown, as the new data may bring no further fight and so no new end
    // time.
    this.labTime.Stop();
    if (isAhead) {
      const { battleLastTime = 0 } = GameModules.Config.TopArenaBaseConfig ?? {};
      // The label counts in seconds, while next is in milliseconds: 1,000,000 with a
      // battleLastTime of 60 gives 1000 - 60 = 940. Once that moment has passed, the callback is
      // null, so that showRoom does not schedule itself again.
      const begins = next / 1000 - battleLastTime;
      this.labTime.SetEndTime(begins, IN_DAYS);
      // Reload the room when the fights start.
      this.labTime.SetCallbackFunc(begins * 1000 > now() ? this.showRoom : null, this);
    }
    this.checkBoxGroupList.visible = true;
    // Rooms are numbered from 0 in the data but from 1 on screen, here and in the drop-down list.
    this.checkBoxGroupList.label = text(ROOM, room.roomId + 1);
    this.showBracket();
  }

  private headAt = (turn: number, place: number): TopArenaHeadCell => this.part(`hero_${turn}_${place}`);

  /**
   * Finds a skin part by its composed name. The cast bypasses type checking, so renaming a part in
   * the skin breaks this only at run time.
   */
  private part<Part extends DisplayObject>(name: string): Part {
    return this[name as keyof TopArenaRaceMainSkin] as unknown as Part;
  }

  /**
   * Heads and buttons accept null as their empty state, so the parts stay in place and are merely
   * reset.
   */
  private clear(): void {
    this.eachPlace((turn, place) => {
      this.headAt(turn, place).data = null;
      this.part(`line_${turn}_${place}`).visible = false;
      // A button belongs to two neighbouring places and is handled at the even one: place 4 of
      // turn 1 gives preBtn_1_34.
      if (place % 2 === 0) this.part<TopArenaPreBtn>(`preBtn_${turn}_${place - 1}${place}`).data = null;
    });
  }

  /**
   * Turn 1 has 2 ** 3 = 8 places, turn 2 has 4 and turn 3 has 2. Places count from 1 and run in
   * ascending order within a turn.
   */
  private eachPlace(show: (turn: number, place: number) => void): void {
    for (let turn = 1; turn <= 3; turn++) for (let place = 1; place <= 2 ** (4 - turn); place++) show(turn, place);
  }

  private showBracket(): void {
    const { room } = this;
    if (!room?.headMaps) return;
    const { headMaps, playBacks } = room;
    const isBattle = this.isCurrent && arena().checkIsBattle();
    this.eachPlace((turn, place) => {
      // Places count from 1 but the arrays from 0, hence the subtraction.
      const head = headMaps[turn][place - 1];
      const cell = this.headAt(turn, place);
      // The data must be set before the marks, because the cell's dataChanged hides both of them.
      cell.data = head;
      cell.showIsSelf(!!head?.playerInfo && head.playerInfo.dbid === GameModules.ActorModel.actorID);
      // Bets may arrive before or after a redraw, so the marks are applied here from the stored
      // bets and again in showSupport.
      this.markSupport(cell);
      // LostLater also counts as a win in this turn: the participant went on and was beaten
      // afterwards, so the line stays visible.
      const hasWon = head?.headStatus === HeadStatus.Won || head?.headStatus === HeadStatus.LostLater;
      this.part(`line_${turn}_${place}`).visible = hasWon;
      if (place % 2) return;
      // The opponent stands one place earlier: for place 4 this is array index 2, which is place
      // 3.
      const other = headMaps[turn][place - 2];
      const isPair = !!head?.playerInfo && !!other?.playerInfo;
      // Records are keyed by the participants' positions in the room, not by their places in this
      // turn, and the opponent with the lower place comes first. Positions 2 and 5 use key 25,
      // whichever turn they meet in.
      const recordId = isPair ? playBacks[pairKey(other.index, head.index)] : undefined;
      // The turn fills the hundreds, which keeps equal pairs of places in different turns apart.
      const index = 100 * turn + pairKey(place - 1, place);
      this.part<TopArenaPreBtn>(`preBtn_${turn}_${place - 1}${place}`).data = isPair
        ? { index, recordId, isBattle }
        : null;
    });
  }

  /**
   * Does nothing until a room is loaded and the number of rooms is known.
   */
  private chooseRoom(): void {
    const { room } = this;
    const count = arena().getRoomCount(this.size);
    if (!room || !count) return;
    openDropDown(this.checkBoxGroupList, {
      list: new PopupScrollList(),
      host: this,
      entries: Array.from({ length: count }, (_, i) => ({ str: text(ROOM, i + 1) })),
      selected: room.roomId,
      // The position in the list equals the room's id, since both start at 0.
      choose: (index) => arena().sendRoomData(this.roomRound, index),
    });
  }

  // ---- bets

  private showGuessDot(): void {
    // Bets are possible only after the participants' strength is fixed.
    const isSettled = !this.isCurrent || now() >= (this.match?.attrsLockTime ?? 0);
    // The largest round offers no betting button; the others also need the launch parameter and
    // the registered window.
    const isOn = AppInfo.params.topArenaGuess === 1 && this.size < LARGEST && registry.has('TopArenaGuessMainWin');
    const isGuessed = isOn && isSettled;
    UIUtils.setIncludeInLayoutVisible(this.btnGuess, isGuessed);
    const isRed = !!registry.get('TopArenaGuessPanel')?.checkShowRedPoint(this.roomRound);
    UIUtils.ShowRedPoint(this.btnGuess, isRed);
  }

  /**
   * Bets for another round or room are ignored, since the message reaches each open view that
   * observes it.
   */
  private showSupport(roomId: number, { playerGuess }: GuessState, _people: unknown, round: number): void {
    if (round !== this.roomRound || roomId !== this.room?.roomId) return;
    this.bets = playerGuess;
    this.eachPlace((turn, place) => this.markSupport(this.headAt(turn, place)));
  }

  /**
   * A participant missing from the bets counts as 0 and gets no mark.
   */
  private markSupport(cell: TopArenaHeadCell): void {
    cell.showIsSupport((this.bets[cell.data?.playerInfo?.dbid ?? ''] ?? 0) > 0);
  }

  // ---- fixing the player's strength

  private showLock(): void {
    this.showGuessDot();
    const { match } = this;
    // Without a configured match there is no deadline, so the countdown and the lock button stay
    // hidden.
    const isAhead = !!match && this.isCurrent && now() < match.attrsLockTime;
    const isFree = isAhead && arena().getCurStage() === Stage.Preparation;
    const isIn = arena().getSelfRound() === this.roomRound;
    UIUtils.setIncludeInLayoutVisible(this.lockTimeGroup, isAhead);
    if (isAhead) {
      this.presetTime.SetTextFormat(text(LOCKS));
      this.presetTime.SetEndTime(match.attrsLockTime / 1000, IN_DAYS);
      // When the countdown ends, this method runs again: it hides the countdown and the lock
      // button, and its call of showGuessDot can now reveal the betting button.
      this.presetTime.SetCallbackFunc(this.showLock, this);
    }
    UIUtils.setIncludeInLayoutVisible(this.lockAttrGroup, isFree && isIn);
    // A time of 0 means that nothing is locked; otherwise the label names the moment of the lock.
    const locked = arena().getLockAttrTime();
    UIUtils.setIncludeInLayoutVisible(this.btnShowLockAttr, locked > 0);
    this.labLockAttrTip.text = locked ? text(LOCKED, DateUtils.format_14(locked)) : text(UNLOCKED);
    this.labLockAttrTip.textColor = locked ? GREEN : GREY;
  }

  private showLocked(): void {
    // The player's own details open through the same call that the heads use for other
    // participants.
    if (arena().getLockAttrTime()) arena().openOtherPlayerInfo(GameModules.ActorModel.actorID, UserInfo.ServerID);
  }
}

/**
 * Adds nothing: the base class already holds the values of the largest round.
 */
export class TopArenaRaceMain1 extends TopArenaRaceMain {}
export class TopArenaRaceMain2 extends TopArenaRaceMain {
  static override SIZE = 64;
  static override GROUND = 'txdy_bg_2';
}
export class TopArenaRaceMain3 extends TopArenaRaceMain {
  static override SIZE = 8;
  static override GROUND = 'txdy_bg_3';
}
