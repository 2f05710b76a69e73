/*
 * Lets the riders of a match pick a horse for the round, then presents the picks seat by seat.
 * Both windows take their state from the shared race model. The selection window draws everything
 * on opening and redraws parts of it when messages about players, spectating or selections arrive.
 * A tap on a horse is sent through the model, and its callback updates the marks and the
 * highlight. Spectators get the same windows with the horses locked and a bar for the watched
 * rider.
 */
import { records } from '../../../core/config/rows';
import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { setIncludeInLayoutVisible } from '../../../core/ui/looks';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, Ease, TouchEvent } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { preloadWindow } from '../../../ui/preload';
import { openWindow } from '../../../ui/windows';
import { DOUBLE_CARD, HorseRaceCreateRoomType, MATCH_MUSIC, PlayerPreparedStatus } from '../consts';
import { HorseRaceMessageDef } from '../events';
import type { RoomPlayer } from '../messages';
import { groundOf } from '../race/track';
import { frameOf, headOf } from '../riders';
import { askToLeave } from './spectators';

const TOO_FAST = 30020324; // 太快了，慢一点
const NO_DOUBLE = 20075285; // 没有双倍旗
const LOCK = 300;
/** Share of the speed bar that the slowest horse fills. */
const LEAST = 0.35;
const GREY = 0x999999;
/**
 * Looked up at each call, so this module can load before the model exists.
 */
const race = () => GameModules.HorseRaceModel;

export interface HorseRaceSelectHorseIcon extends HorseRaceSelectHorseIconSkin {}
/** One of the horses to choose from. */
export class HorseRaceSelectHorseIcon extends Component {
  Tier = 0;

  SetData(tier: number): void {
    // Set before the row is checked, so an icon without a configuration row still has its tier for
    // taps and highlighting.
    this.Tier = tier;
    const row = GameModules.Config.HorseRaceHorseConfig?.[tier];
    if (!row) return;
    this.horseImg.source = row.profile;
    this.gradeImg.source = row.quality;
    this.nameLab.text = row.name ? text(row.name) : '';
    this.cardCntLab.text = `×${row.limitedCard}`;
    const speeds = records(GameModules.Config.HorseRaceHorseConfig).map(({ baseSpeed }) => baseSpeed);
    const [slowest, fastest] = [Math.min(...speeds), Math.max(...speeds)];
    // Places the speed between the slowest horse (0) and the fastest (1). With speeds 10, 12 and
    // 14, the middle one gets 0.5 and its bar shows 100 * (0.35 + 0.65 * 0.5) = 67.5. The divisor
    // 1 replaces a difference of 0, so equal speeds all give 35 instead of NaN.
    const share = (row.baseSpeed - slowest) / (fastest - slowest || 1);
    Object.assign(this.speedBar, { maximum: 100, value: 100 * (LEAST + (1 - LEAST) * share) });
    this.speedBar.labelFunction = () => '';
  }

  /**
   * Starts its animation at every call, even if the state has not changed: a selected icon pulses
   * again, and the others return to scale 1.
   */
  SetSelected(isSelected: boolean): void {
    this.boardImg.source = isSelected ? 'sm_pp_xxdi_2_png' : 'sm_pp_xxdi_1_png';
    chain(
      this.totalGp,
      isSelected
        ? [
            [2, scale(0.85)],
            [3, scale(1.1), Ease.cubicOut],
            [3, scale(1.05)],
          ]
        : [[3, scale(1)]],
    );
  }

  /** Spectators see which horses are allowed, but cannot choose. */
  setAllowed(isAllowed: boolean, canChoose: boolean): void {
    // Blocking the touch is what keeps a forbidden horse from being chosen, since `onHorse` does
    // not check the tier again. The tint depends on `isAllowed` alone, so a spectator sees allowed
    // horses in normal colours although he cannot tap them.
    this.touchEnabled = isAllowed && canChoose;
    this.tint = isAllowed ? 0xffffff : GREY;
  }
}

export interface HorseRaceSelectPlayer extends HorseRaceSelectPlayerSkin {}
/** Shows whether a player has chosen his horse. */
export class HorseRaceSelectPlayer extends Component {
  /**
   * An empty seat is hidden and gives up its place in the layout. A player who is `NOT_PREPARED`
   * shows neither of the two marks.
   */
  setData(player: RoomPlayer | null, seat: number): void {
    setIncludeInLayoutVisible(this, !!player);
    if (!player) return;
    this.selectingGr.visible = player.status === PlayerPreparedStatus.PREPARED;
    this.selectedGr.visible = player.status === PlayerPreparedStatus.SELECTED;
    this.playerIcon.data = headOf(player);
    this.headFrameImg.source = `${frameOf(seat)}_png`;
  }
}

export interface HorseRaceSelectHorseView extends HorseRaceSelectHorseViewSkin {}
/** Selection of the horses. Faster horses allow fewer cards. */
export class HorseRaceSelectHorseView extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /**
   * Set by an accepted tap and released by a timer, not by the reply to the request.
   */
  private isLocked = false;

  private get icons() {
    return [this.selectHorse1, this.selectHorse2, this.selectHorse3];
  }
  private get marks() {
    return [this.player1, this.player2, this.player3, this.player4];
  }

  protected override initUI(): void {
    for (const [i, icon] of this.icons.entries()) {
      // Tiers start at 1 while the icons are counted from 0, so the first icon gets tier 1.
      icon.SetData(i + 1);
      this._AddEvent(TouchEvent.TAP, icon, () => this.onHorse(icon.Tier));
    }
    this._AddClick(this.cardTypeBtn, () => void openWindow('HorseRaceCardShowMainView'));
    this._AddClick(this.scoreDoubleBtn, this.onDouble);
    this._AddClick(this.spectorReturnBtn, () => askToLeave(this));
  }

  protected override OnOpen(): void {
    GameModules.SoundManager?.playWindowBgm(this, MATCH_MUSIC);
    // Requested while the players are still choosing, so that the race has less to load when it
    // starts.
    preloadWindow('HorseRaceGameLayer', ...[0, 1, 2].map(groundOf));
    const on = HorseRaceMessageDef;
    this.observe(on.HORSE_RACE_ON_PLAYER_STATUS_UPDATE, () => this.showMarks());
    this.observe(on.HORSE_RACE_ON_SPECTATE_SWITCH, () => this.draw());
    this.observe(on.HORSE_RACE_ON_WATCH_PLAYER_INFO, () => this.draw());
    this.observe(on.HORSE_RACE_ON_WATCH_PLAYER_SELECT, () => this.showChoice());
    this.draw();
    this.showDouble();
    this.AddLoopTimer(1000, this.showTime);
    this.playOpening();
  }

  protected override playerChanged(): void {
    this.showDouble();
  }

  /** The next round starts while the window is still open. */
  protected override OnResume(): void {
    // Unlike `OnOpen`, this neither subscribes again nor replays the opening animation.
    this.draw();
    this.showDouble();
  }

  private draw(): void {
    const { isSpector, roomStatus } = race();
    this.watchGp.visible = isSpector;
    this.cardTypeBtn.visible = !isSpector;
    // Round 0 would name a picture numbered 0, so it uses the title of round 1.
    this.roundCntImg.source = `sm_xm_bm_title_${Math.max(1, roomStatus.round)}_png`;
    const hand = race().getHand();
    this.handGr.visible = hand.length > 0;
    this.handComp.init(hand);
    const allowed = race().selfCanSelectHorse;
    // An empty list means no restriction: `[]` leaves all three horses bright, while `[2, 3]`
    // greys out tier 1.
    for (const icon of this.icons) icon.setAllowed(!allowed.length || allowed.includes(icon.Tier), !isSpector);
    this.showMarks();
    this.showChoice();
    if (isSpector) this.bottomSpector.showFor({ canSwitch: true, canCheer: false });
  }

  private showTime(): void {
    // Rounds up, so 2400 ms show as 3 and the countdown reaches 0 only when the time is over. A
    // time in the past gives a negative number, which the next line raises to 0.
    const left = Math.ceil((race().roomStatus.time - GameServer.serverTimeMilli) / 1000);
    this.countdownLab.text = `${Math.max(0, left)}`;
  }

  private showMarks(): void {
    for (const [seat, mark] of this.marks.entries()) mark.setData(race().getPlayerInfoByIndex(seat), seat);
  }

  private showChoice(): void {
    // Horses are stored by seat, so the actor whose view is shown is first turned into a seat. A
    // seat without a pick matches no tier, which leaves every icon unselected.
    const chosen = race().roomStatus.horses[race().findRoomIndexById(race().perspectiveActorId)];
    for (const icon of this.icons) icon.SetSelected(icon.Tier === chosen);
  }

  private onHorse(tier: number): void {
    if (this.isLocked) {
      tip(TOO_FAST);
      return;
    }
    this.isLocked = true;
    this.AddTimer(LOCK, 1, () => {
      this.isLocked = false;
    });
    race().sendHorseRaceSelect(tier, () => {
      const own = race().getPlayerInfoByIndex(race().findRoomIndexById(GameModules.ActorModel.actorID));
      // Written before the window is checked, because the status belongs to the model and must be
      // right even if the window has closed meanwhile. Only the drawing needs an open window.
      if (own) own.status = PlayerPreparedStatus.SELECTED;
      if (!this.isShow()) return;
      this.showMarks();
      this.showChoice();
    });
  }

  // ---- double scores

  private showDouble(): void {
    const { roomInfo, roomStatus, doubleCount, selectedMulti, isSpector } = race();
    const isRanked = roomInfo?.type === HorseRaceCreateRoomType.QUALIFYING && !isSpector;
    // The two groups exclude each other: one shows a doubling already made, the other offers it.
    // The offer exists only in round 1, so a ranked match without doubling shows neither from
    // round 2 on.
    this.multiShowGp.visible = isRanked && doubleCount > 0;
    this.multiGp.visible = isRanked && roomStatus.round === 1 && !doubleCount;
    // Limited by the cards owned: with 1 card and a selected multiple of 2, the count is 1.
    // `onDouble` computes it in the same way, so the displayed cost matches the number it sends.
    const count = Math.min(GameModules.ItemModel.GetItemCount(DOUBLE_CARD), selectedMulti);
    if (!this.multiGp.visible) return;
    this.doubleCostItem.setPropData({ id: DOUBLE_CARD, count });
    this.ownedLab.text = say('拥有{0}张', GameModules.ItemModel.GetItemCount(DOUBLE_CARD));
  }

  private onDouble(): void {
    const count = Math.min(GameModules.ItemModel.GetItemCount(DOUBLE_CARD), race().selectedMulti);
    // A count of 0 sends nothing and shows the tip instead. The callback redraws only if the
    // window is still open.
    if (count) race().sendHorseRaceDouble(count, () => this.isShow() && this.showDouble());
    else tip(NO_DOUBLE);
  }

  private playOpening(): void {
    chain(this.roundCntImg, [
      [0, scale(5)],
      [8, scale(0.8), Ease.cubicOut],
      [4, scale(1.15)],
      [4, scale(1)],
    ]);
    // The icons fade in one after another, with delays of 0, 3 and 6.
    for (const [i, icon] of this.icons.entries()) chain(icon, [[0, { alpha: 0 }], [3 * i], [4, { alpha: 1 }]]);
  }
}

export interface HorseRaceShowSelectView extends HorseRaceShowSelectViewSkin {}
/** Shows the chosen horse of each player. */
export class HorseRaceShowSelectView extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.spectorReturnBtn, () => askToLeave(this));
  }

  protected override OnOpen(): void {
    GameModules.SoundManager?.playWindowBgm(this, MATCH_MUSIC);
    // Read once on opening; this window subscribes to no messages, so later changes do not reach
    // its slots.
    const { roomStatus, isSpector } = race();
    this.watchGp.visible = isSpector;
    if (isSpector) this.bottomSpector.showFor({ canSwitch: false, canCheer: false });
    const slots = [this.playerSlot1, this.playerSlot2, this.playerSlot3, this.playerSlot4];
    for (const [seat, slot] of slots.entries()) {
      slot.show(race().getPlayerInfoByIndex(seat), seat);
      slot.setShowHorseStatus(roomStatus.horses[seat] ?? 0);
      chain(slot, [
        [0, { alpha: 0, scaleX: 0.2 }],
        [4 * seat + 2],
        [4, { alpha: 1, scaleX: 1.05 }, Ease.cubicOut],
        [3, { scaleX: 1 }],
      ]);
    }
    chain(this.titleImg, [
      [0, scale(0.1)],
      [5, scale(1.4), Ease.cubicOut],
      [3, scale(0.92)],
      [3, scale(1)],
    ]);
  }
}
