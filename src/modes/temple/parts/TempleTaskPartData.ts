/*
 * Holds the tasks of the square and sends the player's answers and accepted gifts to the server.
 * Status and info updates announce themselves with TEMPLE_TASK_UPRATE, on which views fetch the
 * tasks again. The static methods serve callers that have no part at hand and return empty values
 * while there is none.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { type PartStatus, type TasksInfo, TemplePart, type TempleTask } from '../messages';
import { TaskContent } from '../tables';
import { partOf } from './lookup';
import { TempleBaseDataPart } from './TempleBaseDataPart';

const part = () => partOf<TempleTaskPartData>(TemplePart.Tasks);
const contentOf = ({ id }: TempleTask): TaskContent | undefined => GameModules.Config.TempleTaskConfig?.[id]?.content;

/** Today's tasks on the square, the open questions, and the gifts of characters. */
export class TempleTaskPartData extends TempleBaseDataPart {
  declare info: TasksInfo | undefined;
  override readonly blank = { taskInfos: [], randomRewardCount: 0 };

  override updateStatus(status: PartStatus): void {
    super.updateStatus(status);
    dispatch(MessageDef.TEMPLE_TASK_UPRATE);
  }

  override updateInfo(info: TasksInfo): void {
    GetRewardView.Fly(info.rewards);
    // Copies each task and sets a missing count to 0, so that later code can compare and display
    // it.
    this.info = { ...info, taskInfos: info.taskInfos.map((task) => ({ ...task, count: task.count ?? 0 })) };
    dispatch(MessageDef.TEMPLE_TASK_UPRATE);
  }

  updateTask(index: number, task: TempleTask): void {
    // `index` is the position in taskInfos, not the id of the task. No message is sent from here.
    if (this.info) this.info.taskInfos[index] = task;
  }

  getQaGameIds(): number[] {
    return this.info?.taskInfos.find((task) => contentOf(task) === TaskContent.Quiz)?.records ?? [];
  }

  isHaveGameTask(): boolean {
    // Compares by order, so every content with a value from TaskContent.Game upwards counts as a
    // game; the order of that enum matters. A task without a config row counts as 0.
    return !!this.info?.taskInfos.some((task) => (contentOf(task) ?? 0) >= TaskContent.Game);
  }

  static randomRewardCount = (): number => part()?.info?.randomRewardCount ?? 0;
  /**
   * Empty while the part is not open, even if tasks are still stored. `||` turns both false and
   * undefined into the empty list.
   */
  static getTaskInfos = (): TempleTask[] => (part()?.isOpen() && part()?.info?.taskInfos) || [];
  static getQaGameIds = (): number[] => part()?.getQaGameIds() ?? [];
  static isHaveGameTask = (): boolean => !!part()?.isHaveGameTask();

  /** Accepts a gift. `npc` is the handle of the giver. */
  sendNpcReward(npc: number): void {
    GameModules.TempleModel.eventOperate(this.type, 1, 0, 0, null, ({ rewards }) => {
      GetRewardView.Fly(rewards);
      // Counted here because the reply is read for its rewards only; it happens before the
      // dispatch, so listeners see the new number.
      if (this.info) this.info.randomRewardCount++;
      dispatch(MessageDef.TEMPLE_REWARD_NPC_UPDATE, npc);
    });
  }

  /** Answers a question. `option` is its index in the table. */
  sendQuestion(question: number, option: number, npc: number, done?: () => void, failed?: () => void): void {
    const answered = ({ rewards }: { rewards?: Parameters<typeof GetRewardView.Open>[0] }) => {
      // The order is fixed: first the result of the chosen option, then the caller's `done`, then
      // the rewards, and last the message that ends the conversation with this giver.
      dispatch(MessageDef.TEMPLE_QUESTION_UPDATE, option);
      done?.();
      GetRewardView.Fly(rewards);
      dispatch(MessageDef.TEMPLE_QA_NPC_END, npc);
    };
    GameModules.TempleModel.eventOperate(this.type, 0, question, option, null, answered, failed);
  }
}

TempleBaseDataPart.Type(TemplePart.Tasks)(TempleTaskPartData);
