import { BEAST, DRAWS, Raid, WOUNDS } from '../../../src/activity/newYear/rows';
import { bang, beastAt } from '../../../src/activity/newYear/rules';
import { Refusal } from '../../core/Feature';
import { type Stack, take } from '../../items/counts';
import { scoresOf } from '../../ladders';
import type { Kind, Run } from '../Kind';
import { rewardPlace, tellRanking } from '../rankings';

/** Damage per level that a bot deals to the beast during the whole event. */
const FOR_A_LEVEL = 40;

/** Bots deal their damage gradually over the event. */
const ladderOf = ({ context, row, turn }: Run) => {
  const share = Math.min(1, (context.now - turn.start) / (turn.end - turn.start));
  return scoresOf(context, `newYear${row.id}-${turn.start}`, (level) => Math.floor(FOR_A_LEVEL * level * share));
};

/** When the beast is driven away, the remaining damage counts against the next, stronger one. */
function attack(run: Run, times: number): Stack[] {
  const { context, row, progress } = run;
  const cost = context.row('Activity44Config', row.id)?.atkCost[times];
  if (!cost || !DRAWS[times]) throw new Refusal('参数错误');
  take(context, [cost]);
  const noise = Array.from({ length: DRAWS[times] }, () => bang(context.random)).reduce((a, b) => a + b);
  progress.record = ladderOf(run).add(context.player.id, noise);
  const won: Stack[] = [];
  let wounds = (progress.records[WOUNDS] ?? 0) + noise;
  for (let beast = beastAt(context.tables, row.id, progress.score); beast && wounds >= beast.bloodMax; ) {
    wounds -= beast.bloodMax;
    won.push(...beast.rewards);
    progress.score++;
    beast = beastAt(context.tables, row.id, progress.score);
  }
  progress.records[WOUNDS] = wounds;
  return won;
}

/** A beast that is chased away with noise. `score` is its level, `records` contains the damage by the player. */
export const newYearBeast: Kind = {
  type: BEAST,
  start: () => ({ score: 1 }),
  operate: {
    [Raid.Attack]: attack,
    [Raid.Ranking](run) {
      tellRanking(run, ladderOf(run));
      return null;
    },
  },
  over(run) {
    if (run.progress.record) rewardPlace(run, ladderOf(run), 'Activity44RankConfig');
  },
};
