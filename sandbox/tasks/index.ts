import { TaskKind } from '../../content/tasks/kinds';
import type { Context } from '../core/Context';
import { type Feature, type Fields, Refusal } from '../core/Feature';
import { ids } from '../core/fields';
import { powerOf } from '../fights';
import { give, type Stack } from '../items';

interface Task {
  id: number;
  type: number;
  status: Status;
  progress: number;
}

interface TaskRow {
  id: number;
  type: number;
  activeId: TaskKind;
  taskValue1: number;
  reward: Stack[];
  preId: number;
  nextId: number;
}

declare module '../core/records' {
  interface Player {
    /** The story's task that runs; its reward may wait. */
    task?: Task;
  }
}

enum Status {
  Running = 10,
  Done = 20,
  Rewarded = 30,
}

const MAIN = 1;

/** What the player has reached by now. */
const reached: { [kind in TaskKind]?: (context: Context) => number } = {
  [TaskKind.WearPieces]: ({ player }) => player.equip.worn.length,
  [TaskKind.Power]: powerOf,
  [TaskKind.BoxLevel]: ({ player }) => player.box.level,
  [TaskKind.BoxStage]: ({ player }) => player.box.tier,
  [TaskKind.Level]: ({ player }) => player.level,
  [TaskKind.PassLevel]: ({ player }) => player.chapters.id - 1,
};

/** What he does: request → the kind that it counts for, and how much. */
const deeds: Record<string, [kind: TaskKind, amount?: (fields: Fields) => number] | undefined> = {
  openBox: [TaskKind.OpenBoxes, ({ count = 1 }) => count],
  summonBoss: [TaskKind.SummonBosses],
  openBoxSpeedUp: [TaskKind.MakeHaste, ({ speedUp }) => (speedUp ? 1 : 0)],
  mapEmoji: [TaskKind.ShowFeelings],
};

const rowOf = ({ row }: Context, id: number) => row<TaskRow>('TaskConfig', id);
const isNothing = (): number => 0;

/** Looks how far the running task has come. False when that is no news. */
function advance(context: Context, amountOf: (kind: TaskKind) => number = isNothing): boolean {
  const { task } = context.player;
  const row = task && rowOf(context, task.id);
  if (!row || task.status !== Status.Running) return false;
  const { activeId: kind, taskValue1: target } = row;
  const progress = Math.min(target, reached[kind]?.(context) ?? task.progress + amountOf(kind));
  if (progress === task.progress) return false;
  task.progress = progress;
  if (progress >= target) task.status = Status.Done;
  return true;
}

function begin(context: Context, id: number): void {
  context.player.task = { id, type: MAIN, status: Status.Running, progress: 0 };
  advance(context);
}

/** Where a player goes on who comes in: at the beginning, or behind the last task when the story has grown since. */
function nextFor({ player: { task }, tables, row }: Context): number | undefined {
  if (task) return task.status === Status.Rewarded ? row<TaskRow>('TaskConfig', task.id)?.nextId : undefined;
  return Object.values(tables.TaskConfig ?? {}).find(({ type, preId }: TaskRow) => type === MAIN && !preId)?.id;
}

/** The tasks that lead a player through the game. */
export const tasks: Feature = {
  record(context) {
    const next = nextFor(context);
    if (next) begin(context, next);
    const { task } = context.player;
    return { taskInfo: { tasksMap: { [MAIN]: task ? [task] : [] } } };
  },
  measures: { 2: ({ player }) => player.task?.id ?? 0 },
  answered(context, name, fields) {
    const amountOf = (kind: TaskKind): number => {
      const [counted, amount = () => 1] = deeds[name] ?? [];
      return kind === counted ? amount(fields) : 0;
    };
    if (advance(context, amountOf)) context.push('task', { task: context.player.task });
  },
  requests: {
    taskReward(context, fields) {
      const { player, push } = context;
      const { task } = player;
      const row = task && rowOf(context, task.id);
      if (!row || task.status !== Status.Done || !ids(fields.ids).includes(task.id))
        throw new Refusal('任务还没有完成');
      task.status = Status.Rewarded;
      push('task', { task });
      const items = give(context, row.reward);
      if (row.nextId) {
        begin(context, row.nextId);
        push('task', { task: player.task });
      }
      return { ids: [row.id], rewardInfo: { items } };
    },
  },
};
