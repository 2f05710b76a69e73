import { System } from '../../src/core/ids';
import type { PlacedHero } from '../../src/modes/teamfight/fight/records';
import type { TeamFightInfo } from '../../src/modes/teamfight/run/messages';
import { danOf, type RunData, type RunRecord } from '../../src/modes/teamfight/run/rules';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import { type Scores, scoresOf } from '../ladders';
import { seasons, stageOf } from './season';

export interface OwnTeamFight {
  maxScore: number;
  /** Ranks whose first-time reward was claimed. */
  taken: number[];
  /** Heroes by line-up. */
  decks: Record<number, number[]>;
  run: RunData | null;
  log: RunRecord[];
  /** Stage → the player's last line-up there. Other players meet it as an opponent. */
  lineups: Record<number, PlacedHero[]>;
  /** Number of finished tutorial fights. */
  taught: number;
  /** The player has started a run this season. */
  hasPlayed: boolean;
}

declare module '../core/records' {
  interface Player {
    teamFight: OwnTeamFight;
  }
}

/** Score of bots: level at which it starts, and points per level. */
export const [OPENS, FOR_A_LEVEL] = [34, 18];

export const scores = (context: WorldContext): Scores =>
  scoresOf(context, 'teamFight', (level) => Math.max(0, level - OPENS) * FOR_A_LEVEL);

export const isOpen = ({ player, tables }: Context): boolean =>
  player.unlock.unlocked.includes(System.TeamFight) && !!tables.TeamFightBaseConfig;

export const scoreOf = (context: Context): number => scores(context).of(context.player.id);

/** The player's rank; 0 without points. */
export const rankOf = (context: Context): number =>
  scoreOf(context) > 0 ? scores(context).rankOf(context.player.id) : 0;

export const danNow = (context: Context): number => danOf(context.tables, scoreOf(context)) ?? 0;

export function infoOf(context: Context): TeamFightInfo {
  const { maxScore, taken, decks, run } = context.player.teamFight;
  const moment = seasons.now(context);
  return {
    stage: stageOf(moment),
    endTime: moment.end,
    score: scoreOf(context),
    rank: rankOf(context),
    maxScore,
    rankReward: taken.map((rank) => ({ rank, record: 1 })),
    roundData: run,
    decks,
  };
}

/** Returns the current run, or refuses. */
export function runOf({ player }: Context): RunData {
  const { run } = player.teamFight;
  if (!run) throw new Refusal('现在没有进行中的挑战');
  return run;
}
