/*
 * Lets the player follow and place bets on the rooms of one round. Choosing a room resets the
 * selection and sends a request, which a timer repeats; replies come back as messages, are stored
 * if they match the round and room on display, and lead to a redraw. The list is built anew from
 * the stored bets, people and selection. The support button opens a separate window for the stake,
 * whose result arrives through the same message.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import type { ItemTapEvent } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../../ui/popups/lists/PopupList';
import { openWindow } from '../../../ui/windows';
import { type Entrant, Stage } from '../messages';
import type { GuessState } from '../odds';
import { IN_ROOM, LARGEST } from '../rounds';
import { type Backed, backedIn, CHIP } from './stakes';

const ROOM = 30098003; // 第{0}组
const HINT = 30098008; // 每组只有一人晋级，支持你看好的道友吧
const MORE = 30098010; // 追加支持
const BACK_HIM = 30098013; // 支持他
const NOT_YET = 30098025; // 本轮尚未开始
const CLOSED = 30098028; // 现在不能竞猜
const NOBODY_CHOSEN = 30098029; // 请先选择一位道友
/** Update interval of the bets in ms. */
const REFRESH = 10_000;
/** Key that hides the red dot after the first visit until the next login. */
const SEEN = 'TopArenaGuess';
const arena = () => GameModules.TopArenaModel;

const leastStake = (): number => GameModules.Config.TopArenaBaseConfig?.guessMinBet ?? 0;

export interface TopArenaGuessPanel extends TopArenaGuessPanelSkin {}
/** Bets of a round: eight participants per room, one of whom the player can support. */
export class TopArenaGuessPanel extends BaseView {
  /** Number of participants in the round. */
  static SIZE = 64;
  private round = -1;
  private roomId = -1;
  /**
   * Undefined until the first reply for the room arrives. `refresh` draws nothing until then.
   */
  private guess: GuessState | undefined;
  /**
   * Kept between replies, because some carry bets without people.
   */
  private people: Readonly<Record<number, Entrant>> = {};
  private chosen = '';

  /**
   * Only an explicit `false` suppresses the tip. `this.SIZE` belongs to the class that is asked,
   * so the page for 8 participants checks its own round.
   */
  static openCheck(showTip: unknown = true): boolean {
    const isOpen = arena().checkRoundOpenByRound(arena().getRoundByMatchType(this.SIZE));
    if (!isOpen && showTip !== false) tip(NOT_YET);
    return isOpen;
  }

  /** Without an argument checks all rounds. The largest one has no bets. */
  static checkShowRedPoint(round?: number): boolean {
    // The dot needs betting to be enabled and open, a round other than the largest, enough chips
    // for the smallest stake, and no visit since login. Without config the smallest stake is 0.
    return (
      AppInfo.params.topArenaGuess === 1 &&
      arena().checkGuessOpen(round) &&
      !arena().checkCurRoundOpenByRound(arena().getRoundByMatchType(LARGEST)) &&
      GameModules.ItemModel.checkItemEnough(CHIP, leastStake(), false) &&
      !GameModules.TemporaryRecordsModel?.checkLoginRecord(SEEN)
    );
  }

  private get size(): number {
    // Read from the class of the instance, so that the subclass gets 8 here and not the inherited
    // 64.
    return (this.constructor as typeof TopArenaGuessPanel).SIZE;
  }

  protected override OnOpen(): void {
    this.round = arena().getRoundByMatchType(this.size);
    this.guess = undefined;
    this.currencyItem.data = { itemId: CHIP };
    this.labTip.text = text(HINT);
    this.labTip.visible = arena().getRoomCount(this.size) > 1;
    this.list.updateData([]);
    this.AddItemClick(this.list, ({ item }: ItemTapEvent) => this.choose(item as Backed | null));
    this.AddClick(this.checkBoxGroupList, this.chooseRoom);
    this.AddClick(this.btnSupport, this.back);
    this.AddClick(this.logBtn, () => openWindow('TopArenaGuessLogPanel', this.size));
    this.observe(MessageDef.TOP_ARENA_ROOM_GUESS_DATA_UPDATE, this.take);
    this.observe(MessageDef.TOP_ARENA_STAGE_UPDATE, this.refresh);
    this.AddTimer(REFRESH, 0, () => this.ask());
    // Whether the room shown in the arena belongs to this round.
    const isLoaded = arena().checkRoundOpen() && arena().getCurRoomMatchMode() === this.size;
    // Opens the room already loaded in the arena if it belongs to this round, otherwise the first
    // one. Room ids start at 0, so the fallback is a valid room.
    this.show((isLoaded && arena().getRoomInfo()?.roomId) || 0);
    // The visit is recorded before the update is sent, so that listeners already find the dot
    // switched off.
    GameModules.TemporaryRecordsModel?.setLoginRecord(SEEN, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  private show(room: number): void {
    // Set before the request, as `take` compares the reply with it. The label counts from 1: room
    // 0 is shown as 第1组.
    this.roomId = room;
    this.chosen = '';
    this.checkBoxGroupList.label = text(ROOM, room + 1);
    this.showWays();
    this.ask();
  }

  private ask(): void {
    // Nothing is requested for a round that has not opened yet, although the timer keeps running.
    if (arena().checkRoundOpenByRound(this.round)) arena().sendRoomGuessInfo(this.round, this.roomId);
  }

  /** Ignores replies for other rooms, which the arena behind this window also requests. */
  private take(room: number, guess: GuessState, people: Record<number, Entrant> | null, round: number): void {
    if (round !== this.round || room !== this.roomId) return;
    this.guess = guess;
    // The reply to the player's own bet brings null here, and the known people stay in place.
    this.people = people ?? this.people;
    this.refresh();
  }

  private get entries(): Backed[] {
    const { guess, people, chosen } = this;
    return guess ? backedIn(guess, people, chosen, (share) => arena().getOdds(share)) : [];
  }

  private refresh(): void {
    const { entries } = this;
    if (!this.guess) return;
    // Fills the list up to eight cells with empty ones. Six participants leave two nulls, and more
    // than eight would leave none.
    const free = Math.max(0, IN_ROOM - entries.length);
    this.list.updateData([...entries, ...Array<null>(free).fill(null)]);
    this.showWays();
  }

  /** Shows the available actions, or the reason why there are none. */
  private showWays(): void {
    const isOpen = arena().checkGuessOpen(this.round);
    const isBacked = (this.guess?.playerGuess[this.chosen] ?? 0) > 0;
    Util.setIncludeInLayoutVisible(this.btnSupport, isOpen);
    Util.setIncludeInLayoutVisible(this.labClosed, !isOpen);
    this.currentState = isBacked ? 'backed' : 'fresh';
    this.btnSupport.label = text(isBacked ? MORE : BACK_HIM);
    // The current round has not reached betting yet. A known winner comes first among the reasons
    // below, then this one; anything else means that betting has ended.
    const isAhead = this.round === arena().getCurRound() && arena().getCurStage() <= Stage.Preparation;
    this.labClosed.text = this.guess?.winner ? say('本组胜负已分') : isAhead ? say('竞猜即将开始') : say('竞猜已截止');
  }

  private choose(player: Backed | null): void {
    // Tapping an empty place keeps the earlier selection.
    if (!player) return;
    this.chosen = player.playerId;
    this.refresh();
  }

  private chooseRoom(): void {
    const count = arena().getRoomCount(this.size);
    if (!count) return;
    openDropDown(this.checkBoxGroupList, {
      list: new PopupScrollList(),
      host: this,
      entries: Array.from({ length: count }, (_, i) => ({ str: text(ROOM, i + 1) })),
      selected: this.roomId,
      choose: (index) => {
        // The old bets are dropped at once, so that they do not appear under the new room's name
        // while its reply is on the way.
        this.guess = undefined;
        this.list.updateData([]);
        this.show(index);
      },
    });
  }

  private back(): void {
    // The player is looked up in the latest entries, so the support window receives current
    // numbers. The checks run from general to specific, and the first that fails decides the
    // message: closed betting, nobody chosen, too few chips.
    const player = this.entries.find(({ isSelect }) => isSelect);
    if (!arena().checkGuessOpen(this.round)) tip(CLOSED);
    else if (!player) tip(NOBODY_CHOSEN);
    else if (GameModules.ItemModel.checkItemEnough(CHIP, leastStake()))
      openWindow('TopArenaSupportPanel', this.roomId, player, this.round);
  }
}

export class TopArenaGuessPanel2 extends TopArenaGuessPanel {
  static override SIZE = 8;
}
