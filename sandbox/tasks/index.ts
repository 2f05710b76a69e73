import { TaskKind } from '../../content/tasks/kinds';
import { ACTIVITY_TASK_MARK, taskListOf } from '../../src/activity/base/tables';
import { FightType } from '../../src/battle/fight/fightTypes';
import { type Rows, records } from '../../src/core/config/rows';
import { Deed } from '../../src/hosts/moments/rules';
import { HEROES } from '../../src/modes/valhalla/summon/pools';
import type { RequestName } from '../../src/net/protocol/messages';
import { isPerfect } from '../../src/role/formation/rules';
import type { Task } from '../../src/shop/tasks/rules';
import { TaskStatus as Status } from '../../src/ui/tasks/rules';
import { kindOf } from '../activity/Kind';
import { sendForgotten, takeRewardsOf } from '../activity/taskLetters';
import { guildOf } from '../alliance/guilds';
import { fightsToday } from '../arena/state';
import type { Context } from '../core/Context';
import { type Feature, type Fields, Refusal, type Reply } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { powerOf } from '../core/strength';
import { CABINETS } from '../curios/market';
import { wornBy } from '../equip';
import { rankedRaces } from '../horseRace/season';
import { ownPart } from '../hunting/hunts';
import { countOf, give, type Stack, take } from '../items/counts';
import { raisedSkills } from '../role/kungfu';
import { stepsOf } from '../spirit';
import { winsOf } from '../topArena/state';
import { conditionsHold } from '../unlock';

declare module '../../src/core/config/rows' {
  interface TableColumns {
    'sandbox/tasks': {
      TaskConfig: Rows<{
        updateCycle?: number;
        /** System that the task belongs to. A daily task waits until it is unlocked; the story goes on without the task. */
        system?: number;
      }>;
    };
  }
}
declare module '../core/records' {
  interface Player {
    /** Tasks by list, including completed ones with an unclaimed reward. */
    tasks: Record<number, Task[]>;
    /** Point thresholds whose daily reward was claimed today. */
    dailyRewards: number[];
  }
}

declare module '../core/Feature' {
  interface Feature {
    /** Ids of the tasks that should be active, by client task list. Active and completed ones are kept. */
    tasks?(context: Context): Record<number, readonly number[]>;
  }
}

export enum TaskList {
  Main = 1,
  Daily = 2,
  /** Tasks for the next stage of the character, and for the next stage of the treasure box. */
  Ascent = 3,
  Box = 4,
  Homeland = 14,
}

/** The points of a day. */
export const POINTS = 19;

const inCircle =
  (deed: Deed) =>
  ({ player }: Context): number =>
    player.circle.deeds[deed] ?? 0;

/** Task kinds that measure the player's current state. */
const reached: { [kind in TaskKind]?: (context: Context) => number | undefined } = {
  [TaskKind.WearPieces]: ({ player }) => wornBy(player).length,
  [TaskKind.Power]: powerOf,
  [TaskKind.BoxLevel]: ({ player }) => player.box.level,
  [TaskKind.BoxStage]: ({ player }) => player.box.tier,
  [TaskKind.Level]: ({ player }) => player.level,
  [TaskKind.Ascend]: ({ player }) => player.role.stage - 1,
  [TaskKind.RaiseSkills]: raisedSkills,
  [TaskKind.GrowSpirit]: stepsOf,
  [TaskKind.RaiseArtifacts]: ({ player }) => Math.max(0, player.artifacts.maxLevel - 1),
  // Only few artifacts can be forged and only few attributes refined, possibly before the task begins.
  [TaskKind.ForgeArtifacts]: ({ player }) => player.artifacts.artifacts.reduce((sum, { count }) => sum + count, 0),
  [TaskKind.RefineBloodlines]: ({ player }) =>
    player.bloodlines.bloodlines.reduce((sum, { refineList }) => sum + refineList.length, 0),
  [TaskKind.CarrySouls]: ({ player }) => player.petSouls.souls.filter(({ petUid }) => petUid > 0).length,
  [TaskKind.PassLevel]: ({ player }) => player.chapters.id - 1,
  // After the last stage nothing is left to fight, so the task is done.
  [TaskKind.Fight]: ({ player, row }) =>
    row('LevelConfig', player.chapters.id) ? undefined : Number.POSITIVE_INFINITY,
  // Nor can perfect wings grow.
  [TaskKind.GrowFormation]: ({ player, tables }) =>
    isPerfect(tables, player.formation) ? Number.POSITIVE_INFINITY : undefined,
  [TaskKind.LightTalents]: ({ player }) => Math.max(...player.fate.map((skills) => skills.length)),
  [TaskKind.MeetElves]: ({ player }) => player.elves.owned.length,
  [TaskKind.SetGems]: ({ player }) => player.gems.plan.positions.length,
  [TaskKind.CatchFish]: ({ player }) => player.catches.total,
  [TaskKind.HomeLevel]: ({ player }) => player.home.lv,
  [TaskKind.JoinGuild]: (context) => (guildOf(context, context.player.id) ? 1 : 0),
  [TaskKind.GiveToGuild]: ({ player }) => player.guild.donateCount,
  [TaskKind.HuntWithGuild]: (context) => ownPart(context).count,
  [TaskKind.FightInArena]: fightsToday,
  [TaskKind.WinRaces]: (context) => winsOf(context, context.player.id),
  [TaskKind.RideRankedRaces]: (context) => rankedRaces(context),
  [TaskKind.LeadRankedRaces]: (context) => rankedRaces(context, 2),
  [TaskKind.WinRankedRaces]: (context) => rankedRaces(context, 1),
  [TaskKind.CircleLikes]: inCircle(Deed.Likes),
  [TaskKind.CircleComments]: inCircle(Deed.Comments),
  [TaskKind.CircleOfficialLikes]: inCircle(Deed.OfficialLikes),
  [TaskKind.CircleOfficialComments]: inCircle(Deed.OfficialComments),
  [TaskKind.CirclePosts]: inCircle(Deed.Posts),
};

const once = (): number => 1;

/** Request → the task kinds that it counts for, and the amount. Take it from the reply, or from a field that a successful request has checked. */
const deeds: { [name in RequestName]?: { [kind in TaskKind]?: (reply: Reply, fields: Fields) => number } } = {
  openBox: { [TaskKind.OpenBoxes]: ({ boxes }) => boxes },
  summonBoss: { [TaskKind.SummonBosses]: once },
  openBoxSpeedUp: { [TaskKind.MakeHaste]: ({ speedUp }) => (speedUp ? 1 : 0) },
  mapEmoji: { [TaskKind.ShowFeelings]: once },
  startFight: { [TaskKind.Fight]: once, [TaskKind.ClimbLadder]: (_, { type }) => Number(type === FightType.TopCombat) },
  topCombatSweep: { [TaskKind.ClimbLadder]: (_, { count }) => Number(count) },
  equipSale: { [TaskKind.SellPieces]: ({ uids }) => uids.length },
  formationUpgrade: { [TaskKind.GrowFormation]: ({ used }) => used },
  formationUpgradeGrade: { [TaskKind.GrowFormation]: once },
  petHatch: { [TaskKind.HatchPets]: once },
  alchemyMake: { [TaskKind.BrewPills]: (_, { count }) => Number(count) },
  alchemyAuto: { [TaskKind.BrewPills]: ({ count }) => count },
  elfStarUp: { [TaskKind.RaiseElves]: ({ elfData }) => elfData.length },
  petMerge: { [TaskKind.MergePets]: once },
  petAuto: { [TaskKind.MergePets]: ({ merged }) => merged, [TaskKind.HatchPets]: ({ opened }) => opened },
  gemCompose: { [TaskKind.MergeGems]: once },
  curioSummon: { [TaskKind.OpenCabinets]: (_, { cache }) => (cache ? CABINETS : 1) },
  gemAutoCompose: { [TaskKind.MergeGems]: ({ gems }) => gems.length },
  makeMooncake: { [TaskKind.MakeMooncakes]: (_, { count }) => Number(count) },
  petSoulWash: { [TaskKind.WashSouls]: once },
  petSoulSend: { [TaskKind.SendSouls]: once },
  petSoulStarUp: { [TaskKind.RaiseSouls]: once },
  petSoulSummon: { [TaskKind.CallSouls]: once },
  valhallaSummon: { [TaskKind.SummonHeroes]: ({ summonResult }) => summonResult.length / HEROES },
  teamFightEnd: { [TaskKind.WinTeamFights]: ({ roundData }) => (roundData.win ? 1 : 0) },
  teamFightSettle: { [TaskKind.EndTeamRuns]: once },
  teamFightBuy: { [TaskKind.BuyForTeam]: once },
  homeSaveLayout: { [TaskKind.PlaceBuildings]: ({ placed = 0 }) => placed },
  homeUpgrade: { [TaskKind.RaiseBuildings]: once },
  homeUpgradeAll: { [TaskKind.RaiseBuildings]: ({ stars }) => stars },
  fishCast: { [TaskKind.CastLines]: ({ fishResult }) => fishResult.escapes.length },
  landPlant: { [TaskKind.PlantSeeds]: once },
  landRob: { [TaskKind.SendMice]: ({ robInfo }) => (robInfo.count ? 1 : 0) },
  mineDig: { [TaskKind.DigInMine]: ({ blockMap }) => (blockMap.length ? 1 : 0) },
  guildBless: { [TaskKind.BlessGuild]: once },
  // Count the task even if other members have already completed the blessing.
  guildBlessReward: { [TaskKind.BlessGuild]: once },
  guildAssist: { [TaskKind.HelpMembers]: once },
  guildAssistAll: { [TaskKind.HelpMembers]: ({ count }) => count },
  guildHuntingAssist: { [TaskKind.CheerHunters]: once },
  guildChat: { [TaskKind.TalkInGuild]: once },
  topArenaFight: { [TaskKind.FightForPlaces]: once },
  topArenaSweep: { [TaskKind.FightForPlaces]: (_, { count }) => Number(count) },
  topArenaGuess: { [TaskKind.BackPlayers]: once },
  topArenaWorship: { [TaskKind.HonourChampion]: once },
};

const rowOf = ({ row }: Context, id: number) => row('TaskConfig', id);
const listOf = ({ player }: Context, type: number): Task[] => {
  player.tasks[type] ??= [];
  return player.tasks[type];
};

/** Requests whose `result` is the outcome of the attempts, not the reason of a refusal. */
const neverRefused: readonly (RequestName | undefined)[] = ['alchemyMake', 'alchemyAuto'];

/** What may advance a task: a request of the player, or a payment. */
interface Cause {
  name?: RequestName;
  fields?: Fields;
  reply?: Reply;
  paid?: number;
}

/** Updates the progress of an active task. Returns false if nothing has changed. */
function advance(context: Context, task: Task, { name, fields = {}, reply, paid = 0 }: Cause = {}): boolean {
  const row = rowOf(context, task.id);
  if (!row || task.status !== Status.Running) return false;
  const kind: TaskKind = row.activeId;
  const target = row.taskValue1;
  const isRefused = typeof reply?.result === 'number' && reply.result !== 0 && !neverRefused.includes(name);
  const amount = name && !isRefused ? deeds[name]?.[kind] : undefined;
  const done = () => task.progress + (amount?.(reply!, fields) ?? (kind === TaskKind.Pay ? 100 * paid : 0));
  const progress = Math.min(target, reached[kind]?.(context) ?? done());
  // An update may have lowered the target to the stored progress.
  if (progress === task.progress && progress < target) return false;
  task.progress = progress;
  if (progress >= target) task.status = Status.Done;
  return true;
}

/**
 * The next task of the story: the first one, or the one after the last if the story was extended. Tasks of systems that the player cannot
 * unlock yet are left out.
 */
function nextOfStory(context: Context): number[] {
  const last = listOf(context, TaskList.Main).at(-1);
  if (last && last.status !== Status.Rewarded) return [];
  let row = last
    ? rowOf(context, rowOf(context, last.id)?.nextId ?? 0)
    : records(context.tables.TaskConfig).find(({ type, preId }) => type === TaskList.Main && !preId);
  while (row?.system && !conditionsHold(context, context.row('SystemConfig', row.system)?.conditions))
    row = rowOf(context, row.nextId ?? 0);
  return row ? [row.id] : [];
}

/** Tasks of a list in which each one begins when the reward of the one before it was claimed. */
export function inOrder(context: Context, list: TaskList): number[] {
  const claimed = listOf(context, list).filter(({ status }) => status === Status.Rewarded);
  return records(context.tables.TaskConfig)
    .filter(({ type, preId }) => type === list && (!preId || claimed.some(({ id }) => id === preId)))
    .map(({ id }) => id);
}

/** Starts all due tasks and returns them. */
function beginDue(context: Context): Task[] {
  const { player, server } = context;
  const due = server.features.flatMap(({ tasks }) => Object.entries(tasks?.(context) ?? {}));
  const begun: Task[] = [];
  for (const [type, id] of due.flatMap(([type, ids]) => ids.map((id) => [Number(type), id]))) {
    if (!rowOf(context, id) || listOf(context, type).some((task) => task.id === id)) continue;
    const task: Task = { id, type, status: Status.Running, progress: 0 };
    advance(context, task);
    // Only the current task of the story is stored.
    if (type === TaskList.Main) player.tasks[type] = [task];
    else listOf(context, type).push(task);
    begun.push(task);
  }
  return begun;
}

/** Whether all tasks for the next stage are completed. */
export const stageTasksDone = (context: Context, group: readonly number[]): boolean =>
  group.every((id) =>
    listOf(context, rowOf(context, id)?.type ?? 0).some((task) => task.id === id && task.status !== Status.Running),
  );

/** Updates the tasks of a list after a change that the player has not caused by a request. */
export function updateTasks(context: Context, list: number): void {
  for (const task of context.player.tasks[list] ?? []) if (advance(context, task)) context.push('task', { task });
}

/** Removes a task list, or its tasks with a certain cycle. They restart if a feature still lists them. */
export function endTasks(context: Context, list: number, cycle?: number): void {
  const { tasks } = context.player;
  const kept = (tasks[list] ?? []).filter(({ id }) => cycle !== undefined && rowOf(context, id)?.updateCycle !== cycle);
  if (kept.length) tasks[list] = kept;
  else delete tasks[list];
}

/**
 * Whether a task gives points of an event instead of a reward, and only the event's own request may claim it. Some events give their points when
 * the task is claimed like all others.
 */
function needsEvent(context: Context, type: number, id: number): boolean {
  if (!(type & ACTIVITY_TASK_MARK) || rowOf(context, id)?.reward?.length) return false;
  const event = context.row('ActivityConfig', type ^ ACTIVITY_TASK_MARK);
  return !kindOf(event?.activityType ?? 0)?.answered;
}

/** Rewards of the daily chests, by needed points. */
const chestsOf = ({ row }: Context): Record<number, Stack> => row('ConstConfig', 'dailyReward') ?? {};

/** Unclaimed chests that open with these points. */
const dueChests = (context: Context, points: number): number[] =>
  Object.keys(chestsOf(context))
    .map(Number)
    .filter((needed) => needed <= points && !context.player.dailyRewards.includes(needed));

/** Main quest, daily tasks, and progress of all other tasks. */
export const tasks: Feature = {
  tasks(context) {
    const rows = records(context.tables.TaskConfig);
    const isOpen = ({ system }: { system?: number }) => !system || context.player.unlock.unlocked.includes(system);
    const daily = rows.filter((row) => row.type === TaskList.Daily && isOpen(row)).map(({ id }) => id);
    return { [TaskList.Main]: nextOfStory(context), [TaskList.Daily]: daily };
  },
  prepare(player) {
    player.tasks ??= {};
    player.dailyRewards ??= [];
  },
  record(context) {
    beginDue(context);
    const { tasks, dailyRewards } = context.player;
    return {
      taskInfo: { tasksMap: tasks },
      activityInfo: { dailyRewardRecords: dailyRewards, rebateValue: context.player.rebate ?? 0 },
    };
  },
  newDay(context) {
    const { player } = context;
    const points = countOf(context, POINTS);
    const rewards = takeRewardsOf(context, TaskList.Daily);
    const unclaimed = rewards.find(({ id }) => id === POINTS)?.count ?? 0;
    const chests = chestsOf(context);
    const due = dueChests(context, points + unclaimed).map((needed) => chests[needed]);
    sendForgotten(context, '每日任务奖励', [...rewards, ...due]);
    endTasks(context, TaskList.Daily);
    player.dailyRewards = [];
    if (points) take(context, [{ id: POINTS, count: points }]);
    for (const task of beginDue(context)) context.push('task', { task });
    return { dailyRewardRecords: [] };
  },
  measures: { 2: ({ player }) => player.tasks[TaskList.Main]?.at(-1)?.id ?? 0 },
  answered(context, name, fields, reply) {
    const running = Object.values(context.player.tasks).flat();
    const news = running.filter((task) => advance(context, task, { name, fields, reply }));
    for (const task of [...news, ...beginDue(context)]) context.push('task', { task });
  },
  bought(context, { paid }) {
    if (!paid) return;
    for (const task of Object.values(context.player.tasks).flat())
      if (advance(context, task, { paid })) context.push('task', { task });
  },
  requests: {
    taskReward(context, fields) {
      const type = whole(fields.type, 1, 2 ** 31);
      const wanted = ids(fields.ids);
      const done = listOf(context, type).filter(
        ({ id, status }) => wanted.includes(id) && status === Status.Done && !needsEvent(context, type, id),
      );
      if (!done.length) throw new Refusal('任务还没有完成');
      const rewards: Stack[] = [];
      for (const task of done) {
        task.status = Status.Rewarded;
        context.push('task', { task });
        rewards.push(...(rowOf(context, task.id)?.reward ?? []));
      }
      return { ids: done.map(({ id }) => id), rewardInfo: give(context, rewards) };
    },
    activityDailyReward(context, fields) {
      const wanted = ids(fields.aps);
      const due = dueChests(context, countOf(context, POINTS)).filter((points) => wanted.includes(points));
      if (!due.length) throw new Refusal('还不能领取');
      context.player.dailyRewards.push(...due);
      const chests = chestsOf(context);
      return {
        aps: due,
        rewardInfo: give(
          context,
          due.map((points) => chests[points]),
        ),
      };
    },
  },
  gm: {
    /** GM command: jumps to a task of the story, such as the first fight of the story: "story 7". */
    story(context, number) {
      const row = records(context.tables.TaskConfig).filter(({ type }) => type === TaskList.Main)[Number(number) - 1];
      if (!row) throw new Refusal('没有这个任务');
      for (const task of listOf(context, TaskList.Main))
        context.push('task', { task: { ...task, status: Status.Rewarded } });
      const task: Task = { id: row.id, type: TaskList.Main, status: Status.Running, progress: 0 };
      advance(context, task);
      context.player.tasks[TaskList.Main] = [task];
      context.push('task', { task });
    },
    /** GM command: completes the running tasks of the day, of an event, of the next realm or of the next box stage. */
    tasks(context, name) {
      const list =
        { daily: TaskList.Daily, realm: TaskList.Ascent, box: TaskList.Box }[name] ??
        taskListOf(whole(Number(name), 1, 2 ** 30));
      for (const task of context.player.tasks[list] ?? []) {
        if (task.status !== Status.Running) continue;
        task.progress = rowOf(context, task.id)?.taskValue1 ?? 0;
        task.status = Status.Done;
        context.push('task', { task });
      }
    },
  },
};
