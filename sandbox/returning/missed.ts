import { WELFARE } from '../../src/activity/packShops/rules';
import { RETURNING, Way, type WelfareRow } from '../../src/activity/returning/rows';
import { boxesUntilFree, factorFor, isFound, missedRows } from '../../src/activity/returning/rules';
import { FightType } from '../../src/battle/fight/fightTypes';
import { records } from '../../src/core/config/rows';
import { Item, System } from '../../src/core/ids';
import type { RequestName } from '../../src/net/protocol/messages';
import { mergeStacks } from '../../src/ui/rows';
import { Deed } from '../../src/ui/values/deeds';
import type { Run } from '../activity/Kind';
import { isOpen, runs, tell } from '../activity/runs';
import { isHeld } from '../cards';
import { DAY } from '../core/days';
import { Refusal, type Reply } from '../core/Feature';
import { type Stack, take } from '../items/counts';
import { POINTS, TaskList } from '../tasks';
import { conditionsHold } from '../unlock';
import { missedIn } from './absence';

const rowsOf = ({ context, row }: Run): WelfareRow[] => missedRows(context.tables, row.activityType, row.id);

/** Number of missed days to compensate. */
export const factorOf = ({ context, row, progress }: Run): number =>
  factorFor(context.tables, row.activityType, progress.score);

const systemOf: Record<Deed, System> = {
  [Deed.DailyTasks]: System.DailyTasks,
  [Deed.SwordParadise]: System.SwordParadise,
  [Deed.BoxTower]: System.BoxTower,
  [Deed.ClimbingTower]: System.ClimbingTower,
};

/**
 * Recoverable rewards by `recoverId`, with the number of recovered times. The event after a short absence leaves out activities that the player has
 * not unlocked. The page of the other one lists all, so they count as soon as he unlocks them.
 */
export const missedBy = (run: Run): Record<number, number> => {
  const { player } = run.context;
  // A card may have expired during the absence.
  const now = run.turn.start - missedIn(run) * DAY;
  // After a long absence, both events run. Only the longer one gives back the gifts of cards.
  const { since } = player.returning;
  const isOnly =
    run.row.activityType === RETURNING ||
    !records(run.context.tables.ActivityConfig).some(
      ({ id, activityType }) => activityType === RETURNING && since[id]?.start === run.turn.start,
    );
  return Object.fromEntries(
    rowsOf(run)
      .filter(({ card }) => !card || (isOnly && isHeld({ player, now }, card)))
      .filter(
        ({ kind }) =>
          !kind || run.row.activityType === RETURNING || run.context.player.unlock.unlocked.includes(systemOf[kind]),
      )
      .map(({ recoverId }) => [recoverId, 0]),
  );
};

const timesOver = (goods: readonly Stack[], factor: number): Stack[] =>
  goods.map(({ id, count }) => ({ id, count: count * factor }));

/** Whether a privilege that requires opening boxes is not earned yet today. */
function waitsForBoxes({ context }: Run, giftId: number): boolean {
  const event = runs(context).find((run) => run.row.activityType === WELFARE && isOpen(run));
  if (!event) return false;
  const { row, progress } = event;
  return boxesUntilFree(context.tables, { ...progress, id: row.id }, giftId, (all) => conditionsHold(context, all)) > 0;
}

function find(run: Run, id: number, ways: readonly Way[]): Stack[] {
  const { context, progress } = run;
  const row = rowsOf(run).find(({ recoverId, type }) => recoverId === id && ways.includes(type));
  const used = progress.records[id];
  if (!row || used === undefined || isFound(row, used)) throw new Refusal('暂时无法找回');
  if (row.giftId && waitsForBoxes(run, row.giftId)) throw new Refusal('宝箱还没有开够');
  if (row.type === Way.Buy) take(context, [{ id: Item.Jade, count: row.recoverCost ?? 0 }]);
  progress.records[id] = used + 1;
  return timesOver(row.rewards, factorOf(run));
}

/** Requests of both events that recover rewards. */
export const finding = {
  0: (run: Run, id: number) => find(run, id, [Way.Buy]),
  1: (run: Run, id: number) => find(run, id, [Way.Claim, Way.Privilege]),
};

/** A part of an activity. One with an id counts only once for all missed days, for example a daily task. */
interface Part {
  id?: number;
  rewards: readonly Stack[];
  /** An extra reward that does not reduce the number of recoverable ones. */
  isExtra?: true;
}

/** Requests whose rewards can be earned for several days at once. */
const deeds: readonly [RequestName, Deed, partsOf: (run: Run, reply: Reply) => Part[]][] = [
  [
    'activityDailyReward',
    Deed.DailyTasks,
    ({ context }, { aps }) => {
      const boxes = context.row('ConstConfig', 'dailyReward') ?? {};
      return aps.map((id: number): Part => ({ id, rewards: [boxes[id]] }));
    },
  ],
  /** Daily activity points are not multiplied. */
  [
    'taskReward',
    Deed.DailyTasks,
    ({ context }, { ids }) =>
      ids.flatMap((id: number): Part[] => {
        const task = context.row('TaskConfig', id);
        if (task?.type !== TaskList.Daily) return [];
        return [{ id, rewards: task.reward.filter((one) => one.id !== POINTS), isExtra: true }];
      }),
  ],
  ['towerSweep', Deed.BoxTower, (_run, { rewardInfo }) => [{ rewards: rewardInfo.items ?? [] }]],
  [
    'startFight',
    Deed.SwordParadise,
    (_run, { fightResult, rewardInfo }) =>
      fightResult?.type === FightType.SwordParadise ? [{ rewards: rewardInfo.items ?? [] }] : [],
  ],
  /** Skipped floors are paid at the start of a climb. If there are none, the first victory counts. */
  [
    'startFight',
    Deed.ClimbingTower,
    (_run, { fightResult, updateInfo, rewards }) => {
      const isPaid = fightResult ? fightResult.type === FightType.Tower && fightResult.win : updateInfo;
      return isPaid ? [{ rewards }] : [];
    },
  ],
];

/** Adds the rewards of missed days to those of a request. */
export function earnAgain(run: Run, name: RequestName, reply: Reply): boolean {
  for (const [request, deed, partsOf] of deeds) if (request === name) addMissed(run, deed, partsOf(run, reply));
  return false;
}

function addMissed(run: Run, deed: Deed, earned: readonly Part[]): void {
  const row = rowsOf(run).find(({ type, kind }) => type === Way.Earn && kind === deed);
  const { records, recordList } = run.progress;
  const used = records[row?.recoverId ?? 0];
  const parts = earned.filter(({ id = 0 }) => !recordList.includes(id));
  if (!row || used === undefined || isFound(row, used) || !parts.length) return;
  recordList.push(...parts.flatMap(({ id }) => id ?? []));
  records[row.recoverId] = used + parts.filter(({ isExtra }) => !isExtra).length;
  tell(run, timesOver(mergeStacks(parts.flatMap(({ rewards }) => [...rewards])), factorOf(run) - 1));
}
