/*
 * Finds a player's stage and handles his attempt to reach the next one. Stage, level, experience
 * and tasks are checked first; then step receives the optional item as cost, the chance, and one
 * callback each for success and failure. Both callbacks change the player's role and build the
 * reply with the same helper.
 */
import { Item } from '../../src/core/ids';
import type { Answer } from '../../src/net/protocol/messages';
import type { StageRow } from '../../src/role/attributes/tables';
import type { Context } from '../core/Context';
import { type Fields, Refusal } from '../core/Feature';
import { step } from '../core/step';
import { countOf, give, type Reward, riseLevels, type Stack, take } from '../items/counts';
import { stageTasksDone } from '../tasks';

export const stageOf = ({ player, row }: Context): StageRow | undefined => row('RoleStageConfig', player.role.stage);

/** An optional support item, if this stage allows it. */
function helperOf({ itemIds }: StageRow, items: unknown): Stack[] {
  const wanted = Array.isArray(items) ? items : [];
  if (!wanted.length) return [];
  const [{ id }] = wanted;
  if (wanted.length > 1 || !itemIds.includes(id)) throw new Refusal('不能使用这些道具');
  // The count sent by the client is ignored: one piece is the cost.
  return [{ id, count: 1 }];
}

/** Advances the player's stage. Requires completed tasks and can fail. */
export function ascend(context: Context, fields: Fields): Answer<'stageUpgrade'> {
  const { player, row } = context;
  const { role, level } = player;
  const stage = stageOf(context);
  const next = row('RoleStageConfig', role.stage + 1);
  // A stage without tasks counts as the last one. The client must name exactly the next stage, so
  // repeating a request that succeeded is refused.
  if (!stage?.taskGroup.length || !next || fields.stage !== role.stage + 1) throw new Refusal('已经没有更高的境界');
  const needed = row('RoleLevelConfig', level)?.exp ?? 0;
  // Experience is only a condition here; it is not among the costs below.
  const isReady = level >= stage.levelMax && countOf(context, Item.Experience) >= needed;
  if (!isReady || !stageTasksDone(context, stage.taskGroup)) throw new Refusal('突破条件未达成');
  const helper = helperOf(stage, fields.items);
  const help = helper.reduce((sum, { id }) => sum + (row('AssetsConfig', id)?.param ?? 0), 0);
  // Reads the role when called, so a callback has to change it first. The inner stage is the
  // number, not the table row.
  const answer = (result: number, rewardInfo: Reward) => {
    const { stage, stageFailedTime } = role;
    return { result, stage, stageFailedTime, rewardInfo };
  };
  // Failures raise the chance: a successRate of 5000 with an addSuccessRate of 500 gives 5500
  // after one failure.
  return step(context, {
    allowed: true,
    costs: helper,
    chance: stage.successRate + help + role.stageFailedTime * stage.addSuccessRate,
    change() {
      Object.assign(role, { stage: role.stage + 1, stageFailedTime: 0, rewardedStage: role.stage + 1 });
      const rewardInfo = give(context, next.rewards);
      // Comes after the change of stage, whose higher level limit lets the saved experience count.
      riseLevels(context);
      return answer(0, rewardInfo);
    },
    failed() {
      role.stageFailedTime++;
      // Limited to what the player has: with 20 left, a loss of 30 takes 20.
      const lost = Math.min(countOf(context, Item.Experience), stage.failDecreaseExp ?? 0);
      if (lost) take(context, [{ id: Item.Experience, count: lost }]);
      return answer(1, { items: [] });
    },
  });
}
