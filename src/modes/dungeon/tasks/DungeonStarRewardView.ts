import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, frame, parseMarkup } from '../../../engine';
import { LAST_REEL } from '../floor';
import { Find } from '../things';

const NUM_SPACE = 100;
const DIGITS = 10;
const [TURNS, DURATION] = [5, 5000];
const PAUSE = 500;
const ABOUT = 30036938; // 用星印依次转动四格，末格停下时得奖；四格相同，奖励五倍
const COST = 30036822; // 转动所需
const NO_ROUND = 30036828; // 本周的星盘已经转完
const [ENOUGH, SHORT] = [0x0ca53b, 0xd64e4e];

const quartInOut = (t: number): number => (t < 0.5 ? 8 * t ** 4 : 1 - 8 * (1 - t) ** 4);

export interface DungeonStarRewardRoll extends DungeonStarRewardRollSkin {}
/** A reel with ten digits. It turns five times and stops at one of them. */
export class DungeonStarRewardRoll extends Component {
  reel = 0;
  private timer = 0;
  private way = 0;
  isRolling = false;
  private done: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.groupNum.mask = this.rectMask;
    this.setStart();
  }

  /** Shows a digit without animation, or the reel before its first one. */
  setStart(start = -1): void {
    this.isRolling = false;
    this.startImg.visible = start < 0;
    this.place(start * NUM_SPACE);
  }

  playAnim(target: number, done: () => void): void {
    this.startImg.visible = false;
    this.way = (TURNS * DIGITS + target + 1) * NUM_SPACE;
    Object.assign(this, { done, timer: 0, isRolling: true });
  }

  onUpdate(elapsed: number): void {
    if (!this.isRolling) return;
    this.timer += elapsed;
    const share = Math.min(1, this.timer / DURATION);
    this.place(this.way * quartInOut(share) - NUM_SPACE);
    if (share < 1) return;
    this.isRolling = false;
    this.done?.();
  }

  /**
   * Positions the digits. Those that leave at the bottom appear again at the top. Before the first turn, all are hidden above the window.
   */
  private place(position: number): void {
    const round = DIGITS * NUM_SPACE;
    for (let digit = 0; digit < DIGITS; digit++) {
      const away = position - digit * NUM_SPACE;
      const label = this.groupNum.getChildAt(digit);
      if (label) label.verticalCenter = away - round * Math.max(0, Math.round(away / round));
    }
  }

  set isChosen(isChosen: boolean) {
    this.frameImg.visible = isChosen;
  }
}

export interface DungeonStarRewardView extends DungeonStarRewardViewSkin {}
/** The player uses stars to turn the reels one after another. The last one completes the round. */
export class DungeonStarRewardView extends BaseEuiView {
  private selectId = 0;
  private blockRollBtn = false;
  /** Shows the reward of the finished round. */
  private prize: (() => void) | undefined;

  static findEmptyRollId = (): number => GameModules.DungeonRaidModel.getNextStarReel();

  /** Whether the player has enough stars for a reel. */
  static checkShowRedPoint(): boolean {
    const { DungeonRaidModel: model, ItemModel, Config } = GameModules;
    const star = Config.DungeonSlotCatConfig?.[DungeonStarRewardView.findEmptyRollId()]?.star;
    const isLeft = model.getStarRecordsRound() < (Config.DungeonBaseConfig?.slotCatTimePerWeek ?? 0);
    return !!star && isLeft && ItemModel.GetItemCount(Find.Star) >= star;
  }

  private get rolls(): DungeonStarRewardRoll[] {
    return [this.roll0, this.roll1, this.roll2, this.roll3];
  }

  protected override initUI(): void {
    this._AddClick(this.btnRoll, this.onClickRoll);
  }

  protected override OnOpen(): void {
    const reels = Object.keys(GameModules.Config.DungeonSlotCatConfig ?? {}).map(Number);
    for (const [i, roll] of this.rolls.entries()) roll.reel = reels[i] ?? 0;
    this.observe(MessageDef.DUNGEON_STAR_REWARD_PLAY_ANIM, this.playRoll);
    this.observe(MessageDef.DUNGEON_INFO_UPDATE, this.refresh);
    frame.start(this.onUpdate, this);
    this.blockRollBtn = false;
    this.updateRolls();
    this.select(DungeonStarRewardView.findEmptyRollId());
    this.spEff.setAnimation(0, 'a_1', true);
    this.labRewardTips.textFlow = parseMarkup(text(ABOUT));
  }

  protected override playerChanged(): void {
    this.updateCost();
  }

  protected override OnClose(): void {
    frame.stop(this.onUpdate, this);
    TimerManager.ins().removeAll(this);
    // Show the reward even if the player closes the window before the last reel stops.
    this.showPrize();
  }

  private showPrize(): void {
    const { prize } = this;
    this.prize = undefined;
    prize?.();
  }

  private endRound(): void {
    this.showPrize();
    this.select(DungeonStarRewardView.findEmptyRollId());
  }

  private onUpdate(): void {
    for (const roll of this.rolls) roll.onUpdate(frame.step);
  }

  /** Shows the digits of the current round, which the player may have started earlier. */
  private updateRolls(): void {
    const digits = GameModules.DungeonRaidModel.getStarDigits();
    for (const roll of this.rolls) roll.setStart(digits[roll.reel]);
  }

  private select(reel: number): void {
    this.selectId = reel;
    for (const roll of this.rolls) roll.isChosen = roll.reel === reel;
    this.updateCost();
  }

  /** A new week starts a new round. */
  private refresh(): void {
    if (!this.rolls.some(({ isRolling }) => isRolling)) this.select(DungeonStarRewardView.findEmptyRollId());
  }

  private updateCost(): void {
    const { Config, ItemModel, DungeonRaidModel: model } = GameModules;
    const star = Config.DungeonSlotCatConfig?.[this.selectId]?.star ?? 0;
    const owned = ItemModel.GetItemCount(Find.Star);
    this.labStarCount.text = `${owned}/${star}`;
    this.labStarCount.textColor = owned >= star ? ENOUGH : SHORT;
    this.labRewardDesc.text = text(COST);
    this.labRewardRound.text = `${model.getStarRecordsRound()}/${Config.DungeonBaseConfig?.slotCatTimePerWeek ?? 0}`;
  }

  private onClickRoll(): void {
    const { Config, ItemModel, DungeonRaidModel: model } = GameModules;
    if (this.blockRollBtn) return;
    if ((Config.DungeonBaseConfig?.slotCatTimePerWeek ?? 0) <= model.getStarRecordsRound()) {
      tip(NO_ROUND);
      return;
    }
    // This tap only resets the reels for the next round.
    if (this.selectId <= 0) {
      this.updateRolls();
      this.select(DungeonStarRewardView.findEmptyRollId());
      return;
    }
    if (this.selectId === 1) this.updateRolls();
    const star = Config.DungeonSlotCatConfig?.[this.selectId]?.star;
    if (star && ItemModel.checkItemEnough(Find.Star, star)) model.sendStarDraw(this.selectId);
  }

  private playRoll(reel: number, value: number, show?: () => void): void {
    const roll = this.rolls.find((one) => one.reel === reel);
    const isLast = reel === LAST_REEL;
    if (!roll) return;
    this.blockRollBtn = isLast;
    // The reward of the previous round may still wait for the end of its animation.
    this.prize = show ?? this.prize;
    this.select(reel);
    // The next reel can be started while this one is still turning.
    this.selectId = DungeonStarRewardView.findEmptyRollId();
    this.updateCost();
    roll.playAnim(value, () => {
      if (!isLast) {
        this.select(DungeonStarRewardView.findEmptyRollId());
        return;
      }
      this.blockRollBtn = false;
      this.select(0);
      void this.spEff
        .setAnimation(0, 'a_2', false)
        .waitPlayEnd()
        .then(() => this.spEff.setAnimation(0, 'a_1', true));
      TimerManager.ins().doTimer(PAUSE, 1, this.endRound, this);
    });
  }
}
