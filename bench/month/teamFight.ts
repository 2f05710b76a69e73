import { FightResult } from '../../src/modes/teamfight/fight/records';
import { COLUMNS, isOver, shopRow, TeamFightEquipItemType } from '../../src/modes/teamfight/run/rules';
import type { Gamer } from './Gamer';

const { hero } = TeamFightEquipItemType;
const MOST_FIGHTS = 60;
/** Duration of a fight on the screen, in seconds. */
const FIGHT = 30;

/** Buys what the coins allow and fights for the next stage with the best heroes. */
function fightForStage(me: Gamer): boolean {
  const runNow = () => me.player.teamFight.run!;
  for (const index of runNow().shopItems.keys()) if (runNow().shopItems[index]) me.ask('teamFightBuy', { index });
  const { pack, shopLevel, stage } = runNow();
  const { population } = shopRow(me.tables, shopLevel)!;
  const best = pack[hero].toSorted((a, b) => b.level - a.level).slice(0, population);
  const elves = best.map(({ id, level }, i) => ({
    ...{ id, level, star: 1 },
    coord: { row: Math.floor(i / COLUMNS), col: i % COLUMNS },
  }));
  const next = stage + 1;
  const targetId = me.ask('teamFightMatch', { stage: next })?.cachedEnemy.dbid;
  if (!targetId || !me.ask('teamFightSeed', { stage: next, elves }, FIGHT)) return false;
  // The server calculates the result itself, unless the player gives up.
  return !!me.ask('teamFightEnd', { stage: next, targetId, elves, fightResult: FightResult.Won });
}

/** Plays today's run of the team fight, from the first stage to the last life. */
export function playTeamFight(me: Gamer): void {
  const { run, log } = me.player.teamFight;
  const isDone = !run && log.length > 0 && me.dayOf(log.at(-1)!.logDate) === me.day;
  if (isDone) return;
  if (!run && !me.ask('teamFightStart', { deck: 0, multiple: 1 })) return;
  const isFinished = () => isOver(me.tables, me.player.teamFight.run!);
  me.repeat(MOST_FIGHTS, () => !isFinished() && fightForStage(me));
  if (isFinished()) me.ask('teamFightSettle');
}
