/*
 * Lists the bounty tasks and lets the player track, exchange or accept them. The panel draws the
 * model's tasks on opening and again at each task update, and hands each row its task together
 * with its position. Rows send their requests through the model and don't change the task
 * themselves; the new status arrives with a later update. The panel keeps a copy of the previous
 * list, because only a comparison with it tells a task accepted just now from one accepted
 * earlier.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { playIn } from '../../../ui/spine';
import { type BountyTask, TaskState } from '../messages';

const TITLE = 30036818; // 悬赏
const PROGRESS = 30036835; // {0} {1}
const OTHER = 30036834; // 用一张悬赏令换成别的悬赏吗？
const LOW = 30036954; // 这张悬赏星级较低，仍要接下吗？
/** Below this number of stars, accepting a task needs a confirmation. */
const POOR = 2;
const FADED = 0xc1b9aa;

interface Row {
  task: BountyTask;
  index: number;
  /** Just accepted. */
  isNew: boolean;
}

export interface DungeonRewardTaskItem extends DungeonRewardTaskItemSkin {}
/** Row of a hunting task. */
export class DungeonRewardTaskItem extends ItemRenderer<Row> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handlers are added once and read this.data at the time of the tap, so they act on the
    // task that the row shows then.
    this.btnRefresh.addClickEvent(() => this.refresh());
    this.btnReceive.addClickEvent(() => this.take());
    this.btnTrack.addClickEvent(() => {
      // Set before the message goes out, so that its receivers find the new id in the model.
      GameModules.DungeonRaidModel.nowTrackTaskId = this.data.task.id;
      dispatch(MessageDef.DUNGEON_TRACK_TASK);
    });
  }

  protected override dataChanged(): void {
    const { task, isNew } = this.data;
    const { DungeonTaskConfig, MonsterConfig, AppearanceConfig } = GameModules.Config;
    const row = DungeonTaskConfig?.[task.id];
    const monster = row && MonsterConfig?.[row.target];
    if (!row || !monster) return;
    this.labTitle.text = text(row.title);
    this.labStars.text = '★'.repeat(row.star);
    this.labDesc.text = text(PROGRESS, `${task.progress}/${row.num}`, text(monster.monsterName));
    this.imgHead.source = AppearanceConfig?.[monster.monsterShow]?.picture ?? null;
    this.listReward.updateData(row.rewards);
    const isDone = task.status === TaskState.Done;
    const isTaken = task.status === TaskState.Taken;
    this.currentState = isDone ? 'done' : isTaken ? 'taken' : 'offered';
    this.groupContent.tint = isDone ? FADED : 0xffffff;
    this.spEff.visible = isTaken;
    // A task accepted just now gets the entrance effect; one that was already accepted goes
    // straight to the looping animation.
    if (isTaken && isNew) playIn(this.spEff);
    else if (isTaken) this.spEff.setAnimation(0, 'a_2', true);
  }

  private refresh(): void {
    const { task, index } = this.data;
    const { taskRefreshCost: cost } = GameModules.Config.DungeonBaseConfig ?? {};
    if (!cost) return;
    const question = { text: text(OTHER), key: 'DungeonTaskRefresh', options: { costs: [cost] } };
    askInTurn([question as never], () => {
      // The stock is checked after the question rather than before it, so the amount owned at the
      // moment of sending decides.
      if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count))
        GameModules.DungeonRaidModel.sendTaskRefresh(index, task.id);
    });
  }

  private take(): void {
    const { task, index } = this.data;
    const star = GameModules.Config.DungeonTaskConfig?.[task.id]?.star ?? 0;
    // The comparison includes POOR itself: one or two stars bring up the question, while three put
    // false in its place. A task without a table row counts as 0 stars and therefore asks too.
    askInTurn([star <= POOR && { text: text(LOW), key: 'DungeonLowStarTask' }], () =>
      GameModules.DungeonRaidModel.sendTaskReceive(index, task.id),
    );
  }
}

export interface DungeonRewardTaskPanel extends DungeonRewardTaskPanelSkin {}
/** The tasks of the day. */
export class DungeonRewardTaskPanel extends BaseView {
  static override NAME = TITLE;
  private before: readonly BountyTask[] = [];

  protected override OnOpen(): void {
    // With nothing to compare against, tasks that were accepted before the panel opened don't
    // count as new.
    this.before = [];
    this.observe(MessageDef.DUNGEON_TASK_UPDATE, this.draw);
    this.draw();
  }

  private draw(): void {
    const tasks = GameModules.DungeonRaidModel.getAllTask();
    // Position and id must both match. If position 1 held task 7 as offered and now holds it as
    // taken, the row is new; if another task has moved into position 1, it isn't.
    const wasOffered = ({ id }: BountyTask, i: number) =>
      this.before[i]?.id === id && this.before[i].status === TaskState.Offered;
    this.list.replaceRows(
      tasks.map((task, index) => ({
        task,
        index,
        isNew: task.status === TaskState.Taken && wasOffered(task, index),
      })),
      ({ task }) => task.id,
    );
    // Must come after the rows are built, since wasOffered reads the old list. The copies keep the
    // old status even if the model later changes its task objects in place.
    this.before = tasks.map((task) => ({ ...task }));
  }
}
