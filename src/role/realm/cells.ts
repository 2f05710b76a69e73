/*
 * Draws the rows of the realm windows: tasks, success items, attribute changes and stages. Each
 * renderer takes a small data object, mostly just an id or a stage, and looks up the rest in the
 * models and config tables when dataChanged runs. The two task cells share taskOf, and the stage
 * cells share the lookups of the breakthrough module. Progress or item counts that change later
 * therefore show up here only after dataChanged has run again.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { taskText } from '../../ui/tasks/TaskRow';
import { GameUtil } from '../../ui/values/GameUtil';
import { percent } from '../../ui/values/percent';
import { currentStage, stageRow } from './breakthrough';

const DONE = 20;
const OPENS_BOXES = 13;

interface TaskData {
  id: number;
}

/**
 * Joins the config row of a task with the player's progress. A task without stored data counts as
 * status 0 with progress 0, so it is open; without a config row the text is empty. Any status from
 * 20 upwards means done.
 */
const taskOf = ({ id }: TaskData) => {
  const { TaskModel: tasks } = GameModules;
  const row = tasks.rowOf(id);
  const { status = 0, progress = 0 } = tasks.getTaskDataById(id) ?? {};
  return { row, progress, isDone: status >= DONE, text: row ? taskText({ ...row, maxValue: row.taskValue1 }) : '' };
};

/**
 * Merges with the class below, so the compiler knows the skin parts as members. It creates nothing
 * at run time.
 */
export interface RealmTaskCell2 extends RealmTaskCell2Skin {}
/** A task for the next stage, with a link to the place where it can be done. */
export class RealmTaskCell2 extends ItemRenderer<TaskData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads this.data at the time of the click, so the handler, added once, follows the cell when
    // it gets another task.
    this.goBtn.addClickEvent(() => GameModules.TaskModel.checkGuide(this.data.id));
  }

  protected override dataChanged(): void {
    const { row, progress, isDone, text } = taskOf(this.data);
    this.textLab.text = text;
    this.bar.maximum = row?.taskValue1 ?? 1;
    // A finished task shows a full bar whatever progress is stored. With taskValue1 = 5 and
    // progress 3 the bar stands at 3 of 5, and once done at 5 of 5.
    this.bar.value = isDone ? this.bar.maximum : progress;
    this.goBtn.visible = !isDone;
    this.doneImg.visible = isDone;
  }
}

export interface RealmTaskCell extends RealmTaskCellSkin {}
/** Compact task cell. */
export class RealmTaskCell extends ItemRenderer<TaskData> {
  protected override dataChanged(): void {
    const { row, progress, isDone, text } = taskOf(this.data);
    this.currentState = isDone ? 'complete' : 'incomplete';
    // Only open tasks with activeId 13 get a counter, such as "(3/10)" for progress 3 and
    // taskValue1 = 10.
    const counts = !isDone && row?.activeId === OPENS_BOXES ? `(${progress}/${row.taskValue1})` : '';
    this.textLab.text = text + counts;
  }
}

export interface RealmPropCell extends RealmPropCellSkin {}
/** Item that increases the success rate. */
export class RealmPropCell extends ItemRenderer<{ id: number; isChosen: boolean; hasChoice: boolean }> {
  protected override dataChanged(): void {
    const { id, isChosen, hasChoice } = this.data;
    const { ItemModel: items } = GameModules;
    const count = items.GetItemCount(id);
    this.itemIcon.data = { id, count, blockClick: true };
    // The same item parameter that rateOf adds up, so the label agrees with the calculated chance.
    this.rateLab.text = `+${percent(items.GetItemParamById(id))}`;
    Util.setGray(this.itemIcon, !count);
    // Once a choice exists, the other items in stock are shaded too. An item with count 0 that is
    // not chosen stays unshaded, as it is already grey.
    this.shadeImg.visible = isChosen || (hasChoice && count > 0);
    this.tickImg.visible = isChosen;
  }
}

interface Change {
  id: number;
  before: number;
  after: number;
}

export interface RealmAttrChangeCell extends RealmAttrChangeCellSkin {}
export class RealmAttrChangeCell extends ItemRenderer<Change> {
  protected override dataChanged(): void {
    const { id, before, after } = this.data;
    this.nameLab.text = Util.parseAttrName(id);
    this.beforeLab.text = GameUtil.formatAttrValue(id, before, 0);
    this.afterLab.text = GameUtil.formatAttrValue(id, after, 0);
  }
}

export interface RealmAttrsChange extends RealmAttrsChangeSkin {}
/** Change of attributes from one stage to the next. */
export class RealmAttrsChange extends ItemRenderer<{ stage: number }> {
  protected override dataChanged(): void {
    const { stage } = this.data;
    const { RoleModel: role } = GameModules;
    const [before, after] = [stageRow(stage)?.attr ?? {}, stageRow(stage + 1)?.attr ?? {}];
    this.beforeLab.text = role.getNameByStage(stage);
    this.afterLab.text = role.getNameByStage(stage + 1);
    // Goes through the attributes of the present stage only. One without a value in the next
    // stage, or with no next stage at all, keeps its old value: { 1: 100 } followed by { 1: 150 }
    // gives 100 and 150, followed by nothing 100 and 100.
    const changes = Object.keys(before).map(
      (id): Change => ({ id: Number(id), before: before[id], after: after[id] ?? before[id] }),
    );
    this.list.updateData(changes);
  }
}

export interface RealmRouteAttrCell extends RealmRouteAttrCellSkin {}
export class RealmRouteAttrCell extends ItemRenderer<{ id: number; value: number }> {
  protected override dataChanged(): void {
    const { id, value } = this.data;
    this.textLab.text = `${Util.parseAttrName(id)}:${GameUtil.formatAttrValue(id, value, 0)}`;
  }
}

const HERE = 30031206; // 当前境界
const STAGE = 30031205; // 境界

export interface RealmRouteCell extends RealmRouteCellSkin {}
/** A stage in the overview. */
export class RealmRouteCell extends ItemRenderer<{ stage: number }> {
  protected override dataChanged(): void {
    const { stage } = this.data;
    const { RoleModel: role } = GameModules;
    const now = currentStage();
    const isReached = stage <= now;
    // Odd stages use state1 (reached) or state2 (not reached), even ones state3 or state4. Stage 4
    // while the player is at 3 gives 2 + 2, so state4.
    this.currentState = `state${(isReached ? 1 : 2) + (stage % 2 ? 0 : 2)}`;
    this.nameLab.text = role.getNameByStage(stage);
    this.lotusImg.source = stage === now ? 'xb_bm_lotus_3' : 'xb_bm_lotus_1';
    this.lotusImg.alpha = isReached ? 1 : 0.5;
    this.lineImg.visible = role.isHaveLastStage(stage);
    this.lineImg.source = isReached ? 'xb_bm_line' : 'xb_bm_line_grey';
    this.markLab.text = text(HERE);
    this.otherLab.text = text(STAGE);
    Util.setIncludeInLayoutVisible(this.markGroup, stage === now);
    Util.setIncludeInLayoutVisible(this.otherLab, stage !== now);
    const { attr = {}, rewards = [] } = stageRow(stage) ?? {};
    const lines = Object.entries(attr).map(([id, value]) => ({ id: Number(id), value }));
    // Stages already passed get an empty list; the current and later ones show their attributes.
    this.attrList.updateData(stage < now ? [] : lines);
    const rewarded = role.roleInfo?.rewardedStage ?? 0;
    // The order of the tests matters, because a rewarded stage also counts as reached. With
    // rewardedStage 2 and current stage 4, stages 1 and 2 are 'get', 3 and 4 'receive', and 5 is
    // 'normal'.
    const state = stage <= rewarded ? 'get' : isReached ? 'receive' : 'normal';
    this.rewardList.updateData(rewards.map((reward) => ({ ...reward, state, blockClick: state === 'receive' })));
  }
}
