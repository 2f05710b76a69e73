import { bandOf } from '../core/seasons';
import { entryOf, type Scores } from '../ladders';
import { sendLetter } from '../mail/letters';
import type { Run } from './Kind';

/** Tables with the rewards for each place. */
type RankTable = 'Activity6RankConfig' | 'Activity14RankConfig' | 'Activity33RankConfig' | 'Activity44RankConfig';

const [LISTED, PODIUM] = [50, 3];

/** Sends the ranking and the player's own rank. Players without a score are not listed. */
export function tellRanking({ context, row }: Run, ladder: Scores): undefined {
  const ranklist = ladder
    .standings()
    .filter(({ score }) => score > 0)
    .slice(0, LISTED)
    .flatMap(({ id, score }) => entryOf(context, id, { score }) ?? []);
  const toplist = ranklist.slice(0, PODIUM);
  context.push('activityRank', { id: row.id, rank: ladder.rankOf(context.player.id), ranklist, toplist });
}

/** Sends the rewards for the player's rank by mail, once in a run. */
export function rewardPlace({ context, row, progress }: Run, ladder: Scores, table: RankTable): void {
  if (progress.isPlaced) return;
  progress.isPlaced = true;
  const rank = ladder.rankOf(context.player.id);
  const won = bandOf(context.row(table, row.id), rank);
  if (won) sendLetter(context, { title: '活动排行奖励', text: `恭喜你获得第${rank}名！`, goods: won.rewards });
}
