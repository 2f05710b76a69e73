import { records } from '../../src/core/config/rows';
import type { WorldContext } from '../core/Context';
import { CAMPS } from './event';
import { recordOf, takesPart, tellEvent } from './record';
import type { War } from './war';

/** Task list of the camps. */
const CAMP = 2;
/** Number of finished tasks by camp, as last checked. Players who enter the game later get the camp's points anyway. */
const known = new WeakMap<War, Record<number, number>>();

/** Tells the members of a camp when its points have finished another common task, whose reward they can claim now. */
export function watchCampTasks(context: WorldContext, war: War): void {
  const tasks = records(context.tables.CrossRivalTaskConfig?.[CAMP]);
  const finished = Object.fromEntries(
    CAMPS.map((camp) => [camp, tasks.filter(({ taskValue1 }) => taskValue1 <= war.camps[camp].score).length]),
  );
  const before = known.get(war) ?? finished;
  known.set(war, finished);
  const news = CAMPS.filter((camp) => finished[camp] > before[camp]);
  if (!news.length) return;
  for (const player of context.playing.filter(takesPart)) {
    const own = context.of(player);
    if (news.includes(recordOf(own, war).camp)) tellEvent(own, war);
  }
}
