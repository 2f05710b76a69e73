/*
 * Lets the player bet on one of two fighters and then shows the waiting time, the fight and its
 * result. Changes of the fight arrive as events and rerun UpdateContent, which chooses the visible
 * groups from the local stage and the player's side. The numbers of bets take a separate path: a
 * timer requests them, and their event refreshes just the shares and the extra reward. Across the
 * window, side 0 is blue and the left fighter, side 1 is red and the right one, and -1 means no
 * bet.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { openWindow } from '../../../ui/windows';
import { TemplePart } from '../messages';
import { partOf } from '../parts/lookup';
import { type GuessData, GuessStage, type TempleGuessPartData } from '../parts/TempleGuessPartData';
import type { GuessOption } from '../tables';
import { betShares } from './guess';

enum Words {
  WaitsForRed = 30080165, // 已支持红方，静候开打
  WaitsForBlue = 30080166, // 已支持蓝方，静候开打
  UntilFight = 30080167, // {0}后开打
  Left = 30080168, // 还有 {0}
  Red = 30080174, // 支持红方
  Blue = 30080175, // 支持蓝方
  NothingChosen = 30080176, // 先选一份赌注
  Question = 30032726, // 提示
}

const HELP = 93;
/** Interval in ms for updating the number of bets. */
const COUNTS = 10_000;
const [WON, LOST] = ['chat_bm_win', 'chat_bm_lose'];
const [RIGHT, WRONG] = ['zjm_bm_yccg', 'zjm_bm_ycsb'];
const show = Util.setIncludeInLayoutVisible;

/**
 * Returns a new array on each call, so the lists don't work on the array of the config. The
 * options themselves are shared with it.
 */
const options = (): GuessOption[] => [...(GameModules.Config.TempleBaseConfig?.guessOptions ?? [])];

export interface TempleGuessCell extends TempleGuessCellSkin {}
/** A stake with the additional reward for betting on the less popular side. */
export class TempleGuessCell extends ItemRenderer<GuessOption> {
  protected override dataChanged(): void {
    const { item, snapReward } = this.data;
    // The flag is added to a copy, because the item belongs to the config.
    this.itemIcon.data = { ...item, blockClick: true };
    this.snapImg.source = ResDataPath.GetImgByID(snapReward.id);
    this.snapLab.text = `+${snapReward.count}`;
  }
}

export interface TempleGuessRewardPanel extends TempleGuessRewardPanelSkin {}
/** Possible rewards of all stakes. */
export class TempleGuessRewardPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.list.updateData(options());
  }
}

export interface TempleGuessRewardCell extends TempleGuessRewardCellSkin {}
/** A stake with its reward and the additional reward for betting on the less popular side. */
export class TempleGuessRewardCell extends ItemRenderer<GuessOption> {
  protected override dataChanged(): void {
    const { item, snapReward } = this.data;
    this.stakeIcon.data = item;
    // The prize is twice the stake: for a stake of 100, the icon shows 200. Only the copy is
    // changed, so the stake's own icon keeps its count.
    this.prizeIcon.data = { ...item, count: 2 * item.count };
    this.snapIcon.data = snapReward;
  }
}

export interface TempleGuessPanel extends TempleGuessPanelSkin {}
/** A fight to bet on: its fighters, the bets, and the result. */
export class TempleGuessPanel extends BaseEuiView {
  private callBackFun: (() => void) | null = null;

  private get partData(): TempleGuessPartData | undefined {
    return partOf<TempleGuessPartData>(TemplePart.Guess);
  }

  /**
   * Read afresh on each access, because the fight can change while the window is open.
   */
  private get guessData(): GuessData | undefined {
    return this.partData?.extra;
  }

  protected override initUI(): void {
    this._AddClick(this.closeBtn, () => this.CloseSelf());
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.blueBtn, () => this.onGuessBtn(0, Words.Blue));
    this._AddClick(this.redBtn, () => this.onGuessBtn(1, Words.Red));
    this._AddClick(this.attrPkBtn, () =>
      openWindow(
        'TempleAttrPkPanel',
        this.guessData?.leftPkData ?? undefined,
        this.guessData?.rightPkData ?? undefined,
      ),
    );
    this._AddClick(this.playbackBtn, () => this.replay());
    this._AddClick(this.rewardBtn, () => openWindow('TempleGuessRewardPanel'));
    // Each stake has its own extra reward, so a new selection has to update the one displayed
    // beside the fighters.
    this._AddItemClick(this.list, () => this.updateFlipOver());
    this.blueBtn.label = text(Words.Blue);
    this.redBtn.label = text(Words.Red);
  }

  protected override OnOpen(closed?: () => void): void {
    this.callBackFun = closed ?? null;
    const changes = [
      'STATUS_UPDATE',
      'STATUS_LOCAL_UPDATE',
      'SELF_INFO_UPDATE',
      'STATUS_CHANGE_UPDATE',
      'FIGHT_INFO_UPDATE',
    ] as const;
    // The names of the events are put together from the endings above. The "as const" lets the
    // type checker verify that each resulting name exists.
    for (const change of changes) this.observe(MessageDef[`TEMPLE_GUESS_${change}`], this.UpdateContent);
    // New counts don't touch the stages or countdowns, so a full update isn't needed.
    this.observe(MessageDef.TEMPLE_GUESS_COUNT_UPDATE, this.updateProgressBar);
    this.list.updateData(options());
    // After a bet, the window shows the extra reward of its stake.
    const stake = options().findIndex(({ id }) => id === this.partData?.info?.guessId);
    // Without a bet, findIndex gives -1, which becomes 0 and selects the first stake. The
    // selection comes before the update below, which reads it for the extra reward.
    this.list.selectedIndex = Math.max(0, stake);
    this.UpdateContent();
    // Asks for the counts at once, so the player needn't wait for the timer's first turn.
    this.sendUpdateBarData();
    TimerManager.ins().doTimer(COUNTS, 0, this.sendUpdateBarData, this);
  }

  protected override OnClose(): void {
    // The timer has no limit of repetitions. Without this line, it would go on requesting counts
    // for a closed window.
    TimerManager.ins().removeAll(this);
    this.callBackFun?.();
  }

  private sendUpdateBarData(): void {
    // The timer keeps running in other states, but then sends nothing.
    if (this.partData?.state === 1) this.partData.sendGetBetInfo();
  }

  // ---- stages

  private UpdateContent(): void {
    const { partData, guessData } = this;
    // The window closes itself when the event is over or its data are gone. The remaining code
    // relies on both being there.
    if (!partData?.isOpen() || !guessData) {
      this.CloseSelf();
      return;
    }
    const { localState, leftPkData, rightPkData } = guessData;
    const hasBet = partData.side !== -1;
    this.nameLab0.text = leftPkData?.showInfo?.name ?? '';
    this.nameLab1.text = rightPkData?.showInfo?.name ?? '';
    // In each of the three stages, one of these five groups is visible. A player without a bet,
    // for example, sees guessGroup during betting, battleGroup during the fight and emptyGroup at
    // the result.
    show(this.guessGroup, localState === GuessStage.Betting && !hasBet);
    show(this.waitGroup, localState === GuessStage.Betting && hasBet);
    show(this.battleGroup, localState === GuessStage.Fighting);
    show(this.endGroup, localState === GuessStage.Result && hasBet);
    show(this.emptyGroup, localState === GuessStage.Result && !hasBet);
    show(this.playbackBtn, localState === GuessStage.Result);
    show(this.blueFistImg, partData.side === 0);
    show(this.redFistImg, partData.side === 1);
    // Without a bet, this gives the text for red, which nobody sees because waitGroup is hidden
    // then.
    this.waitTipLab.text = text(partData.side === 0 ? Words.WaitsForBlue : Words.WaitsForRed);
    this.showResult(partData);
    this.countDown(partData.endTime / 1000);
    this.updateProgressBar();
  }

  private showResult(partData: TempleGuessPartData): void {
    const { localState, fightResult = -1 } = this.guessData ?? {};
    const isOver = localState === GuessStage.Result;
    // A result of 1 means that blue has won. Before the result stage, the empty source removes the
    // images of an earlier fight.
    this.blueResultImg.source = isOver ? (fightResult === 1 ? WON : LOST) : '';
    this.redResultImg.source = isOver ? (fightResult === 1 ? LOST : WON) : '';
    // Whether the player guessed right can be said only if he has bet and the result has arrived.
    const isKnown = isOver && partData.side !== -1 && fightResult !== -1;
    this.tipImg.source = isKnown ? (partData.hasWon() ? RIGHT : WRONG) : '';
  }

  private countDown(end: number): void {
    // The fight starts this many seconds before the end. With an end at 1,000 and a fight time of
    // 60, the first two labels count down to 940 and the other three to 1,000.
    const { guessFightTime = 0 } = GameModules.Config.TempleBaseConfig ?? {};
    for (const label of [this.cdTimeLab0, this.cdTimeLab1]) {
      label.SetTextFormat(text(Words.UntilFight));
      label.SetEndTime(end - guessFightTime);
    }
    for (const label of [this.cdTimeLab2, this.cdTimeLab3, this.cdTimeLab5]) {
      label.SetTextFormat(text(Words.Left));
      label.SetEndTime(end);
    }
  }

  // ---- bets

  private updateProgressBar(): void {
    const { count } = this.guessData ?? {};
    // Until the first counts arrive, the shares stay as they are.
    if (!count) return;
    const { blue, red } = betShares(...count);
    const halves = [
      [this.blueGroup, this.blueImg, this.blueProLab, blue],
      [this.redGroup, this.redImg, this.redProLab, red],
    ] as const;
    for (const [group, image, label, { width, picture, label: words }] of halves) {
      group.width = width;
      // A side without width is hidden completely, including its label.
      group.visible = width > 0;
      image.source = picture;
      label.text = words;
    }
    // The counts also decide which side is less popular, so the extra reward may have to change
    // sides.
    this.updateFlipOver();
  }

  /** Shows the extra reward on the side with fewer bets. */
  private updateFlipOver(): void {
    // With 30 bets on blue and 50 on red, the reward appears on blue's side. With equal counts,
    // including no bets at all, neither side shows it.
    const [blue, red] = this.guessData?.count ?? [0, 0];
    const option = this.list.selectedItem as GuessOption | undefined;
    const groups = [
      [this.flipOverGroup0, this.flipOverItemIcon0, this.flipOverCount0, blue < red],
      [this.flipOverGroup1, this.flipOverItemIcon1, this.flipOverCount1, red < blue],
    ] as const;
    for (const [group, icon, label, isBold] of groups) {
      group.visible = !!option && isBold;
      // Without a selected stake, both groups are hidden already, and there is no reward to fill
      // in.
      if (!option) continue;
      icon.source = ResDataPath.GetImgByID(option.snapReward.id);
      label.text = `x${option.snapReward.count}`;
    }
  }

  private onGuessBtn(side: 0 | 1, words: Words): void {
    const option = this.list.selectedItem as GuessOption | undefined;
    if (!option) {
      tip(Words.NothingChosen);
      return;
    }
    const { id: itemId, count: itemCount } = option.item;
    const fighter = side ? this.nameLab1 : this.nameLab0;
    // Checked before the question, so a player who lacks the stake is never asked to confirm it.
    if (!GameModules.ItemModel.checkItemEnough(itemId, itemCount)) return;
    const question = {
      text: '',
      key: 'TempleGuess',
      options: {
        ...{ title: text(Words.Question), itemId, itemCount, btnName: say('押注') },
        // "Supports red", and the fighter's name.
        ...{ labDesc4: text(words), desc2: fighter.text },
      },
    };
    // Remembers which fight the question is about. The callback compares it with the current one,
    // so that a late answer doesn't place the bet on other fighters.
    const robots = this.guessData?.robotId;
    askInTurn([question], () => {
      // The next fight may have begun while the question was open.
      if (this.guessData?.robotId === robots) this.partData?.sendBet(side, option.id);
      else tip(() => say('押注已经结束'));
    });
  }

  // ---- the fight

  private replay(): void {
    const { partData } = this;
    const record = partData?.extra?.fightResultData;
    if (!partData) return;
    if (!record) {
      // The record is fetched on demand, and the answer starts this method again. If the window
      // has been closed in the meantime, no battle starts.
      partData.sendFightInfo(() => this.m_IsOpen && this.replay());
      return;
    }
    // The flags go into a copy, so the stored record stays unchanged for another replay. The flag
    // mustChangeTurn is set only for a player who has bet on red.
    const shown = { ...record, isBackFight: true, notChangeTurn: false, mustChangeTurn: partData.side === 1 };
    GameModules.RaidModel.doBattleAction(shown, () => {
      // The map leaves the battle first, and then the settlement window opens over it. It receives
      // true if the record's win is 1.
      GameMap.onExitBattle();
      openWindow('BattleSettlementView', record.win === 1, [], { isFriendly: true });
    });
  }
}
