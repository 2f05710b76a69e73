import { FightType } from '../../src/battle/fight/fightTypes';
import { halvesAt } from '../../src/modes/topArena/bracket';
import { STEPS } from '../../src/modes/topArena/rounds';
import { chanceFrom } from '../chance';
import type { WorldContext } from '../core/Context';
import { fightBetween } from '../fights';
import type { Side } from '../fights/contenders';
import { onRight, raceSide } from './people';
import { seasonOf } from './state';

/** Number of trial fights between two participants. */
const TRIALS = 8;
/** Pairs that hardly ever meet need no trial fights. */
const RARE = 0.01;

/** Share of trial fights that the left side wins. A missing side loses against anybody. */
function winRate(left: Side | undefined, right: Side | undefined, random: () => number): number {
  if (!left || !right) return left ? 1 : 0;
  const wins = Array.from({ length: TRIALS }, () => fightBetween({ random }, FightType.TopArenaFinal, left, right).win);
  // Adds half a victory for each side, so that the result is never 0 or 1.
  return (wins.reduce((sum, win) => sum + win, 0) + 0.5) / (TRIALS + 1);
}

/**
 * The chance of each participant to win the room, estimated from trial fights. It is stored, because bots are not the same after a restart
 * of the server, and the odds of finished bets must not change.
 */
export function chancesIn(context: WorldContext, round: number, room: number): readonly number[] {
  const { matchId, rooms } = seasonOf(context)!;
  const { players, chances: known } = rooms[round][room];
  if (known) return known;
  const random = chanceFrom(1 + 1009 * matchId + 101 * round + room);
  const sides = players.map((id) => (id ? raceSide(context, id) : undefined));
  let chances = sides.map(() => 1);
  for (let step = 0; step < STEPS; step++) {
    const next = [...chances].fill(0);
    for (const [first, second] of halvesAt(step))
      for (const one of first)
        for (const other of second) {
          const meet = chances[one] * chances[other];
          const rate = meet < RARE ? 0.5 : winRate(sides[one], onRight(sides[other]), random);
          next[one] += meet * rate;
          next[other] += meet * (1 - rate);
        }
    chances = next;
  }
  context.world.topArena!.rooms[round][room].chances = chances;
  return chances;
}
