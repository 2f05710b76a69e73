/*
 * Shows the current stage of the box beside the next one, lists the tasks that the next one
 * requires, and leaves paying and waiting to the base class. The stage is read from the box info
 * on each use, and the tables give its row. A static field remembers at which stage a possible
 * upgrade was displayed, which ends the hint until the stage changes.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Label } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import type { BoxTierRow } from '../tables';
import { GrowthPage } from './GrowthPage';
import { canGrow, type Growth, stageGrowth } from './growth';

const STAGES = 112;
const STAGE = 30020166; // 第{0}阶
const TIMES = 30020168; // ×{0}
const EXTRA = 30020198; // 月卡额外 +{0}
const NOT_DONE = 30020167; // 请先完成：{0}

/**
 * Undefined if the table or the stage does not exist; a missing row for stage + 1 marks the last
 * stage.
 */
const rowOf = (stage: number): BoxTierRow | undefined => GameModules.Config.BoxTierConfig?.[stage];
const textOf = (task: number, progress = ''): string => text(GameModules.TaskModel.rowOf(task)?.textId ?? 0, progress);
const isDone = (task: number): boolean => GameModules.TaskModel.checkTaskWinById(task);

export interface BoxStageTaskItem extends BoxStageTaskItemSkin {}
/** A task for the next stage. */
export class BoxStageTaskItem extends ItemRenderer<number> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnGoto.addClickEvent(() => GameModules.TaskModel.checkGuide(this.data));
  }

  protected override dataChanged(): void {
    const { TaskModel: tasks } = GameModules;
    const row = tasks.rowOf(this.data);
    // The last stage shows the tasks of the previous one, which the server no longer sends.
    const isPast = !rowOf(GameModules.BoxLayerModel.getBoxInfo().tier)?.task?.includes(this.data);
    const done = isPast || isDone(this.data);
    // A past task shows its target as its progress, such as 5/5, while a current task without data
    // starts at 0.
    const progress = isPast ? row?.taskValue1 : (tasks.getTaskDataById(this.data)?.progress ?? 0);
    const count = `<font color=#${done ? '0ca53b' : 'd64e4e'}>（${progress}/${row?.taskValue1}）</font>`;
    this.imgComplete.visible = done;
    this.btnGoto.visible = !done && !!row?.guideValue;
    const text = textOf(this.data, count);
    // A text with a placeholder already contains the count after formatting, so it is appended
    // only to the others.
    this.labTaskDesc.textFlow = TextFlowUtils.generateTextFlow(text.includes(count) ? text : text + count);
  }
}

/** One side of the comparison of two stages. */
interface Side {
  name: Label;
  count: Label;
  times: Label;
}

export interface BoxStagePanel extends BoxStagePanelSkin {}
/** Upgrades the stage of the box, which allows opening more boxes at once. */
export class BoxStagePanel extends GrowthPage {
  static override NAME = 30020161; // 宝箱阶段
  /** The stage at which the player has last seen an upgrade that he could buy. */
  private static seenAt = 0;

  /** True until the player has seen that he can leave his current stage. */
  static get isShowRedPoint(): boolean {
    // Compares stages instead of keeping a flag, so a step from stage 3 to 4 makes this true again
    // without a reset.
    return BoxStagePanel.seenAt !== GameModules.BoxLayerModel.getBoxInfo().tier;
  }

  static openCheck(report = true): boolean {
    const { UnlockSystem: systems } = GameModules;
    const open = systems.isSystemUnlock(STAGES);
    if (!open && report) tip(systems.getSystemUnlockTip(STAGES));
    return open;
  }

  static checkCanStagetUp(): boolean {
    if (!BoxStagePanel.isShowRedPoint || !BoxStagePanel.openCheck(false)) return false;
    const { tier } = GameModules.BoxLayerModel.getBoxInfo();
    // A stage without tasks passes, since every() is true for an empty list.
    return canGrow(stageGrowth()) && (rowOf(tier)?.task ?? []).every(isDone);
  }

  protected readonly payment = RequestId.boxStageUp;
  protected get growth(): Growth {
    return stageGrowth();
  }

  private get tier(): number {
    return GameModules.BoxLayerModel.getBoxInfo().tier;
  }

  protected override OnOpen(): void {
    super.OnOpen();
    // Task progress changes the list without a change of the box info, which is all that the base
    // class observes.
    this.observe(MessageDef.Game_Task_Update, this.updateUI);
  }

  /** Do not offer the missing items while tasks are incomplete. */
  protected override tryToBuy(): void {
    const missing = rowOf(this.tier)?.task?.find((task) => !isDone(task));
    if (missing) tip(NOT_DONE, textOf(missing));
    else super.tryToBuy();
  }

  protected buy(): void {
    GameModules.BoxLayerModel.sendBoxTierUp();
  }

  protected skip(count: number): void {
    GameModules.BoxLayerModel.sendBoxSkip('tier', { count });
  }

  protected showPage(): void {
    const { tier: stage } = this;
    // From here on checkCanStagetUp returns false for this stage, even if the upgrade stays
    // affordable, because it reads seenAt too.
    if (BoxStagePanel.checkCanStagetUp()) BoxStagePanel.seenAt = stage;
    const [row, next] = [rowOf(stage), rowOf(stage + 1)];
    this.showSide({ name: this.labLeftStage, count: this.labLeftCount, times: this.labLeftMult }, row);
    this.showSide({ name: this.labRightStage, count: this.labRightCount, times: this.labRightMult }, next);
    // An invisible element would still take up space, so it must leave the layout as well.
    for (const group of [this.groupArrow, this.groupRightStage]) group.visible = group.includeInLayout = !!next;
    this.imgMaxStage.visible = !next;
    const { extraBoxes } = GameModules.BoxLayerModel;
    for (const group of [this.groupLeftExtra, this.groupRightExtra, this.labMonthCardExtraDrop])
      group.visible = extraBoxes > 0;
    this.labLeftExtraCount.text = this.labRightExtraCount.text = `+${extraBoxes}`;
    this.labMonthCardExtraDrop.text = text(EXTRA, extraBoxes);
    // At the last stage, say 10, the list takes the tasks of stage 9, which BoxStageTaskItem
    // displays as done.
    this.listTask.updateData(rowOf(next ? stage : stage - 1)?.task ?? []);
  }

  private showSide({ name, count, times }: Side, row?: BoxTierRow): void {
    // Without a row the labels keep their old content; at the last stage showPage hides the right
    // side anyway.
    if (!row) return;
    name.text = text(STAGE, row.id);
    count.text = String(row.count);
    // The total includes the extra boxes: a row count of 3 and 1 extra give 4.
    times.text = text(TIMES, row.count + GameModules.BoxLayerModel.extraBoxes);
  }
}
