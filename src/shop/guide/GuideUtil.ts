import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseClass } from '../../core/modules/BaseClass';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { LayerManager } from '../../core/view/LayerManager';
import { PopPanelMgr, PopUpTurn } from '../../core/view/PopPanelMgr';
import { type DisplayObject, frame, storage } from '../../engine';
import { TTReport } from '../../launcher/host/TTReport';
import { TaskStatus, TaskType } from '../tasks/rules';
import { GuideHand } from './GuideHand';
import { GuideViewTable } from './GuideViewTable';
import { guideRow } from './rows';
import { GuideType, Interrupt } from './steps';

const NONE = -1;
/** Delay in frames before a step is shown: if its window is open, and at most while it is opening. */
const [SHORT_DELAY, LONG_DELAY] = [8, 90];
/** Time in frames for the next step to follow before the hand disappears. */
const CLOSING = 6;
const [HIDDEN, SHOWN] = [0, 1];
const FINISHED_RECORD = 100;
/** Interval in ms at which a running step is compared with its window. */
const CHECK_MS = 500;
/** First tutorials, which are reported to the operator. */
const TUTORIALS = [1031, 11031];
const STARTS_GUIDE = 1;
/** Tutorial of the treasure box, started when a new player is idle. */
const LOST = { guide: 1001, newGuide: 11001, after: 15_000, level: 5 };

const isNewPanel = (): boolean => !!registry.get('MainPanelHelper')?.isNewMainPanel();

/** Runs tutorials step by step. */
export class GuideUtil extends BaseClass {
  /** The time when the last box was opened or the hand was hidden. */
  boxGuideCheckTime = 0;
  /** Whether the guide is only a hint for an idle player, which blocks nothing. */
  isHint = false;
  private readonly mGuideDoneCount: Record<number, number> = {};
  private readonly triggerGuideRecord: Record<number, 1> = {};
  private lastCheck = 0;
  private m_GuideId = NONE;
  private m_ShowState = HIDDEN;
  private m_GuideDelay = 0;
  private m_GuideStep: number | null = null;
  private m_RunningStep: number | null = null;
  /** Next step, which starts when its window opens or a feature triggers it. */
  private waiting: number | null = null;
  /** A guide that waited for its window when another one started. */
  private postponed: { guide: number; step: number } | null = null;
  /** The task that has started the guide. */
  private task: number | undefined;
  /** The task whose window was opened last. */
  private openedTask = 0;
  private localDone: number[] = [];
  private theHand: GuideHand | undefined;
  /** Windows that still play their entrance. */
  private readonly entering = new Set<object>();

  private get hand(): GuideHand {
    this.theHand ??= new GuideHand();
    return this.theHand;
  }

  Init(): void {
    frame.start(this.UpdateTime as never, this);
    MessageCenter.ins().addListener(MessageDef.ANY_VIEW_OPEN, this.onViewOpen, this);
  }

  get GuideId(): number {
    return this.m_GuideId;
  }

  get RunningStep(): number | null {
    return this.m_RunningStep;
  }

  getConfig = guideRow;
  isDuringGuide = (): boolean => this.m_GuideId !== NONE;

  /** Whether the guide only waits until its next window opens, possibly much later. */
  get isPaused(): boolean {
    const { waiting, m_GuideId: guide } = this;
    return waiting !== null && guideRow(guide, waiting - 1)?.interrupt === Interrupt.UntilOpen;
  }

  /** Whether announcements, offers and other guides must wait for this guide. */
  get isBlocking(): boolean {
    return this.isDuringGuide() && !this.isHint && !this.isPaused;
  }

  /** Whether the running step points at this target of a window. */
  isPointingAt(panel: number, position: number): boolean {
    const row = guideRow(this.m_GuideId, this.m_RunningStep ?? this.m_GuideStep ?? 0);
    return this.isDuringGuide() && row?.panel === panel && row.pos === position;
  }

  isDragGuide(): boolean {
    return this.m_ShowState === SHOWN && !!guideRow(this.m_GuideId, this.m_RunningStep ?? 0)?.targetPos;
  }

  /** Whether a guide is at this step; with the flag, also while the step still waits. */
  checkIsInOrderGuide(guide: number, step: number, orWaits = false): boolean {
    if (this.m_GuideId !== guide) return false;
    return this.m_RunningStep === step || (orWaits && (this.m_GuideStep === step || this.waiting === step));
  }

  // ---- the run of a guide

  Start(guide: number, isHint = false): void {
    const { isPaused, waiting, m_GuideId: before } = this;
    if (before === guide && !isHint && this.m_ShowState === SHOWN) this.hand.remind();
    // A player who has stopped is shown the start again.
    if ((before === guide && !(isHint && isPaused)) || !guideRow(guide, 1)) return;
    if (isPaused && before !== guide) this.postponed = { guide: before, step: waiting! };
    this.isHint = isHint;
    this.task = undefined;
    this.m_GuideId = guide;
    this.plan(1);
  }

  /** Starts a guide for a task. The hand leaves when the task is done. */
  startFor(task: number, guide: number): void {
    this.Start(guide);
    if (this.m_GuideId === guide) this.task = task;
  }

  /** The player has opened the window of a task. He no longer needs a guide that only points at the task. */
  onTaskOpened(task: number): void {
    this.openedTask = task;
    if (this.task === task && !guideRow(this.m_GuideId, 2)) this.finish(this.m_GuideId, 1);
  }

  /** Starts the guide of a task that the player has tapped. If there is nothing to point at, he gets only its first text. */
  explain(guide: number, task = 0): void {
    const { panel = 0, pos = 0, langId } = guideRow(guide, 1) ?? {};
    const found = GuideViewTable.GetTarget(panel, pos);
    if (found && !found.target) {
      tip(langId || say('正在自动进行，稍等即可'));
      return;
    }
    // The player left before the next step and taps the task again, so start over. Keep the next step, because its window may still open.
    if (this.m_GuideId === guide && (this.m_GuideStep ?? this.waiting ?? 1) > 1) {
      if (this.isPaused) this.postponed = { guide, step: this.waiting! };
      this.HideGuideHand();
    }
    this.startFor(task, guide);
  }

  /** Clears the screen and starts the guide that the tables have for a jump. Each layout of the main screen can have one. */
  showByJump(jump: number): void {
    const guides = Object.entries(GameModules.Config.GuideConfig ?? {}).flatMap(([id, steps]) =>
      steps?.[1]?.jump === jump ? [{ id: Number(id), panel: steps[1].panel }] : [],
    );
    if (!guides.length) return;
    GameModules.ViewManager.closeAllPopUp();
    this.explain((guides.find(({ panel }) => GuideViewTable.isOpen(panel)) ?? guides[0]!).id);
  }

  private plan(step: number): void {
    this.waiting = null;
    this.m_GuideStep = step;
    const { panel = 0, guideType } = guideRow(this.m_GuideId, step) ?? {};
    this.m_GuideDelay = guideType === GuideType.ABChat || GuideViewTable.isOpen(panel) ? SHORT_DELAY : LONG_DELAY;
  }

  /** Continues after a step, like a tap on its target. */
  doNextGuide(guide: number, step: number): void {
    if (guide !== this.m_GuideId) return;
    if (guideRow(guide, step)?.interrupt) this.waitToGuide(step + 1);
    else this.plan(step + 1);
  }

  /** Whether a guide shows this step, is about to show it, or waits after it. */
  isAtStep(guide: number, step: number): boolean {
    if (guide !== this.m_GuideId) return false;
    return this.m_RunningStep === step || this.m_GuideStep === step || this.waiting === step + 1;
  }

  /** Postpones the next step. */
  waitToGuide(step = (this.m_RunningStep ?? 0) + 1): void {
    this.hide();
    this.m_GuideStep = null;
    this.waiting = step;
  }

  /** The hand waits while a window plays its entrance. */
  setEntering(window: object, isEntering: boolean): void {
    if (isEntering) this.entering.add(window);
    else this.entering.delete(window);
  }

  /** Starts the step that waits; if a window is named, only a step in that window. */
  continueGuide(panel?: number): void {
    const { waiting } = this;
    if (waiting === null) return;
    if (panel === undefined || guideRow(this.m_GuideId, waiting)?.panel === panel) this.plan(waiting);
  }

  /** Continues a postponed guide if its window is open and no other guide runs. */
  private resume(): void {
    const { guide, step } = this.postponed ?? {};
    const isOther = this.isDuringGuide() && this.m_GuideId !== guide;
    if (!guide || !step || isOther || !GuideViewTable.isOpen(guideRow(guide, step)?.panel ?? 0)) return;
    this.postponed = null;
    this.isHint = false;
    this.m_GuideId = guide;
    this.plan(step);
  }

  private onViewOpen(): void {
    this.resume();
    const { waiting, m_GuideId: guide } = this;
    if (waiting !== null && guideRow(guide, waiting - 1)?.interrupt === Interrupt.UntilContinued) return;
    const step = waiting ?? this.m_GuideStep;
    const panel = step !== null && guideRow(this.m_GuideId, step)?.panel;
    if (panel && GuideViewTable.isOpen(panel)) this.plan(step);
    else if (!this.isBlocking) this.welcome();
  }

  /** Starts the guide of a window that the player does not know yet. */
  private welcome(): void {
    for (const [id, steps] of Object.entries(GameModules.Config.GuideConfig ?? {})) {
      const first = steps?.[1];
      const isNew = first?.onFirstVisit && this.checkLocalGuide(Number(id));
      if (isNew && GuideViewTable.isOpen(first.panel)) this.Start(Number(id));
    }
  }

  UpdateTime(now: number): false {
    if (this.m_GuideStep !== null && !this.entering.size) {
      if (this.m_GuideDelay) this.m_GuideDelay--;
      else {
        const step = this.m_GuideStep;
        this.m_GuideStep = null;
        this.DoGuide(step);
      }
    }
    if (this.m_ShowState === SHOWN && this.hand.stage) {
      this.hand.OnUpdate(frame.step);
      if (now - this.lastCheck > CHECK_MS) this.checkTarget(now);
    }
    if (this.m_ShowState > SHOWN && --this.m_ShowState <= SHOWN + 1) {
      this.hand.OnClose();
      this.m_ShowState = HIDDEN;
      this.boxGuideCheckTime = GameModules.GameServer.serverTimeMilli;
    }
    return false;
  }

  /** Whether the player has already done the task of this guide, so that he needs no way to it. */
  private get isTaskDone(): boolean {
    return !!this.task && GameModules.TaskModel.checkTaskWinById(this.task);
  }

  /** Follows a target that has changed, and goes on if the game or the player has done the step in another way. */
  private checkTarget(now: number): void {
    this.lastCheck = now;
    const { m_GuideId: guide, m_RunningStep: step } = this;
    const row = guideRow(guide, step ?? 0);
    if (!row || step === null || this.m_GuideStep !== null || row.guideType === GuideType.ABChat || row.targetPos)
      return;
    if (!GuideViewTable.isOpen(row.panel)) return;
    const { window, target } = GuideViewTable.GetTarget(row.panel, row.pos) ?? {};
    const isUnneeded = step === 1 && this.isTaskDone && window === registry.get('MainPanelHelper')?.getView();
    if (target === null || isUnneeded) this.HideGuideHand();
    else if (!target) this.pass(guide, step);
    else if (!this.hand.follow(target)) this.plan(step);
  }

  private hide(): void {
    if (this.m_ShowState === SHOWN) this.m_ShowState = CLOSING;
    this.m_RunningStep = null;
  }

  /** Ends the guide, because it is complete or cannot continue. */
  HideGuideHand(isFinished = false): void {
    this.hide();
    this.m_GuideStep = this.waiting = null;
    if (isFinished) this.mGuideDoneCount[this.m_GuideId] = (this.mGuideDoneCount[this.m_GuideId] ?? 0) + 1;
    this.m_GuideId = NONE;
    this.task = undefined;
  }

  // ---- steps

  DoGuide(step: number): void {
    const guide = this.m_GuideId;
    const row = guideRow(guide, step);
    if (!row) {
      this.HideGuideHand();
      return;
    }
    if (row.preCon?.length && !GameModules.UnlockSystem.checkConditions(row.preCon)) {
      console.log(`guide condition failed: ${guide}, ${step}`);
      this.HideGuideHand();
      return;
    }
    if (this.isAlreadyDone(guide, step)) {
      this.plan(step + 1);
      return;
    }
    if (row.guideType === GuideType.ABChat) {
      this.lay(LayerManager.UI_Popup, step);
      this.hand.ShowABChat(guide, step);
      return;
    }
    this.speciGuideStart(guide, step);
    const found = GuideViewTable.GetTarget(row.panel, row.pos, row.targetPos);
    if (!found?.target) {
      const hasWaited = guideRow(guide, step - 1)?.interrupt === Interrupt.UntilOpen;
      if (found?.target === null && hasWaited) this.waitToGuide(step);
      // The player was faster than the guide.
      else if (found && found.target !== null && guideRow(guide, step + 1)) this.plan(step + 1);
      else {
        this.HideGuideHand();
        // The player has left for another window, whose guide had to wait.
        if (!GuideViewTable.isOpen(row.panel)) this.welcome();
      }
      return;
    }
    const { window, holder, target, dragTarget } = found;
    const isFirst = this.m_ShowState === HIDDEN;
    this.lay(LayerManager.GetTopLayer(window) ?? window.parent!, step, window);
    const { hand } = this;
    const drags = !!row.targetPos && !!dragTarget;
    hand.setDragAnimVisible(drags);
    hand.setFingerAnim(!drags);
    if (drags) hand.ShowDragAnim(guide, step, holder, target, dragTarget);
    else if (isFirst) hand.ShowTarget(guide, step, holder, target);
    else hand.MoveToTarget(guide, step, holder, target);
  }

  /** Whether the player was faster than the guide and has already opened the window of the next step. */
  private isAlreadyDone(guide: number, step: number): boolean {
    const [row, next] = [guideRow(guide, step), guideRow(guide, step + 1)];
    if (!row || !next || row.interrupt === Interrupt.UntilContinued) return false;
    return GuideViewTable.isAbove(next.panel, row.panel);
  }

  /** Places the hand directly above the window of its target. */
  private lay(layer: NonNullable<DisplayObject['parent']>, step: number, window?: DisplayObject): void {
    this.hand.removeFromParent();
    Object.assign(this.hand, { left: 0, right: 0, top: 0, bottom: 0 });
    layer.addChildAt(this.hand, window?.parent === layer ? layer.getChildIndex(window) + 1 : layer.numChildren);
    this.hand.visible = true;
    // Gives the hand and its shade the size of the layer before they are drawn.
    layer.validateNow();
    this.m_ShowState = SHOWN;
    this.m_RunningStep = step;
  }

  /** Some windows must scroll to the target first. */
  private speciGuideStart(guide: number, step: number): void {
    const { panel = 0, pos = 0 } = guideRow(guide, step) ?? {};
    const [name, page] = GuideViewTable.GetViewList()[panel] ?? [];
    const view = name ? GuideViewTable.GetView(name, page) : undefined;
    const holder = (view?.page ?? view?.window) as { showGuideTarget?(pos: number): void } | undefined;
    holder?.showGuideTarget?.(pos);
  }

  OnTargetTap(guide: number, step: number): void {
    if (guide !== this.m_GuideId || step !== this.m_RunningStep) return;
    const row = guideRow(guide, step);
    if (!row || (row.ui && !GuideViewTable.isOpen(row.ui))) this.HideGuideHand();
    else this.pass(guide, step);
  }

  private pass(guide: number, step: number): void {
    if (guideRow(guide, step + 1)) this.doNextGuide(guide, step);
    else this.finish(guide, step);
  }

  /** Ends a tutorial step in which something had to be dragged. */
  endDragGuide(): void {
    if (!this.isDragGuide()) return;
    this.hand.setDragAnimVisible(false);
    this.OnTargetTap(this.m_GuideId, this.m_RunningStep!);
  }

  /** The target was removed, possibly only because its list was redrawn. */
  OnTargetRemoved(guide: number, step: number): void {
    if (guide !== this.m_GuideId || step !== this.m_RunningStep || this.m_GuideStep !== null) return;
    this.hide();
    this.plan(step);
  }

  /** Ends a guide that the player does not need again. */
  finish(guide: number, step: number): void {
    this.HideGuideHand(true);
    dispatch(MessageDef.GUIDE_FINISH, guide, step);
    GameModules.RecordModel?.sendRecord(FINISHED_RECORD, guide, step);
    if (TUTORIALS.includes(guide)) TTReport.getInstance().report('complete_tutorial', { is_success: true });
    if (this.checkLocalGuide(guide)) {
      this.localDone.push(guide);
      storage.setItem(this.localKey, JSON.stringify(this.localDone));
    }
  }

  // ---- starting tutorials

  private get localKey(): string {
    return `LOCAL_GUIDE_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  /** Loads the guides that this player has already seen on this device. */
  initLocalGuide(): void {
    try {
      this.localDone = JSON.parse(storage.getItem(this.localKey) ?? '[]');
    } catch {
      this.localDone = [];
    }
  }

  /** Whether a one-time guide was not shown yet. */
  checkLocalGuide(guide: number): boolean {
    return !this.localDone.includes(guide);
  }

  /** Starts the guide of a new task, at most once until the game restarts. */
  taskGuideCheck(type = TaskType.Main): void {
    const { TaskModel: tasks } = GameModules;
    if (!registry.get('MainPanelHelper')?.getView()) return;
    const isShown = type === TaskType.Main || type === TaskType.Side;
    const task = isShown ? tasks.getCurShowTask() : tasks.getShowTaskByType(type);
    const row = task?.status === TaskStatus.Running ? tasks.rowOf(task.id) : undefined;
    if (!task || !row || !(row.type === TaskType.Homeland || row.isGlobal === 1 || task.progress <= 0)) return;
    const guide = (isNewPanel() ? row.triggerValueATest : row.triggerValue) ?? 0;
    if (row.triggerType !== STARTS_GUIDE || guide <= 0 || this.triggerGuideRecord[task.id]) return;
    this.triggerGuideRecord[task.id] = 1;
    // The task may have changed by the time the player is free.
    const start = () => {
      if (tasks.getTaskDataById(task.id)?.status !== TaskStatus.Running) return;
      if (this.openedTask === task.id && !guideRow(guide, 2)) return;
      this.startFor(task.id, guide);
    };
    if (isShown) PopPanelMgr.ins().Add(`guide ${guide}`, start, PopUpTurn.Guide);
    else start();
  }

  /** Asked every second: has a new player stopped playing? Only time on the main screen counts. */
  timeGuideCheck(): void {
    const { GameServer, TaskModel: tasks } = GameModules;
    const now = GameServer.serverTimeMilli;
    // A reward that can be fetched is more interesting than the chest.
    const hasReward = tasks.getCurShowTask()?.status === TaskStatus.Done;
    if (!this.boxGuideCheckTime || hasReward || PopPanelMgr.ins().isBusy()) this.boxGuideCheckTime = now;
    const isNew = (GameModules.PlayerInfoModel.playerInfo?.level ?? LOST.level) < LOST.level;
    if (isNew && now - this.boxGuideCheckTime > LOST.after) this.Start(isNewPanel() ? LOST.newGuide : LOST.guide, true);
  }
}
