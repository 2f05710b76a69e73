/*
 * Checks reported rounds of the tower defence by replaying them. The client reports in turn its
 * moves on the board and the battle that follows. `check` rebuilds the run from the state kept
 * with the open run, repeats the reported phase and compares board, costs, escapes and gains with
 * the report. The outcome of the replay is then the starting point for the next report. Battles
 * also use up time and, at certain rounds, bring rewards.
 */
import { Item } from '../../src/core/ids';
import { Outcome } from '../../src/modes/synthTower/battle';
import { placedIn, placedOn, textOf } from '../../src/modes/synthTower/board';
import { CheckState, HealthEvent } from '../../src/modes/synthTower/consts';
import { type Gain, newRecord } from '../../src/modes/synthTower/record';
import { actIn, Next, TowerRun } from '../../src/modes/synthTower/run';
import { MiniGame } from '../../src/modes/temple/messages';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, list, whole } from '../core/fields';
import type { Stack } from '../items/counts';
import { type MiniGameRules, type OpenRun, spendTime } from '../temple/miniGames';

declare module '../core/records' {
  interface Player {
    /** The day on which the player was last rewarded in the tower defence, and the last rewarded round. */
    towerDefence?: { day: number; round: number };
  }
}

/** A run behind the last accepted report. */
interface Tower {
  seed: number;
  level: number;
  state: CheckState;
  boardCache: string;
  revive: number;
  hp: number;
  swap: number;
}

const [MOST_MOVES, MOST_ROUND, MOST_CODE] = [5000, 1000, 70_000];
const REVIVES = 1;
/** Rounds after which a player gets something, once a day. */
const REWARD_EVERY = 5;
const SLICE = 0.5;
/** Highest speed at which a player can watch a battle. */
const FASTEST = 2;

const impossible = (): never => {
  throw new Refusal({ result: 1 });
};

/** Repeats what the player did on the board. */
function repeatMoves(run: TowerRun, moves: readonly unknown[]): void {
  run.beginRound();
  run.settle();
  for (const move of moves) {
    const next = run.perform(...actIn(whole(move, 0, MOST_CODE)));
    if (next === Next.Nothing) impossible();
    // Settling after a merge needs the swapped pair, which is read before the board settles.
    const pair = next === Next.Merge ? run.unDoSwapTower : undefined;
    if (next === Next.Drop) run.drop();
    if (next !== Next.Stay) run.settle(pair);
  }
  // A report that leaves swaps open is refused, so the stored `swap` is never above 0 after a move
  // phase.
  if (run.swapCount > 0) impossible();
}

/** Repeats the battle and returns its duration in seconds. A lost one counts only if the player was revived. */
function repeatBattle(run: TowerRun, tower: Tower, gains: readonly unknown[]): number {
  const battle = run.fight();
  let seconds = 0;
  // The slice in which the battle ends is not counted: if the 41st call returns true, the duration
  // is 20 seconds.
  while (!battle.advance(SLICE)) seconds += SLICE;
  if (battle.outcome === Outcome.Won) return seconds;
  const isRevived = gains.some((gain) => fieldsOf(gain).type === HealthEvent.Revive);
  // The count lasts for the whole run: the first loss passes with 0 revivals, a second one meets 1
  // >= 1 and is refused.
  if (!isRevived || tower.revive >= REVIVES) impossible();
  tower.revive++;
  run.revive();
  return seconds;
}

const sameGains = (own: readonly Gain[], told: readonly unknown[]): boolean =>
  own.length === told.length &&
  own.every(({ type, value, count }, i) => {
    const gain = fieldsOf(told[i]);
    return gain.type === type && gain.value === value && gain.count === count;
  });

function check(context: Context, open: OpenRun, progress: Record<string, unknown>): Stack[] | undefined {
  const tower = open.extra as unknown as Tower;
  const level = whole(progress.level, 1, MOST_ROUND);
  const state = whole(progress.state, CheckState.PlayerOprate, CheckState.Battle);
  // The reply to this report was lost.
  if (level === tower.level && state === tower.state) return undefined;
  const isNext =
    state === CheckState.Battle
      ? tower.state === CheckState.PlayerOprate && level === tower.level
      : tower.state !== CheckState.PlayerOprate && level === tower.level + 1;
  // A new run at level 0 must report the moves of round 1, then the battle of round 1, then the
  // moves of round 2. Skipping a phase or going back ends here.
  if (!isNext) impossible();

  const run = new TowerRun(() => context.tables);
  run.preventionCheatData = newRecord(MiniGame.SynthTower, level, 0);
  if (level === 1 && state === CheckState.PlayerOprate) run.begin(tower.seed);
  else {
    // `tower.level` is still the last accepted round here: 1 when the moves of round 2 are
    // replayed.
    run.seed = tower.seed;
    run.resume(tower.level, tower.swap, tower.hp, placedIn(tower.boardCache));
  }
  const healths = list(progress.eventToAddHealthNew, MOST_MOVES);
  // Time is charged in milliseconds at the highest speed, so 20 seconds of battle cost 10,000.
  if (state === CheckState.Battle) spendTime(context, open, (1000 * repeatBattle(run, tower, healths)) / FASTEST);
  else repeatMoves(run, list(progress.moves, MOST_MOVES));

  const { stepCost, enemyEscaped, eventToAddStepNew, eventToAddHealthNew } = run.preventionCheatData;
  // Ids that the replay does not know would slip through the comparison of entries below, hence
  // the comparison of sizes.
  const escaped = fieldsOf(progress.enemyEscaped);
  const boardCache = textOf(placedOn(run.board));
  const isSame =
    progress.boardCache === boardCache &&
    progress.stepCost === stepCost &&
    Object.keys(escaped).length === Object.keys(enemyEscaped).length &&
    Object.entries(enemyEscaped).every(([id, count]) => escaped[id] === count) &&
    sameGains(eventToAddStepNew, list(progress.eventToAddStepNew, MOST_MOVES)) &&
    sameGains(eventToAddHealthNew, healths);
  if (!isSame) impossible();
  open.level = level;
  // `tower` is the open run's own `extra` object, so the next report resumes from these values.
  // Health and swaps come from the replay, not from the report.
  Object.assign(tower, { level, state, boardCache, hp: run.playerHp, swap: run.swapCount });
  return state === CheckState.Battle ? rewardsOf(context, level) : undefined;
}

function rewardsOf({ player, now }: Context, round: number): Stack[] | undefined {
  const day = dayOf(now);
  if (player.towerDefence?.day !== day) player.towerDefence = { day, round: 0 };
  // The last rewarded round is kept with the player, not the run: after round 10 paid 80 jade and
  // 12,000 gold, a second run on the same day gets nothing before round 15.
  if (round % REWARD_EVERY || round <= player.towerDefence.round) return undefined;
  player.towerDefence.round = round;
  return [
    { id: Item.Jade, count: 8 * round },
    { id: Item.Gold, count: 1200 * round },
  ];
}

const rules: MiniGameRules = {
  start: ({ now, tables }) => ({
    seed: now,
    level: 0,
    state: CheckState.None,
    boardCache: '',
    revive: 0,
    hp: tables.SynthTowerBaseConfig?.initPlayerHp ?? 0,
    swap: 0,
  }),
  check,
  score({ extra }, claimed, force) {
    const { level, state } = extra as unknown as Tower;
    // Once the moves of a round are over, the next number counts: level 3 gives 3 after its moves
    // were accepted and 4 after its battle. A claim may be lower than that but not higher, and
    // `force` ignores it.
    const reached = level + Number(state !== CheckState.PlayerOprate);
    return force ? reached : Math.min(claimed, reached);
  },
  scoreAt: (level) => 2 + Math.floor(level / 5),
};

/** The merge tower defence game. The server replays all moves and battles. */
export const synthTower: Feature = { miniGames: { [MiniGame.SynthTower]: rules } };
