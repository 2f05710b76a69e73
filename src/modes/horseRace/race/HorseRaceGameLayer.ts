/*
 * Shows a race from the countdown to the finish and lets the player play cards in it. `newRound`
 * resets the view from the model and places the horses; then the countdown leads to `startRun`, or
 * a race that is already running is joined at once. From there each frame moves the horses by the
 * client's own rules, and camera, ranks and progress follow from their distances. Room events
 * correct the horses and trigger the animations of cards and effects. `mainSeat`, the seat of the
 * player or of the rider whom a spectator watches, decides whose hand, rank and progress are
 * shown.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { SoundChannel } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { Interruptions } from '../../../ui/interruptions';
import { playOnce } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { EffectType, GameEventType, HorseRaceCreateRoomType, MATCH_MUSIC } from '../consts';
import { HorseRaceMessageDef } from '../events';
import { HorseRaceCardManager } from '../hand/HorseRaceCardManager';
import type { BySeat, HorseStatus, RaceEvent, RoomEvent } from '../messages';
import { type Track, trackOf } from '../race';
import { HorseRaceHorseEntity } from './HorseRaceHorseEntity';
import { HorseRaceDrawCardEntity } from './marks';
import { DELAY_MILLI_TIME } from './Runner';
import { along, Camera, calPoint, DISTANCE_PIXEL_RATIO, groundOf, type Place, TILE, TILE_DROP } from './track';

const METRES = 20075046; // {0}米
/** Start positions of the first and the last lane. */
const [FIRST, LAST]: Place[] = [
  { x: 236, y: 486 },
  { x: 150, y: 732 },
];
/** Distance before a card draw at which the player is notified, as a share of the track. */
const WARNING = 0.05;
/**
 * Distance in px at which the hay is removed before the horse reaches it, because the message with the cards arrives
 * later.
 */
const AHEAD = 120;
/**
 * Shares of the camera's way by which the two clouds move. Below 1 they pass more slowly than the
 * ground and seem farther away.
 */
const CLOUDS = [0.22, 0.32];
const MOVES = 5;

/**
 * The channel is dropped, so these sounds cannot be stopped later. The countdown is played without
 * this helper because it has to be.
 */
const sound = (name: string): void => void GameModules.SoundManager?.PlayEffect(`horseRace_${name}_mp3`);

/**
 * Merges with the class of the same name, so that the parts of the skin, such as `handPanel`, are
 * typed without being declared as fields.
 */
export interface HorseRaceGameLayer extends HorseRaceGameLayerSkin {}
/**
 * The race. The server simulates it; the client uses the same rules and corrects its horses with each server message.
 */
export class HorseRaceGameLayer extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_POPUPPACKAGE = true;
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  /** Rewards and other news wait for the end of the match. The race itself never stops. */
  private readonly interruptions = new Interruptions(this, [], false);
  private track!: Track;
  private lanes!: ReturnType<typeof calPoint>;
  private readonly camera = new Camera();
  /**
   * By seat index. A horse is created once for its seat and reused in later rounds, until the
   * window closes.
   */
  private readonly horses = new Map<number, HorseRaceHorseEntity>();
  /**
   * By lane, then in the order of `drawCardDistance`.
   */
  private readonly hay: HorseRaceDrawCardEntity[][] = [];
  private cards!: HorseRaceCardManager;
  private mainSeat = -1;
  private isRunning = false;
  /** Start of the race in ms, and its number in the match. */
  private startsAt = 0;
  /** The sound of the whole countdown. The race may begin before its end. */
  private ticks: SoundChannel | null | undefined;
  private round = 0;
  /**
   * Never true together with `isRunning`: `newRound` clears that one first, and `startRun` swaps
   * the two.
   */
  private isCounting = false;
  /**
   * Index of the next hay whose mark on the route lights up; `warnings` is the index of the next
   * one to announce. Both only grow during a race, so each hay is handled once.
   */
  private flags = 0;
  private warnings = 0;

  /**
   * Builds what stays the same for all rounds. The order matters: the lanes need the length of the
   * track, the hay needs the lanes, and `bindControls` captures the card manager. Without a config
   * the length is 1, so that later divisions by it still give numbers.
   */
  protected override initUI(): void {
    const { HorseRaceBaseConfig: base, HorseRacePropCardConfig: props } = GameModules.Config;
    this.track = trackOf(base?.totalDistance ?? 1, props);
    this.lanes = calPoint(FIRST, LAST, this.track.totalDistance * DISTANCE_PIXEL_RATIO);
    this.cards = new HorseRaceCardManager(this.handPanel);
    const { offset } = this.lanes;
    this.endPointGr.x = offset.x + FIRST.x - 110;
    this.endPointGr.y = offset.y + 180;
    this.layHay(base?.drawCardDistance ?? []);
    this.bindControls();
  }

  private layHay(distances: readonly number[]): void {
    // Each lane gets its own hay at the same distances. Hay and horses share the coordinates of
    // `entityGr`, so `takeHay` can compare their `x` directly.
    for (const [lane, start] of this.lanes.starts.entries())
      this.hay[lane] = distances.map((distance) => {
        const hay = new HorseRaceDrawCardEntity();
        const { x, y } = along(distance * DISTANCE_PIXEL_RATIO);
        Object.assign(hay, { x: start.x + x, y: start.y + y });
        this.entityGr.addChild(hay);
        return hay;
      });
  }

  private bindControls(): void {
    const { cards, handPanel } = this;
    const isPlayer = (): boolean => !GameModules.HorseRaceModel.isSpector;
    // Spectators see the hand of the rider they watch, but cannot start a selection in it.
    handPanel.operateGr.SetTouchEvent(
      (event) => isPlayer() && cards.onTouchBegin(event),
      (event) => cards.onTouchMove(event),
      () => cards.onTouchEnd(),
      MOVES,
      1,
    );
    this._AddClick(handPanel.cancelGr, () => cards.cancelPreChoose());
    this._AddClick(handPanel.playCardBtn, () => cards.playCard());
    this._AddClick(this.cardTypeBtn, () => void openWindow('HorseRaceCardShowMainView'));
    this._AddClick(this.emojiBtn, () => void openWindow('HorseRacePopupEmojiPanel', this.emojiBtn));
  }

  protected override OnOpen(statuses?: BySeat<HorseStatus>): void {
    this.interruptions.begin();
    GameModules.SoundManager?.playWindowBgm(this, MATCH_MUSIC);
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_START_NEW_ROUND, () => this.newRound());
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_EVENT, (event) => this.onRoomEvent(event));
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_EMOJI, (seat, emoji) =>
      this.horses.get(seat)?.playEmoji(emoji),
    );
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_SETTLEMENT_UPDATE_DATA, (rank) => this.showRank(rank));
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_SPECTATE_SWITCH, () => this.follow());
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_WATCH_PLAYER_INFO, () => this.follow());
    // Takes the hand from the model again when the application returns to the foreground.
    this.observe(MessageDef.APPLICATION_ON_RESUME, () => this.setHand());
    TimerManager.ins().doFrame(1, 0, this.onUpdate, this);
    // The track is lower on tall screens.
    this.atEachSize(() => {
      // At a height of 1600 the track moves down by 112 px; up to 1280 it stays at the top.
      this.trackGr.top = Math.max(0, 0.35 * (this.height - 1280));
    });
    this.newRound(statuses);
  }

  /** Called while the window is already open, after a lost connection. The horses of a running race only need the next event. */
  protected override OnResume(statuses?: BySeat<HorseStatus>): void {
    // The horses may keep their places only if the same round is still being run. During a
    // countdown, or if another round has begun meanwhile, everything is set up again.
    const isSameRace = this.isRunning && this.round === GameModules.HorseRaceModel.roomStatus.round;
    if (isSameRace && statuses) this.setHand();
    else this.newRound(statuses);
  }

  /**
   * Stops the countdown sound, which would otherwise go on without the window, and releases the
   * news that was held back. The horses are disposed of and created again by the next `newRound`,
   * while the hay from `initUI` stays.
   */
  protected override OnClose(): void {
    this.ticks?.stop();
    this.interruptions.end();
    for (const horse of this.horses.values()) horse.dispose();
    this.horses.clear();
    this.cards.reset();
  }

  // ---- rounds

  /** Starts a round. With `statuses`, the race is already running. */
  private newRound(statuses?: BySeat<HorseStatus>): void {
    const { HorseRaceModel: race } = GameModules;
    const { time, horses, round } = race.roomStatus;
    this.round = round;
    // Set before the horses and the hand, because both depend on it: it marks the main horse, and
    // that horse's type limits the number of cards.
    this.mainSeat = race.findRoomIndexById(race.perspectiveActorId);
    this.startsAt = time;
    this.isRunning = false;
    this.camera.reset();
    this.cards.reset();
    this.flags = this.warnings = 0;
    for (const item of this.routeItems) item.active(false);
    for (const hay of this.hay.flat()) hay.reset();
    for (const [seat, type] of Object.entries(horses)) this.setHorse(Number(seat), type, time);
    this.maxPlayerLab.text = `/${this.horses.size}`;
    this.routeHorseImg.source = GameModules.Config.HorseRaceHorseConfig?.[horses[this.mainSeat]]?.profile ?? '';
    this.emojiBtn.visible = race.roomInfo?.type === HorseRaceCreateRoomType.NORMAL && !race.isSpector;
    this.cardTypeBtn.visible = !race.isSpector;
    this.watchLayer.show(this);
    this.setHand();
    this.showRanks();
    this.showWay(0);
    if (statuses) {
      // A player who joins a running race sees no countdown. The horses go straight to the places
      // given by the server.
      this.startRun(statuses);
      return;
    }
    this.isCounting = this.startCDGr.visible = true;
    // The countdown has its own sound, and the music of the race starts only in `startRun`.
    GameModules.SoundManager?.StopBg();
    // After a lost connection, the countdown begins again.
    this.ticks?.stop();
    this.ticks = GameModules.SoundManager?.PlayEffect('horseRace_countdown_mp3');
    this.countDown();
  }

  private setHorse(seat: number, type: number, startsAt: number): void {
    let horse = this.horses.get(seat);
    if (!horse) {
      horse = new HorseRaceHorseEntity(seat, this.signOf(seat), this.track);
      this.horses.set(seat, horse);
      this.entityGr.addChild(horse);
    }
    const { starts, ends } = this.lanes;
    // Needed for a reused horse too, because its type can change from round to round.
    horse.setInitData(type, seat === this.mainSeat, starts[seat], ends[seat], startsAt);
  }

  /** Called when a spectator selects another player. */
  private follow(): void {
    const { HorseRaceModel: race } = GameModules;
    const seat = race.findRoomIndexById(race.perspectiveActorId);
    const horse = this.horses.get(seat);
    // Two events lead here for one switch. The first that finds a new seat moves the view; after
    // that only the hand is refreshed.
    if (horse && seat !== this.mainSeat) {
      this.mainSeat = seat;
      for (const one of this.horses.values()) one.setIsMain(one === horse);
      this.routeHorseImg.source =
        GameModules.Config.HorseRaceHorseConfig?.[race.roomStatus.horses[seat]]?.profile ?? '';
      this.camera.snap(horse.nowDistance);
      // The places of horses that still run follow with the next frame.
      if (horse.finalRank) this.showRank(horse.finalRank);
    }
    this.setHand();
  }

  horseAt = (seat: number): HorseRaceHorseEntity | undefined => this.horses.get(seat);

  private signOf(seat: number) {
    return [this.signUI0, this.signUI1, this.signUI2, this.signUI3][seat];
  }
  private get routeItems() {
    return [this.routeItem0, this.routeItem1, this.routeItem2];
  }

  private setHand(): void {
    const { HorseRaceModel: race } = GameModules;
    const row = GameModules.Config.HorseRaceHorseConfig?.[race.roomStatus.horses[this.mainSeat]];
    // The type of the main horse sets the card limit. As long as that type is unknown, the hand is
    // left as it is.
    if (row) this.cards.setHand(race.getHand(), row.limitedCard);
  }

  /**
   * Runs once from `newRound` and then in each frame. The client starts `DELAY_MILLI_TIME` after
   * the server's start time. With 2400 ms left the label shows 3, with 400 ms it shows 1, and it
   * never falls to 0. If the time is already over, the race starts at once.
   */
  private countDown(): void {
    const left = this.startsAt + DELAY_MILLI_TIME - GameServer.serverTimeMilli;
    this.startCDLab.text = `${Math.max(1, Math.ceil(left / 1000))}`;
    if (left > 0) return;
    void playOnce(this.startAnim);
    this.startRun();
  }

  private startRun(statuses?: BySeat<HorseStatus>): void {
    this.ticks?.stop();
    this.isCounting = this.startCDGr.visible = false;
    this.isRunning = this.cards.canPlayCard = true;
    for (const horse of this.horses.values()) horse.playRunAnim();
    // The statuses of a race in progress take the same path as a server message, with `startsAt`
    // as their time.
    if (statuses) this.onRoomEvent({ time: this.startsAt, status: statuses });
    // Not as the window's music, which would return for a moment before the next countdown.
    GameModules.SoundManager?.PlayBg('horseRace_bgm_mp3');
  }

  // ---- each frame

  private onUpdate(): void {
    // The frame time comes in seconds, while speeds and effects count in ms.
    const ms = TimerManager.ins().getFrameTime() * 1000;
    // In the frame that ends the countdown the horses do not move yet. The hand and the ground are
    // updated in every state.
    if (this.isCounting) this.countDown();
    else if (this.isRunning) this.run(ms);
    this.cards.update(ms);
    this.placeGround(ms);
  }

  private run(ms: number): void {
    const now = GameServer.serverTimeMilli;
    const { totalDistance } = this.track;
    const { totalDistanceShow = 0 } = GameModules.Config.HorseRaceBaseConfig ?? {};
    // All horses move before anything is compared, so that camera, distances and ranks refer to
    // the same moment.
    for (const horse of this.horses.values()) horse.update(ms, now);
    const main = this.horses.get(this.mainSeat);
    if (main) {
      const others = [...this.horses.values()].filter((horse) => horse !== main);
      // Each distance is divided before it is added, so without other horses the mean is 0 and not
      // a division by zero. With others at 10, 20 and 30 and the main horse at 26, its lead is 6.
      const mean = others.reduce((sum, horse) => sum + horse.nowDistance / others.length, 0);
      this.camera.follow(main.nowDistance, main.extraSpeed, main.nowDistance - mean, ms, totalDistance);
      // Limited to 1, because horses run on behind the finish.
      this.showWay(Math.min(1, main.reach / totalDistance));
    }
    for (const horse of this.horses.values()) {
      this.takeHay(horse);
      if (horse === main) continue;
      // Converts the gap to the length shown to players: 5% of a track shown as 1200 gives 60,
      // positive if the horse is ahead of the main one.
      horse.setDistanceLab(((horse.reach - (main?.reach ?? 0)) * totalDistanceShow) / totalDistance);
    }
    this.showRanks();
  }

  private placeGround(ms: number): void {
    const { x } = this.camera;
    // The ground falls by `TILE_DROP` over each `TILE`, so the view has to sink with the camera's
    // way.
    const y = (x * TILE_DROP) / TILE;
    this.entityGr.x = -x;
    this.entityGr.y = -y;
    const tile = Math.floor(x / TILE);
    // At tile 4 the pictures show tiles 4 and 5. At tile 5 the second stays on 5, and only the
    // first, now out of view, moves on to 6.
    for (const [i, image] of [this.grImg1, this.grImg2].entries()) {
      // The pictures alternate, so that each keeps its texture while it is visible.
      const index = tile + ((i + tile) % 2);
      image.x = index * TILE - x;
      image.y = index * TILE_DROP - y;
      image.source = groundOf(index);
    }
    for (const [i, cloud] of [this.cloudImg1, this.cloudImg2].entries()) {
      this.drift += ms * 0.01;
      // The way of a cloud runs from 0 to 1700 and begins again, so it leaves on the left at -800
      // and returns on the right at 900. The drift moves it even while the camera stands.
      const way = (x * CLOUDS[i] + this.drift + i * 700) % 1700;
      cloud.x = 900 - way;
      cloud.y = 120 + i * 300 - (way * TILE_DROP) / TILE;
    }
    for (const horse of this.horses.values()) if (!horse.isMain) horse.updateSignUI();
  }
  private drift = 0;

  private takeHay(horse: HorseRaceHorseEntity): void {
    // Hay at 1000 is removed when the horse reaches 880. Hay already passed meets the condition in
    // each later frame too, so `playAmin` has to bear repeated calls until `reset`.
    for (const hay of this.hay[horse.index]) if (hay.x <= horse.x + AHEAD) hay.playAmin();
  }

  /** Updates the ranks by distance. Horses keep the rank that they have at the finish. */
  private showRanks(): void {
    // Equal leads, as at the start, are ordered by lane, so ranks do not flicker.
    const running = [...this.horses.values()]
      .filter(({ finalRank }) => !finalRank)
      .sort((a, b) => b.lead - a.lead || a.index - b.index);
    const finished = this.horses.size - running.length;
    // Running horses are ranked behind the finished ones: with one of four finished, they get 2 to
    // 4. Horses that finish in the same frame are still ordered by their lead, because the final
    // rank is taken from this order.
    for (const [i, horse] of running.entries()) {
      const rank = finished + i + 1;
      horse.setNowRank(rank);
      if (horse.isMain) this.showRank(rank);
      if (horse.runner.isFinished) horse.finalRank = rank;
    }
  }

  private showRank(rank: number): void {
    this.nowRankLab.text = `${rank}`;
  }

  private showWay(share: number): void {
    const { totalDistance } = this.track;
    const { drawCardDistance = [], totalDistanceShow = 0 } = GameModules.Config.HorseRaceBaseConfig ?? {};
    const { width } = this.routeGr;
    this.routeFlagGr.x = width * share;
    this.routeProg.width = Math.max(0, (width - 8) * share);
    // Shows what is left: after a quarter of a track shown as 1200, this is 900.0.
    this.routeFlagDistLab.text = text(METRES, (totalDistanceShow * (1 - share)).toFixed(1));
    for (const [i, item] of this.routeItems.entries())
      if (drawCardDistance[i]) item.x = (width * drawCardDistance[i]) / totalDistance - 10;
    // Hay at 0.4 is announced from 0.35 on. After the last hay the index points past the list,
    // which gives NaN, and the comparison below is then false.
    const next = drawCardDistance[this.warnings] / totalDistance;
    if (share >= next - WARNING) {
      this.warnings++;
      // Players who enter during the race have already passed some hay.
      if (share < next && !GameModules.HorseRaceModel.isSpector) this.cards.showCardMaxTip();
    }
    // Lights one mark per call, so a player who joins late sees the passed ones light up over the
    // next frames. The `?.` covers more distances than there are marks.
    if (share >= drawCardDistance[this.flags] / totalDistance) this.routeItems[this.flags++]?.active(true);
  }

  // ---- server messages

  private onRoomEvent({ time, status, events = [] }: RoomEvent): void {
    // The horses are corrected first, so that the effects of the events start from the state the
    // server sent with them.
    for (const [seat, one] of Object.entries(status)) this.horses.get(Number(seat))?.syncStatus(time, one);
    for (const event of events) this.onEvent(event);
  }

  private onEvent(event: RaceEvent): void {
    const { type, index, effect, cards = [], params = [], uids = [], cardInfos } = event;
    const horse = this.horses.get(index);
    const { HorseRaceModel: race } = GameModules;
    if (type === GameEventType.PLAYCARD) {
      this.showEffect(event);
      // The event carries only the values of the cards, so each value also serves as the `uid`
      // that the analyzer's input needs.
      const values = cards.map((value) => ({ uid: value, value, effect: 0 }));
      horse?.showPlayCard(this.cards.analyzer.analyze(values), params);
      if (race.isSpector && index === this.mainSeat) {
        // Looked up before the model removes them, because afterwards they are no longer in the
        // hand. Only a spectator's copy of the hand is changed here.
        const played = race.getHandCardsByUids(uids);
        race.updateHandCardsByPlayCard(uids);
        this.cards.playCards(played);
      }
    } else if (cardInfos?.length) {
      sound('gainCard');
      // Needs no check of the seat, since the server sends `cardInfos` only to the owner and his
      // spectators.
      race.updateHandCardsByDrawCard(cardInfos);
      this.cards.drawCards(cardInfos);
    } else if (type === GameEventType.ADDBUFF && effect !== EffectType.DRAW_CARD) this.showEffect(event);
  }

  private showEffect({ index, effect = EffectType.PLAY_CARD_SPEED_UP, effectInfo }: RaceEvent): void {
    const horse = this.horses.get(index);
    const { PLAY_CARD_SPEED_UP, PORP_SPEED_UP, SINGLE_SPEED_DOWN, ALL_SPEED_DOWN, TONGUE } = EffectType;
    const isFaster = effect === PLAY_CARD_SPEED_UP || effect === PORP_SPEED_UP;
    // A speed-up is shown even without its end time, just without speed lines. Other effects need
    // `effectInfo`, which the tongue reads without a further check.
    if (!horse || !(effectInfo || isFaster)) return;
    const isMain = index === this.mainSeat;
    if (effect === TONGUE) {
      horse.setTongue(effectInfo!.time);
      return;
    }
    horse.showPropTip(effect);
    if (isFaster && effectInfo) horse.setSpeedLineTime(effectInfo.time);
    if (effect === PORP_SPEED_UP) horse.playAccAnim();
    if (effect === SINGLE_SPEED_DOWN) horse.playTripAnim();
    if (effect === ALL_SPEED_DOWN) horse.playJumpAnim();
    // The number of the effect picks the sound, so the names must keep the order of `EffectType`.
    // Effects on other horses stay silent.
    if (isMain) sound(['speedUpNormal', 'whipSpeedup', 'slowdown', 'slowdown'][effect]);
  }
}
