import { Way, type WelfareRow } from '../../src/activity/returning/rows';
import { factorFor, isFound, missedRows } from '../../src/activity/returning/rules';
import type { RequestName } from '../../src/net/protocol/messages';
import { Deed } from '../../src/ui/values/deeds';
import type { Run } from '../activity/Kind';
import { tell } from '../activity/runs';
import { isHeld } from '../cards';
import { Refusal, type Reply } from '../core/Feature';
import { type Stack, take } from '../items';

const JADE = 1;

const rowsOf = ({ context, row }: Run): WelfareRow[] => missedRows(context.tables, row.activityType, row.id);

/** So many missed days are made up for. */
export const factorOf = ({ context, row, progress }: Run): number =>
  factorFor(context.tables, row.activityType, progress.score);

/** What a player can find again, by `recoverId`: how often he has. */
export const missedBy = (run: Run): Record<number, number> =>
  Object.fromEntries(
    rowsOf(run)
      .filter(({ card }) => !card || isHeld(run.context, card))
      .map(({ recoverId }) => [recoverId, 0]),
  );

const timesOver = (goods: readonly Stack[], factor: number): Stack[] =>
  goods.map(({ id, count }) => ({ id, count: count * factor }));

function find(run: Run, id: number, ways: readonly Way[]): Stack[] {
  const { context, progress } = run;
  const row = rowsOf(run).find(({ recoverId, type }) => recoverId === id && ways.includes(type));
  const used = progress.records[id];
  if (!row || used === undefined || isFound(row, used)) throw new Refusal('暂时无法找回');
  if (row.type === Way.Buy) take(context, [{ id: JADE, count: row.recoverCost ?? 0 }]);
  progress.records[id] = used + 1;
  return timesOver(row.rewards, factorOf(run));
}

/** What both events are asked for. */
export const finding = {
  0: (run: Run, id: number) => find(run, id, [Way.Buy]),
  1: (run: Run, id: number) => find(run, id, [Way.Claim, Way.Privilege]),
};

/** Requests whose rewards can be earned for several days at once, and for how many times an answer counts. */
const deeds: { [name in RequestName]?: readonly [deed: Deed, times?: (reply: Reply) => number] } = {
  activityDailyReward: [Deed.DailyTasks, ({ aps }) => aps.length],
  towerSweep: [Deed.BoxTower],
};

/** Adds what the missed days would have brought. */
export function earnAgain(run: Run, name: RequestName, reply: Reply): boolean {
  const [deed, times = () => 1] = deeds[name] ?? [];
  const row = deed && rowsOf(run).find(({ type, kind }) => type === Way.Earn && kind === deed);
  const used = run.progress.records[row?.recoverId ?? 0];
  if (!row || used === undefined || isFound(row, used)) return false;
  run.progress.records[row.recoverId] = used + times(reply);
  tell(run, timesOver(reply.rewardInfo.items ?? [], factorOf(run) - 1));
  return false;
}
