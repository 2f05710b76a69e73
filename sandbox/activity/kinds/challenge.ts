import { CHALLENGE } from '../../../src/activity/challenge/rules';
import { scoresOf } from '../../ladders';
import type { Kind, Run } from '../Kind';
import { sendLeftovers, takeTaskRewards } from '../leftovers';
import { rewardPlace, tellRanking } from '../rankings';

/** Stages that a bot has passed, by level. The best one has 35, which a player can reach in the first run of the event. */
const ladderOf = ({ context, row, turn }: Run) =>
  scoresOf(context, `challenge${row.id}-${turn.start}`, (level) => Math.floor(0.4 * level));
const passed = ({ context }: Run): number => Math.max(0, context.player.chapters.id - 1);

/** Stores the level that the player has reached. Returns false if it was already stored. */
function note(run: Run): boolean {
  const { context, progress } = run;
  const ladder = ladderOf(run);
  const now = passed(run);
  if (now === progress.record) return false;
  progress.record = ladder.add(context.player.id, now - ladder.of(context.player.id));
  return true;
}

/** Tasks and a ranking for passed stages. */
export const challenge: Kind = {
  type: CHALLENGE,
  tasks: ({ context, row }) => context.row('Activity14Config', row.id)?.taskIds ?? [],
  operate: {
    1(run) {
      note(run);
      return tellRanking(run, ladderOf(run));
    },
  },
  answered: note,
  over(run) {
    sendLeftovers(run, '闯关榜', takeTaskRewards(run));
    if (run.progress.record) rewardPlace(run, ladderOf(run), 'Activity14RankConfig');
  },
};
