/*
 * Runs the entrance screen, which has two states: without roundInfo it offers line-up and start,
 * and with it the lives and the buttons to go on. Events lead to UpdateContent, which redraws the
 * screen from the model; opening the screen and the start of a run also play the flag animation.
 * The figure and its place are kept between updates and are reset together on closing. Methods for
 * locking touches, raising a flag and moving the figure let a caller play the result of a stage
 * step by step.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { RedTrees } from '../../../core/red/trees';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { AsyncQueue } from '../../../core/util/AsyncQueue';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, type ProgressBar, Tween } from '../../../engine';
import { RoleShowSpine, ShowDataKey } from '../../../ui/spine';
import { MultipleTicketDataMgr, MultipleTicketType } from '../../../ui/trade/tickets/MultipleTicketDataMgr';
import { openWindow, showWayTo } from '../../../ui/windows';
import type { TeamFightFlagItem } from './cells';
import { COIN, EXTRA_TICKET, Season, TICKET } from './rules';

const ENDS_IN = 30036316; // 赛季剩余：
const BEGINS_IN = 30095056; // 距下赛季：
const SCORE = 30094022; // 积分
const NAMELESS = 1;
const [HELP, BOARD_HELP, RECORD] = [96, 97, 103];
const MUSIC = 'bgm_teamFight_mp3';
const [CALM, LIVELY] = [0xf2f2f2, 0xffffff];
const { TeamFight: TYPE } = MultipleTicketType;
/** Distance in px between the figure and a flag, and duration of its walk in ms. */
const [BESIDE, WALK] = [60, 800];
const [SIZE, STANDS, WALKS, PAUSE] = [0.35, 'm_stand_2', 'm_move_1', 300];

/**
 * Read anew at each use, so the cost follows the config; without a config it is one TICKET.
 */
const enterCost = () => GameModules.Config.TeamFightBaseConfig?.enterCost ?? { id: TICKET, count: 1 };
const holdsTicket = (): boolean => GameModules.ItemModel.checkItemEnough(enterCost().id, enterCost().count, false);

export interface TeamFightEntranceMainPanel extends TeamFightEntranceMainPanelSkin {}
/** The entrance of the team fight, with a flag for each stage of a run. */
export class TeamFightEntranceMainPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  private flagCellArr: TeamFightFlagItem[] = [];
  private figure: RoleShowSpine | undefined;
  /** Index of the flag at which the figure stands or to which it walks. */
  private place = -1;

  /**
   * Only an explicit false suppresses the tip about a locked system. An unlocked system is still
   * refused until the model has its info, which the screen needs for its display.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return (
      GameModules.UnlockSystem.isSystemUnlockTip(System.TeamFight, showTip !== false) &&
      !!GameModules.TeamFightModel.info
    );
  }

  static checkShowRedPoint(): boolean {
    const { UnlockSystem, TeamFightModel: model } = GameModules;
    // A season stage of 0 counts like missing info: no red point.
    if (!UnlockSystem.isSystemUnlock(System.TeamFight) || !model.info?.stage) return false;
    // A started run deserves the red point even without a ticket, because the entry is needed only
    // for a new one.
    return !!model.roundInfo || holdsTicket();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.zhenrongBtn, 2: this.startBtn, 3: this.firstChallengeBtn, 4: this.duringChallengeBtn };
  }

  protected override initUI(): void {
    const { flag0Item, flag1Item, flag2Item, flag3Item, flag4Item, flag5Item, flag6Item, flag7Item } = this;
    // The index in this array is the number of stages won before the flag: flag 0 belongs to stage
    // 1, flag 7 to stage 8.
    this.flagCellArr = [flag0Item, flag1Item, flag2Item, flag3Item, flag4Item, flag5Item, flag6Item, flag7Item];
    this.clouds.endSpeed = 30;
    this.clouds.playAnim(true);
    this._AddClick(this.startBtn, this.start);
    this._AddClick(this.closeBtn, this.goBack);
    for (const button of [this.firstChallengeBtn, this.duringChallengeBtn]) this._AddClick(button, this.goOn);
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.imageHelpBtn, () => GameModules.UserTips.showHelpContent(BOARD_HELP));
    const ways = {
      TeamFightBagPanel: this.zhenrongBtn,
      TeamFightRankRewardsWin: this.rewardBtn,
      TeamFightTopRankMainWin: this.topRankBtn,
      TeamFightHandBookMainWin: this.illusBtn,
      TeamFightTaskPanel: this.taskBtn,
      TeamFightLogPanel: this.logBtn,
    } as const;
    for (const [name, button] of Object.entries(ways)) {
      showWayTo(button, name as keyof typeof ways);
      this._AddClick(button, () => openWindow(name as keyof typeof ways));
    }
    this.bindRedNode(RedTrees.RaidRedTree, 'TeamFightRankReward', this.rewardBtn);
    this.bindRedNode(RedTrees.RaidRedTree, 'TeamFightTask', this.taskBtn);
    for (const button of [this.firstChallengeBtn, this.duringChallengeBtn])
      this.bindRedNode(RedTrees.RaidRedTree, 'tiaozhan', button);
  }

  protected override OnOpen(): void {
    const { TeamFightModel: model, ViewManager, GuideUtil, SoundManager } = GameModules;
    GameModules.RecordModel?.startRecord(RECORD);
    for (const event of ['TEAMFIGHT_INFO_UPDATE', 'TEAM_FIGHT_ONE_SETTLE_END', 'TEAM_FIGHT_ROUND_END_UPDATE'] as const)
      this.observe(MessageDef[event], this.UpdateContent);
    this.observe(MessageDef.TEAM_FIGHT_START_ONE_ROUND, this.startOneGame);
    // The item id is part of the event name, so this follows the entry cost and not the whole bag.
    this.observe(`${MessageDef.ITEM_CHANGE}${enterCost().id}`, this.updateStartBtn);
    // Lifts a lock that may remain from the display of an earlier result; otherwise the buttons
    // would stay dead.
    this.setLootGrTouchEnabled(true);
    this.UpdateContent(true);
    // A run that is already finished is closed on entering, without waiting for a tap.
    if (model.isAllEnd()) model.sendEarlyEnd();
    ViewManager.hideCloud();
    GuideUtil?.continueGuide();
    SoundManager?.playWindowBgm(this, MUSIC);
  }

  protected override OnClose(): void {
    GameModules.RecordModel?.endRecord(RECORD);
    this.figure?.parent?.removeChild(this.figure);
    this.figure?.Dispose();
    this.figure = undefined;
    // Without this reset, standAt would take the next figure for one already at its flag and
    // return before placing it.
    this.place = -1;
  }

  // ---- buttons

  private start(): void {
    // The season is checked first, so outside of it the tickets are not even asked for.
    const tickets = MultipleTicketDataMgr.ins().get(TYPE);
    if (GameModules.TeamFightModel.isGameStageOpen() && tickets?.haveEnoughTickets(true))
      openWindow('TeamFightStartBattlePanel');
  }

  /** Continues a started fight first. After a lost connection, a finished run may still have to be closed. */
  private goOn(): void {
    const { TeamFightModel: model } = GameModules;
    if (model.isAllEnd()) model.sendEarlyEnd();
    else if (model.checkIsCacheBattle()) model.StartBattleLayer();
    else openWindow('TeamFightShopPanel');
  }

  /**
   * Without a run the screen simply closes. During a run a window gets two choices: the first ends
   * the run early, the second only leaves the screen and sends nothing.
   */
  private goBack(): void {
    const { TeamFightModel: model } = GameModules;
    if (!model.roundInfo) this.CloseSelf();
    else
      openWindow(
        'SynthTowerPauseView',
        () => model.sendEarlyEnd(),
        () => this.CloseSelf(),
      );
  }

  /** Disables the buttons while the result of a stage is shown. */
  setLootGrTouchEnabled(isEnabled: boolean): void {
    this.lootGr.touchEnabled = this.lootGr.touchChildren = isEnabled;
  }

  // ---- display

  startOneGame(): void {
    this.UpdateContent(true);
  }

  /**
   * Also serves as an event handler, so the argument may be anything; the strict comparison with
   * true below keeps other values from starting the flag animation. Without info the display stays
   * unchanged.
   */
  UpdateContent(isEntering: unknown = false): void {
    const { info, roundInfo: run } = GameModules.TeamFightModel;
    if (!info) return;
    this.startGr.visible = this.zhenrongGr.visible = !run;
    this.startedGr.visible = this.challengeGr.visible = !!run;
    this.sceneBg2.tint = run ? LIVELY : CALM;
    this.currencyItem.data = { itemId: run ? COIN : TICKET };
    this.showRank();
    this.updateFlagInfo();
    if (run) this.showRun();
    // Must come after updateFlagInfo, which makes the flags visible and places the figure;
    // playFlags hides them again in order to reveal them in turn.
    if (run && isEntering === true) this.playFlags();
    this.timeDescLab.text = text(info.stage === Season.Running ? ENDS_IN : BEGINS_IN);
    this.timeLabel.SetEndTime(Math.floor(info.endTime / 1000));
    const tickets = MultipleTicketDataMgr.ins().get(TYPE);
    (tickets as { updateMultipe?(): void } | undefined)?.updateMultipe?.();
    this.startBtn.init(TYPE);
    this.switchBtn.init(TYPE);
    // The extra tickets are of use only for a start, so they take up space only if their system is
    // open and no run is in progress.
    Util.setIncludeInLayoutVisible(this.ticketCurrency, !!tickets?.isSystemOpen() && !run);
    this.ticketCurrency.data = { itemId: EXTRA_TICKET };
    this.updateStartBtn();
  }

  private showRank(): void {
    const { TeamFightModel: model, Config } = GameModules;
    // The info is certain here, because UpdateContent returns early without it.
    const { dan, rank: order, score } = model.info!;
    this.rankIcon.data = { rank: dan, order };
    // A missing rank is looked up as 0, and a rank without a row in the config gets the text
    // NAMELESS.
    this.rankDescLab.text = text(Config.TeamFightScoreConfig?.[dan ?? 0]?.name ?? NAMELESS);
    this.scoreLab.text = `${text(SCORE)} ${score}`;
    showDanBar(this.hpBar, score);
  }

  private updateStartBtn(): void {
    const isOpen = GameModules.TeamFightModel.isGameStageOpen();
    this.startBtn.setGrayAndEnabled(isOpen);
    // The red point needs both an open season and enough tickets, whereas the button itself
    // depends on the season alone.
    UIUtils.ShowRedPoint(this.startBtn, isOpen && holdsTicket());
  }

  private showRun(): void {
    const { TeamFightModel: model } = GameModules;
    const { win, lifeCost } = model.roundInfo!;
    this.hpList.updateData(model.getHpListDAta());
    // The button for the first challenge stays until a stage is won or a life is lost: with win 0
    // and lifeCost 1 the other button already takes its place.
    this.firstChallengeBtn.visible = !win && !lifeCost;
    this.duringChallengeBtn.visible = !this.firstChallengeBtn.visible;
  }

  // ---- flags

  updateFlagInfo(): void {
    const { TeamFightModel: model } = GameModules;
    // With 3 stages won, flags 0 to 2 are unlocked, flag 3 is the current one and the figure
    // stands there. Without a run, -1 matches no flag, so none is unlocked or current.
    const won = model.roundInfo?.stage ?? -1;
    for (const [i, cell] of this.flagCellArr.entries()) {
      const isUnlock = won > i;
      cell.visible = true;
      // Flags count from 0 and stages from 1, so flag 0 asks for the head of stage 1.
      cell.setData({ isUnlock, isCurIndex: won === i, headInfo: isUnlock ? model.getHeadInfo(i + 1) : undefined });
    }
    if (model.roundInfo) this.standAt(won);
    else if (this.figure) this.figure.visible = false;
  }

  /** If the flag does not exist, the figure stays in place. */
  private standAt(flag: number, walks = false): void {
    const cell = this.flagCellArr[flag];
    this.figure ??= this.createFigure();
    this.figure.visible = true;
    // The place is set when a walk begins, so an update during the walk ends here and does not
    // make the figure jump to its goal.
    if (!cell || this.place === flag) return;
    const { figure } = this;
    // Left of the flag's middle, at its lower edge: a cell at x 100 with a width of 80 gives 100 +
    // 40 - 60 = 80.
    const place = { x: cell.x + cell.width / 2 - BESIDE, y: cell.y + cell.height };
    this.place = flag;
    if (!walks) {
      // A walk still in progress would otherwise go on moving the figure away from its new place.
      Tween.removeTweens(figure);
      Object.assign(figure, place);
      return;
    }
    // The figure moves even if it cannot play an animation yet; in that case it just glides.
    if (figure.canPlayAnim) figure.setAnimtion(0, WALKS, true);
    Tween.get(figure, { override: true })
      .to(place, WALK)
      .call(() => void (figure.canPlayAnim && figure.setAnimtion(0, STANDS, true)));
  }

  private createFigure(): RoleShowSpine {
    const { FashionModel } = GameModules;
    const figure = new RoleShowSpine();
    Object.assign(figure, { scaleX: SIZE, scaleY: SIZE, touchEnabled: false });
    figure.setLoadCallBack(() => figure.setAnimtion(0, STANDS, true));
    const look = FashionModel?.CreteShowDataByInfo(FashionModel.GetShowServerData()) ?? {};
    // These two keys come after the spread so that their 0 replaces the sword and spirit of the
    // user's look.
    figure.setData({ ...look, [ShowDataKey.sword]: 0, [ShowDataKey.spirit]: 0 });
    this.flagGr.addChild(figure);
    return figure;
  }

  playOneFlagAnim(flag: number, done: () => void): void {
    const cell = this.flagCellArr[flag];
    // The callback runs in either case, so a sequence that waits for it goes on even after the
    // last flag.
    if (cell) cell.playUpAnim(done);
    else done();
  }

  /**
   * The callback depends on a timer as long as the walk and not on the walk itself. It therefore
   * also comes after 800 ms if the flag does not exist and the figure stays.
   */
  heroMoveAnim(flag: number, done?: () => void): void {
    if (this.flagCellArr[flag]) this.standAt(flag, true);
    if (done) TimerManager.ins().doTimer(WALK, 1, done, this);
  }

  /** Drops the flags into their places one after another, then shows the figure. */
  private playFlags(): void {
    // After all 8 stages there is no flag 8, so the index is limited to 7.
    const current = Math.min(this.flagCellArr.length - 1, GameModules.TeamFightModel.roundInfo?.stage ?? 0);
    const show = (isShown: boolean): void => {
      // The run is checked again at this moment, because it may have ended while the flags were
      // dropping.
      if (this.figure) this.figure.visible = isShown && !!GameModules.TeamFightModel.roundInfo;
      this.flagCellArr[current].setMaskFlagVis(isShown);
    };
    const queue = new AsyncQueue();
    // Everything is hidden before the queue starts; each step then reveals one flag, and its
    // animation calls next to let the following one begin.
    show(false);
    for (const cell of this.flagCellArr) cell.visible = false;
    for (const cell of this.flagCellArr)
      queue.push((next) => {
        cell.visible = true;
        cell.playEnterAnim(next);
      });
    queue.push((next) => {
      // The figure appears 300 ms after the last flag has dropped. The queue does not wait for
      // this, since next is called at once.
      TimerManager.ins().doTimer(PAUSE, 1, () => show(true), this);
      next();
    });
    queue.play();
  }
}

/** Shows the progress within a rank. The last rank has no maximum. */
export function showDanBar(bar: ProgressBar, score: number): string {
  // A negative maxValue stands for no maximum. With 250 and -1, the bar's maximum becomes 250, so
  // it is full, and the label reads 250/∞; with 30 and 100 it reads 30/100.
  const { curValue, maxValue } = GameModules.TeamFightModel.parseCurDanValueByScore(score);
  bar.maximum = Math.max(curValue, maxValue);
  bar.value = curValue;
  const label = maxValue < 0 ? `${curValue}/∞` : `${curValue}/${maxValue}`;
  // The label is fixed here, because the bar's own maximum is not the one to be displayed for the
  // last rank.
  bar.labelFunction = () => label;
  return label;
}
