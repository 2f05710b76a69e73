/*
 * Draws the puzzle with the gifts around it, and a detail window for a single piece. The panel
 * hands its cells a configuration row together with the activity data, so they can look up the
 * state of tasks and gifts themselves. A tap on a grey piece opens the detail window, where the
 * task's reward is claimed; a tap on a gift opens it if it is ready and previews it otherwise. The
 * sizes of the pieces and the distances of the gifts are computed from their numbers at each
 * drawing.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import {
  type HorizontalLayout,
  type ItemTapEvent,
  parseMarkup,
  resources,
  type TileLayout,
  type VerticalLayout,
} from '../../engine';
import type { TaskRow } from '../../shop/tasks/rules';
import { CommonRewardPreviewPop } from '../../ui/popups/bubbles/CommonRewardPreviewPop';
import { progressOf, TaskStatus } from '../../ui/tasks/rules';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityPuzzleData } from './ActivityPuzzleData';
import { type GiftRow, type PieceRow, PUZZLE } from './rules';

const PIECE = 30033801; // 拼图
const HELP = 47;
const GREEN = '#299c4c';
/** Width of the picture, distance from its frame, and size of a piece and a gift in the skin. */
const [PICTURE, FRAME, PIECE_SIZE, GIFT] = [444, 10, 148, 104];
const [WHITE, GREY] = [0xffffff, 0x7e7b7b];

/**
 * A renderer receives a single data object, so the row travels together with the activity that
 * knows its state.
 */
interface Cell<Row> {
  activityData: ActivityPuzzleData;
  configData: Row;
}

export interface PuzzleTaskCell extends PuzzleTaskCellSkin {}
/** A piece of the picture. It is grey until the reward of its task was claimed. */
export class PuzzleTaskCell extends ItemRenderer<Cell<PieceRow>> {
  protected override dataChanged(): void {
    const { activityData, configData } = this.data;
    const { index, questId, icon } = configData;
    const task = GameModules.TaskModel.getActivityTaskDataById(activityData.id, questId);
    const isWoman = !!GameModules.RoleModel.subJob;
    this.indexLab.text = String(index);
    // The variant with `_nv` is used only if that resource exists; otherwise the plain icon serves
    // for both cases.
    this.iconImg.source = isWoman && resources.has(`${icon}_nv`) ? `${icon}_nv` : icon;
    // A missing task also counts as 'progress'. The state has to be set before the next line,
    // which reads it to decide on the grey filter.
    this.currentState = task?.status === TaskStatus.Rewarded ? 'complete' : 'progress';
    Util.setGray(this.iconImg, this.currentState === 'progress');
    this.dotImg.visible = task?.status === TaskStatus.Done;
  }

  /** Shows the task of the piece. */
  showTask(): void {
    const { activityData, configData } = this.data;
    const row = GameModules.Config.TaskConfig?.[configData.questId];
    const isRunning = !!GameModules.TaskModel.getActivityTaskDataById(activityData.id, configData.questId);
    // 'progress' includes tasks that are done but not yet rewarded, so their reward can be claimed
    // in the detail window. Pieces without a task of the player, and completed ones, do not react.
    if (row && isRunning && this.currentState === 'progress')
      openWindow('PuzzleDetailPanel', row, activityData.id, configData.index);
  }
}

export interface PuzzleGiftCell extends PuzzleGiftCellSkin {}
/** A reward for a row, a column or all pieces. */
export class PuzzleGiftCell extends ItemRenderer<Cell<GiftRow>> {
  protected override dataChanged(): void {
    const { activityData, configData } = this.data;
    const state = activityData.getRewardState(configData.rewardId);
    this.boxImg.source = `ui_apchy_bm_box${numberOf(configData.rewardId)}`;
    this.boxImg.tint = state === TaskStatus.Rewarded ? GREY : WHITE;
    this.glowImg.visible = state === TaskStatus.Done;
    this.takenImg.visible = state === TaskStatus.Rewarded;
  }

  open(): void {
    const { activityData, configData } = this.data;
    // Asks for the state again at the tap instead of relying on the last drawing. A gift that is
    // not ready or already opened shows its contents in a bubble.
    if (activityData.getRewardState(configData.rewardId) === TaskStatus.Done) activityData.sendOpenGift(configData);
    else CommonRewardPreviewPop.show(configData.rewards, this);
  }
}

export interface PuzzlePanel extends PuzzlePanelSkin {}
/** Puzzle with a task for each piece, and gifts around it. */
export class PuzzlePanel extends eventWindow<ActivityPuzzleData>({
  type: PUZZLE,
  guard: Guard.SellingNow,
  events: ['Game_Task_Update', 'ACTIVITY_INIT_DATA'],
}) {
  /**
   * These lists decide where a gift is drawn, and their order decides its box picture through
   * `numberOf`. A configured gift whose ID is in none of the three places is not shown.
   */
  static readonly RIGHT_REWARD_ID_LIST = [1, 2, 3, 4];
  static readonly DOWN_REWARD_ID_LIST = [5, 6, 7, 8];
  static readonly KEY_REWARD_ID = 9;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.mWindowHelpId = HELP;
    this._AddItemClick(this.taskList, ({ itemRenderer }: ItemTapEvent) => (itemRenderer as PuzzleTaskCell).showTask());
    for (const list of [this.rightList, this.downList])
      this._AddItemClick(list, ({ itemRenderer }: ItemTapEvent) => (itemRenderer as PuzzleGiftCell).open());
    this._AddClick(this.keyGift, () => this.keyGift.open());
  }

  protected draw(activityData: ActivityPuzzleData): void {
    const cell = <Row>(configData: Row): Cell<Row> => ({ activityData, configData });
    const gifts = records(activityData.getRewardConfig());
    // Keeps the order of the table, not that of `ids`.
    const among = (ids: readonly number[]) => gifts.filter(({ rewardId }) => ids.includes(rewardId)).map(cell);
    const pieces = records(activityData.getConfig()).map(cell);
    const [right, down] = [PuzzlePanel.RIGHT_REWARD_ID_LIST, PuzzlePanel.DOWN_REWARD_ID_LIST].map(among);
    // Assumes a square picture and rounds up: 9 pieces give 3 columns, 10 give 4. At least one
    // column is needed, because `arrange` divides by this number even if there are no pieces.
    this.arrange(Math.max(1, Math.ceil(Math.sqrt(pieces.length))), Math.max(right.length, down.length));
    this.taskList.updateData(pieces);
    this.rightList.updateData(right);
    this.downList.updateData(down);
    const [key] = among([PuzzlePanel.KEY_REWARD_ID]);
    this.keyGift.visible = !!key;
    if (key) this.keyGift.data = key;
  }

  /** Fits the pieces into the frame, and places the gifts beside their rows and columns. */
  private arrange(columns: number, gifts: number): void {
    const { taskList, rightList, downList } = this;
    (taskList.layout as TileLayout).requestedColumnCount = columns;
    // Scales the pieces until a row fills the picture: 444 / 3 / 148 is 1 for 3 columns, and 4
    // columns give 0.75, so each piece is 111 wide.
    taskList.scaleX = taskList.scaleY = PICTURE / columns / PIECE_SIZE;
    // Each gift gets an equal share of the picture's length, and the gap is what the gift leaves
    // of it: 444 / 3 - 104 = 44 for 3 shares, and 111 - 104 = 7 for 4. With 5 or more shares the
    // value is negative.
    const gap = PICTURE / Math.max(columns, gifts) - GIFT;
    for (const list of [rightList, downList]) (list.layout as VerticalLayout | HorizontalLayout).gap = gap;
    // Half a gap before the first gift centres each one in its share. With a gap of 44, the lists
    // start at 10 + 22 = 32.
    rightList.y = downList.x = FRAME + gap / 2;
  }
}

/** Index of the gift's box. */
function numberOf(gift: number): number {
  if (gift === PuzzlePanel.KEY_REWARD_ID) return 5;
  // The place within its own list gives the number, so gifts on both sides share pictures: gift 6
  // is second in its list and gets 2, just like gift 2. The last gift has 5 for itself.
  const row = PuzzlePanel.DOWN_REWARD_ID_LIST.includes(gift)
    ? PuzzlePanel.DOWN_REWARD_ID_LIST
    : PuzzlePanel.RIGHT_REWARD_ID_LIST;
  return row.indexOf(gift) + 1;
}

export interface PuzzleDetailPanel extends PuzzleDetailPanelSkin {}
/** Task and reward of a piece. Closes after the reward was claimed. */
export class PuzzleDetailPanel extends eventWindow<ActivityPuzzleData>({
  type: PUZZLE,
  guard: Guard.SellingNow,
  events: ['Game_Task_Update'],
}) {
  private row: TaskRow | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.goBtn, () => this.row && GameModules.TaskModel.checkGuide(this.row.id));
    this._AddClick(this.sureBtn, () => {
      const { task } = this;
      // The task is looked up at the tap, so nothing is sent if the player does not have it.
      if (task) GameModules.TaskModel.sendTaskReward([task.id], task.type);
    });
  }

  protected override OnOpen(row: TaskRow | null = null, _activity = 0, index = 0): void {
    // The row and the title are set before the call of the base method, so they are in place for
    // any drawing that it starts.
    this.row = row;
    this.commonWin.Title = text(PIECE) + index;
    super.OnOpen();
  }

  private get task() {
    const { row, activity } = this;
    // Looked up on each access instead of being stored with the row, so the status and progress
    // are current at every drawing.
    return row && activity && GameModules.TaskModel.getActivityTaskDataById(activity.id, row.id);
  }

  protected draw(): void {
    const { row, task } = this;
    if (!row) return;
    if (task?.status === TaskStatus.Rewarded) {
      this.CloseSelf();
      return;
    }
    const { id, textId, activeId, taskValue1: target, reward } = row;
    const progress = task?.progress ?? 0;
    // Decided by the progress and not by the status. Without a task the progress is 0, which
    // leaves any positive target unfinished.
    const isDone = progress >= target;
    // `progressOf` can replace the two numbers for display, and without a result the raw ones are
    // shown. Its second number also goes into the description, while the bar keeps the raw values.
    const steps = progressOf(activeId, progress, target) ?? [progress, target];
    this.descLab.textFlow = parseMarkup(text(textId, `<font color="${GREEN}">${steps[1]}</font>`));
    this.bar.maximum = target;
    this.bar.value = progress;
    this.barLab.text = steps.join('/');
    this.rewardList.updateData(reward);
    this.sureBtn.visible = isDone;
    // The two buttons exclude each other. An unfinished task without a guide shows neither.
    this.goBtn.visible = !isDone && GameModules.TaskModel.checkGuideConfig(id);
  }
}
