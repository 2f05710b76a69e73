/*
 * Shows how a match ended and leads the player to his next step. `OnOpen` finds the seat of the
 * watched player, fills the general part and lets `showRanked` add level, score, rewards and stake
 * for ranked matches. Both buttons for leaving may first ask through `protectFirst` whether cards
 * should restore lost points, while the countdown leaves without cards. `isLeaving` is shared by
 * `onOk` and `onContinue`, so that one result is left only once. The selected multiple lives in
 * the race model, where `showCost` and `onContinue` read it.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, Ease, frame, system } from '../../../engine';
import { settings } from '../../../launcher/settings';
import { GameServer } from '../../../net/clock/GameServer';
import { UserWarn } from '../../../ui/popups';
import { followBone } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { askToLeave } from '../choice/spectators';
import { COIN, DOUBLE_CARD, HorseRaceCreateRoomType, PROTECT_CARD, ROUNDS, RoomStatus, TICKET } from '../consts';
import { HorseRaceMessageDef } from '../events';
import { costOf, isLastCall, startRanked } from '../lobby/HorseRaceMainView';
import type { MatchRecord, RoomInfo, RoundResult, SettleResult } from '../messages';
import { headOf, nameOf, riderFigure } from '../riders';
import {
  baseChange,
  formatTime,
  keptScore,
  levelOf,
  multiplesUpTo,
  nextMultiple,
  progressOf,
  recovery,
  standings,
} from '../rules';

const RANKS = [20075037, 20075038, 20075039, 20075069]; // 第一名 / 第二名 / 第三名 / 第四名
const BACK = 20075264; // 返回
const PROTECT = 20075076; // 使用护蹄符，拿回{0}分？
const TOO_LATE = 20075277; // 赛季即将结束，不再开始新的比赛
const ONE_STAKE = 20075073; // 购买赛场礼包可以提高押注
const MULTIPLE = 30098027; // {0}倍
const KEEPS = 20075292; // 骑士令免扣（今天还有{0}/{1}）
const NO_CARD = 20075293; // 骑士令免扣（未拥有）
/** Key under which the player can disable this question. It is separate because the answer uses cards. */
const PROTECT_KEY = 'HorseRaceProtect';
const REMINDER = 5000;
const [GAIN, LOSS] = [0x286257, 0x8c3427];

const race = () => GameModules.HorseRaceModel;
const levels = () => GameModules.Config.HorseRaceRankConfig;
const signed = (value: number): string => `(${value >= 0 ? '+' : ''}${value})`;

export interface HorseRaceSettleRankHorseIcon extends HorseRaceSettleRankHorseIconSkin {}
export class HorseRaceSettleRankHorseIcon extends Component {
  setData({ horseType, time, rank }: RoundResult): void {
    this.horseIcon.setData(horseType, time, rank === 1);
    this.horseIcon.hideBottomTime(true);
    this.timeLab.text = formatTime(time);
    // Ranks start at 1 and the list at 0, so rank 1 reads the first entry. A rank without an
    // entry, such as 5, is shown as a plain number.
    this.rankLab.text = RANKS[rank - 1] ? text(RANKS[rank - 1]) : `${rank}`;
  }
}

export interface HorseRaceSettlementRankView extends HorseRaceSettlementRankViewSkin {}
/** Result of a match: the player's place and, for ranked matches, the changes of his score. */
export class HorseRaceSettlementRankView extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  private room!: RoomInfo;
  private result: SettleResult | null = null;
  /**
   * Null while there is nothing to ask. `showRanked` sets it after a match without a gain, and
   * `protect` clears it.
   */
  private offer: ReturnType<typeof recovery> | null = null;
  private orderId = '';
  /**
   * Set as soon as one way out is taken, so that a second tap or the countdown does not leave the
   * room again.
   */
  private isLeaving = false;

  protected override initUI(): void {
    this._AddClick(this.okBtn, () => this.protectFirst(() => this.onOk()));
    this._AddClick(this.continueBtn, this.onContinueTap);
    this._AddClick(this.switchBtn, this.onSwitch);
    this._AddClick(this.spectorReturnBtn, () => askToLeave(this));
    this._AddClick(this.getIMRewardBtn, () => void GameModules.IMModel?.wxGetReward(this.orderId));
    followBone(this.horseSp, 'seat', this.manSp, { turns: true });
  }

  protected override OnOpen(room?: RoomInfo | null, result: SettleResult | null = null): void {
    // Looks up the seat by `perspectiveActorId`. Without a match the index is -1, which has no
    // rounds, so the check below closes the window. After that check `seat` is defined.
    const seat = Object.entries(room?.playerMap ?? {}).find(([, one]) => one.dbid === race().perspectiveActorId);
    const index = Number(seat?.[0] ?? -1);
    const rounds = race().roomStatus.result?.[index] ?? [];
    if (!room || rounds.length < ROUNDS) {
      this.CloseSelf();
      return;
    }
    Object.assign(this, { room, result, isLeaving: false });
    const place = standings(race().roomStatus.result).findIndex(({ playerIndex }) => playerIndex === index) + 1;
    this.showRider(seat![1].name ? seat![1] : null, index, place, rounds);
    this.showRanked(place);
    const { isSpector } = race();
    this.watchGp.visible = isSpector;
    this.okBtn.visible = this.continueBtn.visible = !isSpector;
    if (isSpector) this.bottomSpector.showFor({ canSwitch: false, canCheer: false });
    // Friends start the next race from their room.
    if (room.type === HorseRaceCreateRoomType.NORMAL)
      this.continueBtn.visible = this.continueBtn.includeInLayout = false;
    for (const item of [TICKET, COIN]) this.observe(`${MessageDef.ITEM_CHANGE}${item}`, () => this.showCost());
    void this.orderReward(place);
  }

  private showRider(player: Parameters<typeof nameOf>[0], seat: number, place: number, rounds: RoundResult[]): void {
    this.rankImg.source = `sm_js_txt_mc_${place}_png`;
    this.playerName.text = nameOf(player);
    this.playerIcon.data = headOf(player);
    for (const [i, icon] of [this.round1, this.round2, this.round3].entries()) icon.setData(rounds[i]);
    // The figure rides the horse of the last round. Ranked matches hide it, and so does a horse
    // without configuration.
    const horse = GameModules.Config.HorseRaceHorseConfig?.[rounds[ROUNDS - 1].horseType];
    this.runnerGr.visible = this.room.type !== HorseRaceCreateRoomType.QUALIFYING && !!horse;
    if (horse) {
      this.horseSp.res = horse.spineHorse;
      this.manSp.res = riderFigure(horse, seat);
      for (const figure of [this.horseSp, this.manSp]) figure.play(place === 1 ? 'm_stand_3' : 'm_stand_1');
      Object.assign(this.runnerGr, scale(1.5));
    }
    chain(this.rankImg, [
      [0, { ...scale(4), alpha: 0 }],
      [7, { ...scale(0.85), alpha: 1 }, Ease.cubicOut],
      [4, scale(1.1)],
      [4, scale(1)],
    ]);
    this.multiShowGp.visible = race().doubleCount > 0;
    // Each part is transparent for the given number of frames and then fades in over 5. The head
    // is complete after 10 frames, the stake after 12.
    for (const [part, frames] of [
      [this.headGr, 5],
      [this.rankedGr, 5],
      [this.roundsGr, 6],
      [this.stakeGr, 7],
      [this.runnerGr, 7],
    ] as const)
      chain(part, [[0, { alpha: 0 }], [frames], [5, { alpha: 1 }]]);
  }

  // ---- ranked matches

  private get record(): MatchRecord | undefined {
    return this.result?.record ?? race().matchInfo?.records.at(-1);
  }

  private showRanked(place: number): void {
    const isRanked = this.room.type === HorseRaceCreateRoomType.QUALIFYING;
    const { result, record } = this;
    this.rankedGr.visible = isRanked && !!result;
    this.stakeGr.visible = this.currencyGr.visible = isRanked;
    if (!isRanked || !result || !record) return;
    // The result holds the score after the match. With a score of 680 and a change of -20 the
    // player started at 700, and his old level follows from that.
    const before = result.score - result.addScore;
    const [from, to] = [levelOf(levels(), before) || 1, levelOf(levels(), result.score) || 1];
    const change = baseChange(levels()?.[from], place);
    this.offer =
      result.addScore <= 0 ? recovery(change, record, GameModules.ItemModel.GetItemCount(PROTECT_CARD)) : null;
    this.levelItem.data = { levelId: from, rankInfo: -1, needMaxSpine: true };
    this.AddTimer(500, 1, () => void this.levelItem.doStarChange(from, to));
    this.showScore(result.score, result.addScore);
    for (const [item, itemId] of [
      [this.currencyItem1, TICKET],
      [this.currencyItem2, COIN],
      [this.currencyItem3, DOUBLE_CARD],
    ] as const)
      item.data = { itemId };
    // The last place gets no rewards: with four players in the standings that is place 4.
    this.showRewards(result, place === standings(race().roomStatus.result).length);
    this.showLines(change, record);
    this.showProtection(race().isVIP && !!this.offer?.isProtected);
    this.showCost();
    this.AddLoopTimer(1000, this.countDown);
  }

  private showScore(score: number, addScore: number): void {
    const level = levelOf(levels(), score) || 1;
    const [value, most] = progressOf(levels(), level, score);
    this.levelNameLab.text = text(levels()?.[level]?.name ?? 0);
    // A maximum of at least 1 keeps the bar from having an empty range when `most` is 0. The label
    // still shows the values from `progressOf`.
    Object.assign(this.scoreBar, { maximum: Math.max(1, most), value });
    this.scoreBar.labelFunction = () => `${value}/${most}`;
    this.scoreLab.text = `${score}`;
    this.addScoreLab.text = signed(addScore);
    this.addScoreLab.textColor = addScore >= 0 ? GAIN : LOSS;
  }

  /** Card owners do not lose their level. Shows a hint if the card has just prevented a loss. */
  private showProtection(isProtected: boolean): void {
    UIUtils.setGray(this.protectGr, !race().isVIP);
    this.protectLab.text = isProtected ? say('骑士令保住了段位') : say('骑士令可保段位');
    const remind = (): void =>
      void chain(this.protectGr, [
        [4, scale(1.08), Ease.cubicOut],
        [5, scale(0.98)],
        [4, scale(1)],
      ]);
    if (!isProtected) return;
    remind();
    this.AddTimer(REMINDER, 0, remind);
  }

  private showRewards({ rewards, extraRewards }: SettleResult, isLast: boolean): void {
    const all = isLast ? [] : [...rewards, ...extraRewards];
    this.noRewardGp.visible = isLast;
    this.rewardGp.visible = all.length > 0;
    if (!all.length) return;
    // One picture stands for all rewards: the icon of the first with the sum of all counts. A
    // regular 10 and an extra 5 read 15+.
    this.rewardImg.source = ResDataPath.GetImgByID(all[0].id);
    this.rewardLab.text = `${all.reduce((sum, { count }) => sum + count, 0)}${extraRewards.length ? '+' : ''}`;
  }

  private showLines(change: number, { multi, rate, keep }: MatchRecord): void {
    const { privilegeDailyProtectTimes: most = 0 } = GameModules.Config.HorseRaceBaseConfig ?? {};
    this.line1Lab.text = `${change}`;
    this.line2Lab.text = rate ? `×(${multi}+${rate})` : `×${multi}`;
    const left = most - (race().matchInfo?.keepScore ?? 0);
    this.vipNoteLab.text = race().isVIP ? text(KEEPS, left, most) : text(NO_CARD);
    this.line3Lab.text = race().isVIP && change < 0 && keep > 0 ? `+${keptScore(change, keep, rate)}` : '--';
  }

  private showCost(): void {
    const { selectedMulti } = race();
    this.switchBtn.label = text(MULTIPLE, selectedMulti);
    this.costList.updateData(costOf(selectedMulti).rows);
  }

  private onSwitch(): void {
    const most = race().matchInfo?.multi ?? 1;
    if (multiplesUpTo(most).length < 2) {
      tip(ONE_STAKE);
      return;
    }
    race().selectedMulti = nextMultiple(race().selectedMulti, most);
    this.showCost();
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_MULTI_CHANGE);
  }

  private get secondsLeft(): number {
    const { status, time } = race().roomStatus;
    // Rounds up, so 12.4 seconds left show as 13 and the label does not reach 0 before the time is
    // over. Outside of the settlement status nothing is left.
    return status === RoomStatus.SETTLE ? Math.ceil((time - GameServer.serverTimeMilli) / 1000) : 0;
  }

  private countDown(): void {
    if (this.secondsLeft > 0) {
      this.okBtn.label = `${text(BACK)} (${this.secondsLeft}s)`;
      return;
    }
    // An open question is withdrawn by its text, so the text must be built exactly as in
    // `protectFirst`. The time is over, so the window closes without using cards.
    UserWarn.ins().takeBack(text(PROTECT, this.offer?.scoreRecover));
    // A tap meant for the vanished button could hit the lobby below. The noted time lets the lobby
    // ignore it.
    race().resultClosedAt = frame.now();
    this.onOk();
  }

  /** Offers to restore lost points while this is still possible. */
  private protectFirst(then: () => void): void {
    const { offer } = this;
    // Asks only if there are cards to use, points to regain and time left. In all other cases
    // `then` runs at once.
    const isDue = !!offer && offer.canUseCount > 0 && offer.scoreRecover > 0 && this.secondsLeft > 0;
    if (!isDue) {
      then();
      return;
    }
    const { canUseCount, scoreRecover } = offer;
    // Both answers lead to `then`. It does not wait for the server's reply to `protect`.
    const protect = (): void => {
      this.protect(canUseCount);
      then();
    };
    const options = { itemId: PROTECT_CARD, itemCount: canUseCount, labDesc4: '', warnWinType: PROTECT_KEY };
    UserWarn.ins().showItemCost(text(PROTECT, scoreRecover), { func: protect }, { func: then }, 'itemCost', options);
  }

  /** The answer may arrive after the window has closed. The record is updated anyway. */
  private protect(count: number): void {
    // Cleared before the request, so that a further tap does not ask again. The window can stay
    // open when `onContinue` finds too little for the stake.
    this.offer = null;
    race().sendHorseRaceProtect(count, (used, addScore) => {
      const { matchInfo } = race();
      const record = matchInfo?.records.at(-1);
      if (!matchInfo || !record) return;
      // Replaces the old change by the new one: a score of 680 with a change of -20 and a new
      // change of 0 gives 680 + 20 + 0 = 700.
      const score = record.score - record.addScore + addScore;
      const grade = levelOf(levels(), score) || 1;
      // Must be read before the record is overwritten below, since the animation starts at the old
      // level.
      const from = record.grade;
      Object.assign(record, { protect: used, score, addScore, grade });
      Object.assign(matchInfo, { score, grade });
      // Sent before the check of the window, so that listeners learn of the new score even if it
      // has closed.
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_FINISH_GAME);
      if (!this.isShow()) return;
      this.showScore(score, addScore);
      void this.levelItem.doStarChange(from, grade);
    });
  }

  // ---- next steps

  private onOk(): void {
    if (this.isLeaving || !this.isShow()) return;
    this.isLeaving = true;
    GameModules.SoundManager?.playMapBgm();
    if (this.room.type !== HorseRaceCreateRoomType.NORMAL) race().sendHorseRaceLeaveRoom();
    this.CloseSelf();
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_FINISH_GAME);
  }

  private onContinueTap(): void {
    // Near the end of the season the button only closes a ranked result, without the question
    // about cards.
    if (this.room.type === HorseRaceCreateRoomType.QUALIFYING && isLastCall()) {
      tip(TOO_LATE);
      this.onOk();
    } else this.protectFirst(() => this.onContinue());
  }

  private onContinue(): void {
    if (this.isLeaving) return;
    const { type, mode } = this.room;
    const { selectedMulti } = race();
    const isRanked = type === HorseRaceCreateRoomType.QUALIFYING;
    // Without enough for the stake the room is kept and `isLeaving` stays false, so the player can
    // try again from this window.
    if (isRanked && costOf(selectedMulti).isShort) {
      startRanked(selectedMulti, mode);
      return;
    }
    this.isLeaving = true;
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_FINISH_GAME);
    // The next match is started from the reply to this request. `type` and `mode` were read
    // before, so they still describe the finished match.
    race().sendHorseRaceLeaveRoom(() => {
      if (isRanked) startRanked(selectedMulti, mode);
      else openWindow('HorseRaceMatchingView', type, 1, mode);
      if (this.isShow()) this.CloseSelf();
    });
  }

  /** One host rewards the winner of a race among friends. */
  private async orderReward(place: number): Promise<void> {
    this.rewardIMGr.visible = false;
    const isFriendly = this.room.type === HorseRaceCreateRoomType.NORMAL;
    if (!settings.raceReward || !isFriendly || place !== 1 || system.runtime !== 'wechat') return;
    if (!GameModules.IMModel?.checkCanIMShare()) return;
    // A failed request becomes null, whose missing code is not 0 either, so the button stays
    // hidden as after a refusal.
    const reply = await GameModules.IMModel.wxSendReward(settings.raceReward).catch(() => null);
    if (reply?.errcode !== 0 || !this.isShow()) return;
    this.orderId = reply.order_id;
    this.rewardIMGr.visible = true;
  }

  protected override OnClose(): void {
    // The rankings and this view show their sign while this is above 0, so it is reset when the
    // result of the match closes.
    race().doubleCount = 0;
    // Reads the model and not `this.room`, which may be unset if `OnOpen` closed the window for
    // lack of a room.
    const isFriendly = race().roomInfo?.type === HorseRaceCreateRoomType.NORMAL;
    const waits = race().roomStatus.status === RoomStatus.PREPARE;
    if (isFriendly && waits && !race().isSpector && race().matchInfo?.stage) openWindow('HorseRaceFriendMatchView');
  }
}
